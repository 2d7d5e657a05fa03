import {savedRecord} from '@/packages/common/fields';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import {dictionary, flag, isObject, object, parse, type Schema, text} from '@/packages/common/schemas';
import {UserDetailProps} from './records/UserDetail';
import {UserInfoProps} from './records/UserInfo';
import type {UserProfile} from './records/UserProfile';
import type {UserState} from './records/UserState';

/** The protected storage for the session token and the id of its user. */
export interface TokenStore {
  get(userId?: string): Promise<string | undefined>;
  set(token: string, userId?: string): Promise<void>;
  remove(): Promise<void>;
}

export interface UserPersistOptions {
  secureStore: TokenStore;
  inbound?: PersistTransform<UserState>['save'];
  outbound?: PersistTransform['restore'];
  config?: {whitelist: string};
}

type Saved = {[field: string]: any};

const MAX_PROFILES = 50;

/**
 * Saves the session, permissions, follow states and some of the profiles. The token is only written to the protected
 * storage.
 */
export function persistTransformer({
  secureStore,
  inbound,
  outbound,
  config = {whitelist: 'user'},
}: UserPersistOptions): PersistTransform<UserState> {
  const tokens = tokenPersistence(secureStore);
  return {
    key: config.whitelist,
    save:
      inbound ??
      (async state => {
        await tokens.save(state);
        return savedValue(state);
      }),
    restore:
      outbound ??
      (async saved => (isObject(saved) ? {...restoredValue(saved), token: await tokens.restore(saved)} : undefined)),
  };
}

function savedValue(state: UserState): Saved {
  const {activeUser, registeredUser, loginSessionKey} = state;
  const first = state.profiles.take(MAX_PROFILES);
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
  const activeUser = text.read(saved.activeUser);
  const own = (kind: Schema<unknown>, byUser: unknown) => {
    const value = activeUser && isObject(byUser) && kind.read(byUser[activeUser]);
    return value ? {[activeUser]: value} : {};
  };
  const profiles = Object.entries(parse(dictionary(profile), saved.profiles));
  const kept = profiles.filter(([userId], index) => index < MAX_PROFILES || userId === activeUser);
  return {
    activeUser,
    registeredUser: text.read(saved.registeredUser),
    loginSessionKey: text.read(saved.loginSessionKey),
    profiles: Object.fromEntries(kept),
    ...(activeUser && {
      activeUserFollowStatus: parse(dictionary(text), saved.activeUserFollowStatus),
      editorRole: own(text, saved.editorRole),
      permission: own(dictionary(flag), saved.permission),
    }),
  };
}

const profile = object<{userInfo: object; userDetail: object}>({
  userInfo: savedRecord(UserInfoProps),
  userDetail: savedRecord(UserDetailProps),
});

/**
 * Identifies a session. The token alone isn't enough: a new sign-in may return the same token, although another window
 * has stored another user's token meanwhile.
 */
const sessionOf = (token: string | undefined, {loginSessionKey}: Saved) => token && `${token} ${loginSessionKey}`;

/**
 * Writes the token only if the session has changed. After a restart, the same session may count as changed, because
 * `onRehydate` doesn't restore `loginSessionKey`.
 */
function tokenPersistence(store: TokenStore) {
  // null: unknown, because the storage may contain a token from before the app start
  let stored: string | undefined | null = null;

  return {
    async save(state: UserState) {
      const {token, activeUser, registeredUser} = state;
      const session = sessionOf(token, state);
      // a signed-in user without a token: the protected storage couldn't be read at the app start. It may still
      // contain the token, which must not be removed
      if (session === stored || (!token && activeUser)) return;
      stored = null;
      await (token ? store.set(token, activeUser ?? registeredUser) : store.remove());
      stored = session;
    },
    async restore(saved: Saved): Promise<string | undefined> {
      const {token: plainToken, activeUser, registeredUser} = saved;
      let token: string | undefined;
      try {
        token = await store.get(text.read(activeUser ?? registeredUser));
        stored = sessionOf(token, saved);
      } catch {
        // the storage may be locked for a moment, so what it contains is unknown
        stored = null;
      }
      return token || (typeof plainToken === 'string' ? plainToken : undefined);
    },
  };
}
