import type {Backend} from '@/backend/backend';

/** How a request can fail: it is refused, it never arrives, or it is carried out but its response is lost. */
export const TROUBLES = ['refused', 'not sent', 'not answered'] as const;
export type Trouble = (typeof TROUBLES)[number];

/** Makes the next call of this cloud function fail. */
export function disturb(backend: Backend, func: string, trouble: Trouble) {
  if (trouble === 'refused') return backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  const {request} = backend;
  backend.request = async call => {
    if (!call.path.endsWith(`/functions/${func}`)) return request(call);
    backend.request = request;
    if (trouble === 'not answered') await request(call);
    throw new TypeError('Network request failed');
  };
}
