import type {CloudResponse, Transport} from './library';

const TIMEOUT = 30000;
/** Milliseconds without progress after which an upload fails. On Android, it could otherwise wait for ever. */
const STALLED_AFTER = 120000;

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
      // the backend sends nothing but JSON: an HTML page comes from a proxy or from the login page of a Wi-Fi network
      return toResponse(response.status, text, Boolean(text) || isJson(response.headers.get('Content-Type')));
    } catch (error) {
      // the browser's own error has a `code`, which would count as a refusal by the backend
      throw new Error((error as Error).message);
    } finally {
      clearTimeout(timer);
    }
  },

  upload(url, file, {method = 'POST', headers = {}, data, onprogress} = {}) {
    return new Promise<CloudResponse>((resolve, reject) => {
      // `fetch` doesn't report upload progress
      const request = new XMLHttpRequest();
      request.open(method, url);
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
      const form = new FormData();
      for (const [name, value] of Object.entries((data ?? {}) as Record<string, string>)) form.append(name, value);
      form.append(file.field, file.data as Blob, file.name);
      const fail = () => reject(new Error('network error'));
      let timer: ReturnType<typeof setTimeout>;
      const awaitProgress = () => {
        clearTimeout(timer);
        timer = setTimeout(() => {
          fail();
          request.abort();
        }, STALLED_AFTER);
      };
      request.upload.onprogress = ({loaded, total}) => {
        awaitProgress();
        onprogress?.({loaded, total, percent: total ? (100 * loaded) / total : 0});
      };
      request.onloadend = () => clearTimeout(timer);
      request.onload = () => {
        const {status, responseText} = request;
        try {
          // the file storage may confirm an upload with an empty response
          const expectsJson = Boolean(responseText) && isJson(request.getResponseHeader('Content-Type'));
          resolve(toResponse(status, responseText, expectsJson));
        } catch {
          fail();
        }
      };
      request.onerror = fail;
      // on iOS a stalled connection fires only this event
      request.ontimeout = fail;
      awaitProgress();
      request.send(form);
    });
  },
};

const query = (data: unknown) =>
  Object.entries(data as Record<string, string>)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&');

const isJson = (type: string | null) => Boolean(type?.includes('json'));

/** Android reports a truncated response as complete: if JSON is expected, unreadable text is a network error. */
function toResponse(status: number, text: string, expectsJson: boolean): CloudResponse {
  const ok = status >= 200 && status < 300;
  try {
    return {status, ok, data: JSON.parse(text)};
  } catch {
    if (ok && expectsJson) throw new Error('network error');
    return {status, ok, data: text};
  }
}
