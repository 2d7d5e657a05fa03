import type {Backend} from '@/backend/backend';

/** How a request can fail: it is refused, it never arrives, or it is carried out but its response is lost. */
export const REQUEST_FAILURES = ['refused', 'not sent', 'not answered'] as const;
export type RequestFailure = (typeof REQUEST_FAILURES)[number];

/** Makes the next call of this cloud function fail. */
export function failNextCall(backend: Backend, func: string, trouble: RequestFailure) {
  if (trouble === 'refused') return backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  const {request} = backend;
  backend.request = async call => {
    if (!call.path.endsWith(`/functions/${func}`)) return request(call);
    backend.request = request;
    if (trouble === 'not answered') await request(call);
    throw new TypeError('Network request failed');
  };
}
