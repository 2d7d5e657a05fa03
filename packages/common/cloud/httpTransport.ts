import type {CloudResponse, Transport} from './library';

const TIMEOUT = 30000;

/** Requests over the network, alike on phones and in the browser. */
export const httpTransport: Transport = {
  async request(url, {method = 'GET', headers = {}, data} = {}) {
    const withQuery = method === 'GET' && data ? `${url}${url.includes('?') ? '&' : '?'}${query(data)}` : url;
    const body = method === 'GET' || data === undefined ? undefined : JSON.stringify(data);
    const stop = new AbortController();
    const timer = setTimeout(() => stop.abort(), TIMEOUT);
    try {
      const response = await fetch(withQuery, {
        method,
        headers: {'Content-Type': 'application/json', ...headers},
        body,
        signal: stop.signal,
      });
      const text = await response.text();
      // the backend speaks nothing else: the login page of a network isn't its answer
      return answerOf(response.status, text, Boolean(text) || isJson(response.headers.get('Content-Type')));
    } catch (error) {
      // the code of a browser's own error would pass for a refusal by the backend
      throw new Error((error as Error).message);
    } finally {
      clearTimeout(timer);
    }
  },

  upload(url, file, {method = 'POST', headers = {}, data, onprogress} = {}) {
    return new Promise<CloudResponse>((resolve, reject) => {
      // fetch tells nothing about the progress of what it sends
      const request = new XMLHttpRequest();
      request.open(method, url);
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
      const form = new FormData();
      for (const [name, value] of Object.entries((data ?? {}) as Record<string, string>)) form.append(name, value);
      form.append(file.field, file.data as Blob, file.name);
      if (onprogress) {
        request.upload.onprogress = ({loaded, total}) =>
          onprogress({loaded, total, percent: total ? (100 * loaded) / total : 0});
      }
      const fail = () => reject(new Error('network error'));
      request.onload = () => {
        const {status, responseText} = request;
        try {
          // a file store that says nothing more has taken the file
          const isMeant = Boolean(responseText) && isJson(request.getResponseHeader('Content-Type'));
          resolve(answerOf(status, responseText, isMeant));
        } catch {
          fail();
        }
      };
      request.onerror = fail;
      // phones give up on a line that went silent, and tell of it by this one alone
      request.ontimeout = fail;
      request.send(form);
    });
  },
};

const query = (data: unknown) =>
  Object.entries(data as Record<string, string>)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&');

const isJson = (type: string | null) => Boolean(type?.includes('json'));

/** Android takes an answer that broke off half way for a whole one: it fails where it was meant to be read. */
function answerOf(status: number, text: string, isMeant: boolean): CloudResponse {
  const ok = status >= 200 && status < 300;
  try {
    return {status, ok, data: JSON.parse(text)};
  } catch {
    if (ok && isMeant) throw new Error('network error');
    return {status, ok, data: text};
  }
}
