import type {Backend} from '@/backend/backend';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';

/** The slices that content pages render. */
const shown = ({feed, group, feedList}: any) => [feed, group, feedList];

/**
 * Expects that a change fails if the backend refuses it or the network fails, that the store then stays as it was, and
 * that the next try succeeds.
 */
export async function expectChange<P extends object>(
  {backend, store}: {backend: Backend; store: TestStore},
  func: string,
  create: (params: P) => any,
  params: NoInfer<P>,
) {
  const run: (given: any) => any = bindActionCreator(create, store.dispatch);
  const before = shown(store.getState());
  const fail = async () => {
    expect(await outcome(run, params)).toMatchObject({ok: false});
    shown(store.getState()).forEach((slice, index) => void expect(slice).toBe(before[index]));
  };
  backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  await fail();
  const network = jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('Network request failed'));
  await fail();
  network.mockRestore();
  expect(await outcome(run, params)).toMatchObject({ok: true});
}
