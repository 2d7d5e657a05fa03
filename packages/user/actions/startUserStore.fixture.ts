import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import type {Backend} from '@/backend/backend';
import {createTestBackend} from '@/backend/testBackend.fixture';
import type {Dispatch} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import {combineSlices, type SliceReducers} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '..';

export interface TestStore {
  dispatch: Dispatch;
  getState(): RootState;
}

/** Makes a real store with the slices for users (and `others`), and a backend of its own in the same process. */
export async function startUserStore(others: SliceReducers = {}): Promise<{backend: Backend; store: TestStore}> {
  const backend = await createTestBackend();
  const reducer = combineSlices({user, requestCache: Cache.reducer, ...others});
  return {backend, store: createStore(reducer as any, applyMiddleware(thunk)) as unknown as TestStore};
}

export const smsCodeOf = (backend: Backend, phone: string): string =>
  backend.control.objects('SmsCode').findLast(row => row.phone === phone)?.code;

export const callsOf = (backend: Backend, func: string) => backend.control.calls().filter(call => call.func === func);
