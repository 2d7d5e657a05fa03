import type {Dispatch} from '@/packages/common/actions';
import {accountOf} from '@/packages/common/slices';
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

/** Who uses the device. What he began is neither done nor told in the name of the next person. */
export const currentAccount = () => accountOf(store?.getState() ?? {});

export const setSaving = (started: Partial<Saving>) => {
  saving = {...saving, ...started};
};

export const getSaving = () => saving;

/** Returns the cached content and the session to their beginnings. */
export const purgeCacheData = () => {
  store.dispatch({type: 'WEXA_APP_RESET', payload: {}});
};
