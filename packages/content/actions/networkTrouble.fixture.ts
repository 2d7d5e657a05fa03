import type {Backend} from '@/backend/backend';

/** How a request can fail: it is refused, it never arrives, or it is carried out but its response is lost. */
export const REQUEST_FAILURES = ['refused', 'not sent', 'not answered'] as const;
/** "cut off" is like "not answered", but also loses the request with which the client then looks for the result. */
export type RequestFailure = (typeof REQUEST_FAILURES)[number] | 'cut off';

/** Makes the next call of this cloud function fail. */
export function failNextCall(backend: Backend, func: string, trouble: RequestFailure) {
  if (trouble === 'refused') return backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  const {request} = backend;
  const isCalled = ({path}: {path: string}) => path.endsWith(`/functions/${func}`);
  const fail = () => {
    throw new TypeError('Network request failed');
  };
  backend.request = async call => {
    if (!isCalled(call)) return request(call);
    backend.request = request;
    if (trouble !== 'not sent') await request(call);
    if (trouble === 'cut off') {
      // the client looks twice for a published text
      let left = func === 'wexaPostFeed' ? 2 : 1;
      backend.request = async next => {
        left -= 1;
        if (isCalled(next) || !left) backend.request = request;
        return isCalled(next) ? request(next) : fail();
      };
    }
    return fail();
  };
}
