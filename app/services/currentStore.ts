import type {Dispatch} from '@/packages/common/actions';
import {accountOf, type Begun, isHere} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';

export interface AppStore {
  dispatch: Dispatch;
  getState(): RootState;
  subscribe(listener: () => void): () => void;
}

/** How the store is saved on the device. */
export interface Saving {
  /** Settles when the saved state is back in the store. */
  restored: Promise<void>;
  /** Writes at once what hasn't been written yet; false when that fails. */
  flush(): Promise<boolean>;
  /** The same for what somebody is writing. */
  keepDrafts(): Promise<boolean>;
  /** Takes what windows that have closed since left unsaved. */
  takeOver(): Promise<void>;
}

let store: AppStore;
let saving: Saving = {
  restored: Promise.resolve(),
  flush: async () => true,
  keepDrafts: async () => true,
  takeOver: async () => undefined,
};

export const setStore = (created: AppStore) => {
  store = created;
};

/** The one store, for code that isn't connected to it. */
export const getStore = () => store;

const getState = () => store?.getState() ?? ({} as RootState);

/** Who uses the device. */
export const currentAccount = () => accountOf(getState());

/** What begins now, outside of actions: `isHere` tells later whether whoever began it is still there. */
export const begin = (): Begun => ({state: getState(), getState});

/** Waits for a step. Once whoever took it has left there is no answer, for the next step or for the next person's eyes. */
export async function whileHere<A>(step: Promise<A>): Promise<A | undefined> {
  const begun = begin();
  const answer = await step;
  return isHere(begun) ? answer : undefined;
}

export const setSaving = (started: Partial<Saving>) => {
  saving = {...saving, ...started};
};

export const getSaving = () => saving;

/** Returns the cached content and the session to their beginnings. */
export const purgeCacheData = () => {
  store.dispatch({type: 'WEXA_APP_RESET', payload: {}});
};
