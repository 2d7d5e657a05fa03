import type {ActionPayloads} from '@/packages/common/actions';
import {action, type Dispatch, type Thunk} from '@/packages/common/actions';
import {changed} from '@/packages/common/callbacks';
import type {ThirdAccount} from '@/packages/common/contract/accounts';
import {FROZEN} from '@/packages/common/contract/refusals';
import type {ActionParams} from '@/packages/common/params';
import {accountOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import type {UserPair} from '../api/pairs';
import {isMobilePhoneNum} from '../api/phoneNumbers';
import * as api from '../api/session';
import {verifySmsCode} from '../api/verification';
import type {UserInfo} from '../records/UserInfo';
import {isUserLogined} from '../selectors/session';
import {countActiveUser} from './activeUsers';
import {clearFollowTimer} from './followPolling';

export const loginSucceeded = (payload: ActionPayloads['LOGIN_SUCCEED']) => action('LOGIN_SUCCEED', payload);

let signOuts = 0;

/**
 * Who asks to be let in while somebody uses the device, or nobody, is let in as long as that is so. An answer for whoever
 * is signed in by then counts as well.
 */
export function doorOf(getState: () => RootState): api.Door {
  const asker = accountOf(getState());
  const before = signOuts;
  return {
    admit(userId) {
      const user = accountOf(getState());
      // somebody may have come and gone since
      const isSame = user === asker && signOuts === before;
      if (!isSame && user !== userId) throw new Error('The device has changed hands');
    },
    session: () => ({userId: accountOf(getState()), token: getState().user.token}),
  };
}

function enter(dispatch: Dispatch, user: UserPair, platform?: string): UserPair {
  countActiveUser(user.userInfo.id, platform);
  dispatch(changed(loginSucceeded(user)));
  return user;
}

function refusal(error: any): unknown {
  const isFrozen = error?.code === FROZEN.code && String(error.message).includes(FROZEN.message);
  return isFrozen ? {code: 10004, message: 'Forbidden'} : error;
}

async function orRefusal<R>(login: Promise<R>): Promise<R> {
  try {
    return await login;
  } catch (error) {
    throw refusal(error);
  }
}

export const loginWithPwd =
  (params: ActionParams<{username: string; password: string}>): Thunk<Promise<UserPair>> =>
  async (dispatch, getState) => {
    const {username, password, platform} = params;
    const door = doorOf(getState);
    const login = isMobilePhoneNum(username)
      ? api.loginWithPwd({phone: username, password}, door)
      : api.loginThroughUserName({username, password}, door);
    return enter(dispatch, await orRefusal(login), platform);
  };

export const loginWithSmsCode =
  (params: ActionParams<{phoneNum: string; randCode: string}>): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) => {
    const {phoneNum: phone, randCode, platform} = params;
    const door = doorOf(getState);
    await verifySmsCode({smsType: 'login', phone, randCode});
    return enter(dispatch, await api.loginWithSmsCode({phone, randCode}, door), platform).userInfo;
  };

export const loginWithSessionToken =
  ({token, platform}: ActionParams<{token: string}>): Thunk<Promise<UserPair>> =>
  async (dispatch, getState) =>
    enter(dispatch, await orRefusal(api.loginThroughToken({token}, doorOf(getState))), platform);

export const checkUserBindedWithThird =
  ({authType, openId, unionId}: ActionParams<ThirdAccount>): Thunk<Promise<{isBinded: boolean}>> =>
  () =>
    api.checkUserBindedWithThird({authType, openId, unionId});

export const loginThroughThird =
  (params: ActionParams<ThirdAccount & {accessToken: string; expiresAt: number | string}>): Thunk<Promise<UserPair>> =>
  async (dispatch, getState) =>
    enter(dispatch, await api.loginThroughThird(params, doorOf(getState)), params.platform);

/** Checks a saved session. The caller decides what a refusal means. */
export async function become(params: {token?: string; activeUser?: string; platform?: string}): Promise<'Succeed'> {
  const {token = '', activeUser, platform} = params;
  if (token && activeUser) api.resume({token, userId: activeUser});
  await api.checkSession({token});
  countActiveUser(activeUser, platform);
  return 'Succeed';
}

export const logOut =
  (payload: {verifyTokenResult?: string} = {}): Thunk<Promise<'Logout Succeed!'>> =>
  async dispatch => {
    signOuts += 1;
    await api.logOut();
    dispatch(clearFollowTimer());
    dispatch(changed(action('LOGIN_OUT', {...payload})));
    return 'Logout Succeed!';
  };

export const checkLogin =
  (onLoggedIn: () => void, onLoggedOut: () => void): Thunk<Promise<void>> =>
  async (_dispatch, getState) =>
    isUserLogined(getState()) ? onLoggedIn() : onLoggedOut();
