import type {ActionPayloads} from '@/packages/common/actions';
import {action, type Dispatch, type Thunk} from '@/packages/common/actions';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ExternalAccount} from '@/packages/common/contract/accounts';
import {FROZEN_ACCOUNT_ERROR} from '@/packages/common/contract/refusals';
import type {ActionParams} from '@/packages/common/params';
import {accountIdOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {isMobilePhoneNum} from '../api/phoneNumbers';
import * as api from '../api/session';
import type {UserRecords} from '../api/userRecords';
import {verifySmsCode} from '../api/verification';
import type {UserInfo} from '../records/UserInfo';
import {isUserLogined} from '../selectors/session';
import {clearFollowTimer} from './followPolling';
import {markUserActiveToday} from './markUserActiveToday';

/** Returns the action that stores the signed-in user. */
export const loginSucceeded = (payload: ActionPayloads['LOGIN_SUCCEED']) => action('LOGIN_SUCCEED', payload);

let signOuts = 0;

/**
 * Lets a running sign-in complete only if nobody has signed in or out since it began, or if its user is the one who is
 * signed in now.
 */
export function accountChangeGuard(getState: () => RootState): api.AccountChangeGuard {
  const userAtStart = accountIdOf(getState());
  const signOutsAtStart = signOuts;
  return {
    requireUnchanged(userId) {
      const user = accountIdOf(getState());
      // comparing the users isn't enough: another user may have signed in and out meanwhile
      const isSame = user === userAtStart && signOuts === signOutsAtStart;
      if (!isSame && user !== userId) throw new Error('Another user has signed in or out');
    },
    session: () => ({userId: accountIdOf(getState()), token: getState().user.token}),
  };
}

function storeLogin(dispatch: Dispatch, user: UserRecords, platform?: string): UserRecords {
  markUserActiveToday(user.userInfo.id, platform);
  dispatch(withCacheClear(loginSucceeded(user)));
  return user;
}

function convertFrozenError(error: any): unknown {
  const isFrozen =
    error?.code === FROZEN_ACCOUNT_ERROR.code && String(error.message).includes(FROZEN_ACCOUNT_ERROR.message);
  return isFrozen ? {code: 10004, message: 'Forbidden'} : error;
}

async function withFrozenError<R>(login: Promise<R>): Promise<R> {
  try {
    return await login;
  } catch (error) {
    throw convertFrozenError(error);
  }
}

export const loginWithPwd =
  (params: ActionParams<{username: string; password: string}>): Thunk<Promise<UserRecords>> =>
  async (dispatch, getState) => {
    const {username, password, platform} = params;
    const guard = accountChangeGuard(getState);
    const login = isMobilePhoneNum(username)
      ? api.loginWithPwd({phone: username, password}, guard)
      : api.loginThroughUserName({username, password}, guard);
    return storeLogin(dispatch, await withFrozenError(login), platform);
  };

export const loginWithSmsCode =
  (params: ActionParams<{phoneNum: string; randCode: string}>): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) => {
    const {phoneNum: phone, randCode, platform} = params;
    const guard = accountChangeGuard(getState);
    await verifySmsCode({smsType: 'login', phone, randCode});
    return storeLogin(dispatch, await api.loginWithSmsCode({phone, randCode}, guard), platform).userInfo;
  };

export const loginWithSessionToken =
  ({token, platform}: ActionParams<{token: string}>): Thunk<Promise<UserRecords>> =>
  async (dispatch, getState) =>
    storeLogin(dispatch, await withFrozenError(api.logInWithToken({token}, accountChangeGuard(getState))), platform);

export const checkUserBindedWithThird =
  ({authType, openId, unionId}: ActionParams<ExternalAccount>): Thunk<Promise<{isBinded: boolean}>> =>
  () =>
    api.checkUserBindedWithThird({authType, openId, unionId});

export const loginThroughThird =
  (
    params: ActionParams<ExternalAccount & {accessToken: string; expiresAt: number | string}>,
  ): Thunk<Promise<UserRecords>> =>
  async (dispatch, getState) =>
    storeLogin(dispatch, await api.loginThroughThird(params, accountChangeGuard(getState)), params.platform);

/** Uses a saved session and asks the backend whether it is valid. Rejects if it isn't, which the caller must handle. */
export async function become(params: {token?: string; activeUser?: string; platform?: string}): Promise<'Succeed'> {
  const {token = '', activeUser, platform} = params;
  if (token && activeUser) api.resumeSession({token, userId: activeUser});
  await api.checkSession({token});
  markUserActiveToday(activeUser, platform);
  return 'Succeed';
}

export const logOut =
  (payload: {verifyTokenResult?: string} = {}): Thunk<Promise<'Logout Succeed!'>> =>
  async dispatch => {
    signOuts += 1;
    await api.logOut();
    dispatch(clearFollowTimer());
    dispatch(withCacheClear(action('LOGIN_OUT', {...payload})));
    return 'Logout Succeed!';
  };

export const checkLogin =
  (onLoggedIn: () => void, onLoggedOut: () => void): Thunk<Promise<void>> =>
  async (_dispatch, getState) =>
    isUserLogined(getState()) ? onLoggedIn() : onLoggedOut();
