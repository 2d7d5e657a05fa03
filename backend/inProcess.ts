import type {CloudResponse, Transport} from '@/packages/common/cloud/library';
import type {Backend, BackendRequest} from './backend';

/** Lets the client library speak to a backend in the same process, without a port. */
export function inProcessTransport(backend: Backend): Transport {
  async function send(
    url: string,
    request: Pick<BackendRequest, 'method' | 'headers' | 'body'>,
  ): Promise<CloudResponse> {
    const {origin, pathname, search} = new URL(url);
    const {status, body} = await backend.request({...request, path: pathname + search, origin, isLocal: true});
    return {status, ok: status < 400, data: typeof body === 'string' ? JSON.parse(body) : body};
  }

  return {
    request: (url, {method = 'GET', headers, data} = {}) => {
      const body = typeof data === 'string' ? data : data && JSON.stringify(data);
      return send(url, {method, headers, body: body as string | undefined});
    },
    async upload(url, {data, name}, {method = 'POST', headers, data: fields} = {}) {
      const file = {name, data: new Uint8Array(await (data as Blob).arrayBuffer())};
      return send(url, {method, headers, body: {...(fields as object), file}});
    },
  };
}
