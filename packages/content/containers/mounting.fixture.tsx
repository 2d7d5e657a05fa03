import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {settle} from '@/backend/testBackend.fixture';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUsers.fixture';
import {startContent} from '../actions/startContent.fixture';

/** Mounts a container. `given` returns the props that its view got last, and `run` calls one of them. */
export function mount(store: TestStore, Shown: ComponentType<any>, own: object = {}) {
  const view = jest.fn((_given: any) => null);
  const given = () => view.mock.lastCall![0];
  render(
    <Provider store={store as any}>
      <Shown component={view} {...own} />
    </Provider>,
  );
  const run = (name: string, params: object = {}): Promise<any> => act(() => outcome(given()[name], params));
  const load = (params?: object) => run('fetchDatas', params);
  const dispatch = async (one: any) => {
    await act(async () => store.dispatch(one));
    await settle();
  };
  return {view, given, run, load, dispatch};
}

/** Like `mount`, but with a new backend and store, and signed in as this user. */
export async function show(nickname: string, Shown: ComponentType<any>, own: object = {}) {
  const started = await startContent(nickname);
  return {...started, ...mount(started.store, Shown, own)};
}
