import type {Dispatch} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

export interface AppStore {
  dispatch: Dispatch;
  getState(): RootState;
  subscribe(listener: () => void): () => void;
}

let store: AppStore;

export const setStore = (created: AppStore) => {
  store = created;
};

/** The one store, for code that isn't connected to it. */
export const getStore = () => store;

/** Returns the cached content and the session to their beginnings. */
export const purgeCacheData = () => {
  store.dispatch({type: 'WEXA_APP_RESET', payload: {}});
};
