import {isPlainObject} from '@/packages/common/keep';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import type {UserProfile} from './records/UserProfile';
import type {UserState} from './records/UserState';

/** Holds the session token, and nothing else. */
export interface TokenStore {
  get(): Promise<string | undefined>;
  set(token: string): Promise<void>;
  remove(): Promise<void>;
}

export interface UserPersistOptions {
  secureStore: TokenStore;
  inbound?: PersistTransform<UserState>['save'];
  outbound?: PersistTransform['restore'];
  config?: {whitelist: string};
}

type Saved = {[field: string]: any};

const MOST_PROFILES = 50;

/** Saves the session and a part of the profiles; the token goes to the protected storage alone. */
export function persistTransformer({
  secureStore,
  inbound,
  outbound,
  config = {whitelist: 'user'},
}: UserPersistOptions): PersistTransform<UserState> {
  const keeper = tokenKeeper(secureStore);
  return {
    key: config.whitelist,
    save:
      inbound ??
      (async state => {
        await keeper.keep(state);
        return savedValue(state);
      }),
    restore:
      outbound ??
      (async saved =>
        isPlainObject(saved) ? {...restoredValue(saved), token: await keeper.read(saved.token)} : undefined),
  };
}

function savedValue(state: UserState): Saved {
  const {activeUser, registeredUser, loginSessionKey} = state;
  const first = state.profiles.take(MOST_PROFILES);
  const own = activeUser && !first.has(activeUser) ? state.profiles.get(activeUser) : undefined;
  const kept = own ? first.set(activeUser!, own) : first;
  return {
    activeUser,
    activeUserFollowStatus: plain(state.activeUserFollowStatus),
    editorRole: plain(state.editorRole),
    permission: plain(state.permission),
    registeredUser,
    profiles: Object.fromEntries(kept.map(withoutToken)),
    loginSessionKey,
  };
}

function withoutToken(profile: UserProfile) {
  const {userInfo, userDetail} = plain(profile);
  const {token: _token, ...info} = userInfo;
  return {userInfo: info, userDetail};
}

function restoredValue(saved: Saved): Saved {
  const {activeUser, registeredUser, loginSessionKey, activeUserFollowStatus} = saved;
  const own = (byUser: unknown) =>
    isPlainObject(byUser) && activeUser in byUser ? {[activeUser]: byUser[activeUser]} : {};
  const profiles = Object.entries(isPlainObject(saved.profiles) ? saved.profiles : {});
  const kept = profiles.filter(([userId], index) => index < MOST_PROFILES || userId === activeUser);
  return {
    activeUser,
    registeredUser,
    loginSessionKey,
    profiles: Object.fromEntries(kept),
    ...(activeUser && {activeUserFollowStatus, editorRole: own(saved.editorRole), permission: own(saved.permission)}),
  };
}

/** Writes the token only when it changed. */
function tokenKeeper(store: TokenStore) {
  // null: nobody knows what an earlier run left behind
  let stored: string | undefined | null = null;

  return {
    async keep({token, activeUser}: UserState) {
      // the token of somebody who is signed in couldn't be read; it must outlast this run
      if (token === stored || (!token && activeUser)) return;
      stored = null;
      await (token ? store.set(token) : store.remove());
      stored = token;
    },
    async read(plainToken: unknown): Promise<string | undefined> {
      try {
        stored = await store.get();
      } catch {
        // it may be closed for the moment
        stored = null;
      }
      return stored || (typeof plainToken === 'string' ? plainToken : undefined);
    },
  };
}
