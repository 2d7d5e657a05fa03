import type {Dispatch} from '@/packages/common/actions';
import {accountIdOf, isSameUser, type StateAtStart} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';

export interface AppStore {
  dispatch: Dispatch;
  getState(): RootState;
  subscribe(listener: () => void): () => void;
}

export interface StorePersistence {
  /** Resolves when the saved state has been restored. */
  restored: Promise<void>;
  /** Saves all changes at once, drafts included. Returns false when that fails. */
  flush(): Promise<boolean>;
  /** Saves changed drafts at once. Returns false when that fails. */
  saveDrafts(): Promise<boolean>;
  /** Takes over the current user's drafts from windows that were closed or in which he has signed out. */
  adoptReleasedDrafts(): Promise<void>;
}

let store: AppStore;
let saving: StorePersistence = {
  restored: Promise.resolve(),
  flush: async () => true,
  saveDrafts: async () => true,
  adoptReleasedDrafts: async () => undefined,
};

export const setStore = (created: AppStore) => {
  store = created;
};

/** The app's only store, for code outside of components and actions. */
export const getStore = () => store;

const getState = () => store?.getState() ?? ({} as RootState);

/** The user who is signed in or has just registered. */
export const currentAccount = () => accountIdOf(getState());

/**
 * Remembers the state at the start of an operation, for code outside of actions. `isSameUser` later tells whether the
 * user is still the same.
 */
export const captureState = (): StateAtStart => ({state: getState(), getState});

/**
 * Waits for an operation. Returns undefined if the user has changed meanwhile, so that the next user never sees the
 * result.
 */
export async function ifSameUser<A>(step: Promise<A>): Promise<A | undefined> {
  const atStart = captureState();
  const answer = await step;
  return isSameUser(atStart) ? answer : undefined;
}

export const setPersistence = (started: Partial<StorePersistence>) => {
  saving = {...saving, ...started};
};

export const getPersistence = () => saving;

/** Signs the user out, and deletes his drafts and the cached content. */
export const purgeCacheData = () => {
  store.dispatch({type: 'WEXA_APP_RESET', payload: {}});
};
