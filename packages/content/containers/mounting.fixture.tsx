import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {settle} from '@/backend/testBackend.fixture';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {startContent} from '../actions/startContent.fixture';

/** Mounts a container. `passAllThrough` returns the current props of its view, and `run` calls a function among these props. */
export function mount(store: TestStore, Shown: ComponentType<any>, own: object = {}) {
  const view = jest.fn((_given: any) => null);
  const viewProps = () => view.mock.lastCall![0];
  render(
    <Provider store={store as any}>
      <Shown component={view} {...own} />
    </Provider>,
  );
  const run = (name: string, params: object = {}): Promise<any> => act(() => outcome(viewProps()[name], params));
  const load = (params?: object) => run('fetchDatas', params);
  const dispatch = async (one: any) => {
    await act(async () => store.dispatch(one));
    await settle();
  };
  return {view, viewProps, run, load, dispatch};
}

/** Mounts a container with a new backend and a new store, in which this user is signed in. */
export async function mountAs(nickname: string, Shown: ComponentType<any>, own: object = {}) {
  const started = await startContent(nickname);
  return {...started, ...mount(started.store, Shown, own)};
}
