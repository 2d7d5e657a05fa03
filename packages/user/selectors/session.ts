import {lookupSelector} from '@/packages/common/memoized';
import {isPlainObject} from '@/packages/common/reuseEqual';
import type {RootState} from '@/packages/common/state';
import {UserDetail} from '../records/UserDetail';
import {UserInfo} from '../records/UserInfo';
import type {Permissions} from '../records/UserState';

/** Remembers the values that a view has read, so that the `memoize…` selectors can tell whether they have changed. */
export type Memo = Pick<Map<string, any>, 'get' | 'set' | 'has'>;

const noInfo = new UserInfo();
const noDetail = new UserDetail();
const noPermissions: Permissions = {};

const profileOf = lookupSelector(({user}, userId?: string) => (userId ? user.profiles.get(userId) : undefined));

export const activeUserId = lookupSelector(({user}) => user.activeUser);
/** The id of a user who has registered since the last sign-out. He may not be signed in yet. */
export const registeredUserId = (state: RootState) => state.user.registeredUser;
/** The given id, or else the id of the active user, or else that of a user who has just registered. */
export const resolveUserId = (state: RootState, userId?: string): string =>
  userId || activeUserId(state) || registeredUserId(state) || '';
export const isUserLogined = (state: RootState) => Boolean(activeUserId(state));
/** Whether the user was already signed in when the app started. */
export const isAutoLoginned = (state: RootState) => state.user.isAutoLogin;
/** Changes at every sign-out, and gives no access to anything. */
export const getLoginSessionKey = (state: RootState) => state.user.loginSessionKey;
/** "fail" if the last user was signed out because his session had expired. */
export const getVerifyTokenResult = (state: Partial<RootState>) => state.user?.verifyTokenResult;
export const activeUserAndToken = (state: Partial<RootState>) => ({
  token: state.user?.token,
  activeUser: state.user?.activeUser,
});

export const userInfoById = (state: RootState, userId?: string): UserInfo =>
  profileOf(state, userId)?.userInfo ?? noInfo;
export const userDetailById = (state: RootState, userId?: string): UserDetail =>
  profileOf(state, userId)?.userDetail ?? noDetail;

export const activeUserInfo = (state: RootState) => userInfoById(state, activeUserId(state));
export const activeUserDetail = (state: RootState) => userDetailById(state, activeUserId(state));
export const getUserDetailId = (state: RootState, userId?: string) => userInfoById(state, userId).detailId;

/** When the user last logged in; the current time if that is unknown. */
export const userLoginTimeById = (state: RootState, userId?: string): string =>
  profileOf(state, userId)?.userDetail.loginInfo?.time ?? new Date().toISOString();

function remember<T>(memo: Memo, key: string, current: T | undefined, none: T) {
  const hasChanged = current !== undefined && memo.get(key) !== current;
  if (hasChanged) memo.set(key, current);
  return {hasChanged, result: current ?? none};
}

/** Returns the info as `result`, and whether it has changed since the last call with this `memo`. */
export const memoizeUserInfoById = (state: RootState, memo: Memo, userId?: string) =>
  remember(memo, `memoizeUserInfoById:${userId}`, profileOf(state, userId)?.userInfo, noInfo);
export const memoizeUserDetailById = (state: RootState, memo: Memo, userId?: string) =>
  remember(memo, `memoizeUserDetailById:${userId}`, profileOf(state, userId)?.userDetail, noDetail);
export const memoizeActiveUserInfo = (state: RootState, memo: Memo) =>
  memoizeUserInfoById(state, memo, activeUserId(state)).result;
export const memoizeActiveUserDetail = (state: RootState, memo: Memo) =>
  memoizeUserDetailById(state, memo, activeUserId(state)).result;

export function memoizeHasUserChanged(state: RootState, memo: Memo, userId?: string): boolean {
  const info = memoizeUserInfoById(state, memo, userId);
  const detail = memoizeUserDetailById(state, memo, userId);
  return info.hasChanged || detail.hasChanged;
}

export const getUserPermissions = (state: RootState, userId?: string): Permissions =>
  (userId && state.user.permission.get(userId)) || noPermissions;

export const havePermission = (permissions: Permissions | undefined, name: string, isCreator?: boolean): boolean =>
  Boolean(isCreator || (isPlainObject(permissions) && permissions[name]));

export const isSuperAdmin = (state: RootState, userId?: string): boolean =>
  Boolean(userId) && state.user.editorRole.get(userId!) === 'SuperAdmin';
