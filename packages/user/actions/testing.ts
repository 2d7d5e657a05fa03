import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import {type Backend, createBackend} from '@/backend/backend';
import {inProcess} from '@/backend/inProcess';
import {BATCH, type Dispatch, type PlainAction} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import {AV, initLibrary} from '@/packages/common/cloud/library';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '..';

export interface TestStore {
  dispatch: Dispatch;
  getState(): RootState;
}

const reduce = (state: any, action: PlainAction): any =>
  action.type === BATCH
    ? action.payload.reduce(reduce, state)
    : {user: user(state?.user, action), requestCache: Cache.reducer(state?.requestCache, action)};

/** A real store with the slices that users need, and a backend of its own in the same process. */
export async function startUsers(): Promise<{backend: Backend; store: TestStore}> {
  const backend = createBackend({quiet: true});
  initLibrary({appId: 'app', appKey: 'key', serverURL: 'http://backend.test'}, inProcess(backend));
  await AV.User.logOut();
  return {backend, store: createStore(reduce, undefined, applyMiddleware(thunk)) as unknown as TestStore};
}

export const smsCodeOf = (backend: Backend, phone: string): string =>
  backend.control.objects('SmsCode').findLast(row => row.phone === phone)?.code;

export const callsOf = (backend: Backend, func: string) => backend.control.calls().filter(call => call.func === func);

/** What nobody waits for has reached the backend. */
export const settled = () => new Promise(resolve => setTimeout(resolve, 10));
