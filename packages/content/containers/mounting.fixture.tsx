import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {settle} from '@/backend/testBackend';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/testing';
import {startContent} from '../actions/testing';

/** A container on its page: what it gives to its view, and what the view does with it. */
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

/** The same for somebody of the school. */
export async function show(nickname: string, Shown: ComponentType<any>, own: object = {}) {
  const started = await startContent(nickname);
  return {...started, ...mount(started.store, Shown, own)};
}
