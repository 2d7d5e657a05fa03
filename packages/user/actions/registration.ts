import {action, type Dispatch, type Thunk} from '@/packages/common/actions';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {errorText} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/registration';
import * as users from '../api/users';
import {verifySmsCode} from '../api/verification';
import type {UserInfo} from '../records/UserInfo';
import {markUserActiveToday} from './markUserActiveToday';
import {accountChangeGuard} from './session';

const OFFLINE = -1;

async function refuseTakenName(username: string) {
  if (await users.isUserRegistered({username})) throw {errCode: 1, msg: 'Already Registered'};
}

async function refuseTakenNickname(nickname: string) {
  const answer = await api.checkNickname({nickname});
  if (answer?.code) throw {code: 2, msg: answer.msg};
}

/** Stores the new user and signs him in. */
function storeAndSignIn(dispatch: Dispatch, {userInfo}: api.RegisteredUser): UserInfo {
  dispatch(
    withCacheClear(
      action('REGISTER_SUCCEED', {userInfo}),
      action('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: userInfo.id!}),
    ),
  );
  return userInfo;
}

export const registerWithVerifyMobile =
  (
    params: ActionParams<{
      phoneNum: string;
      password: string;
      randCode: string;
      nickname: string;
      registerFrom?: string;
    }>,
  ): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) => {
    const {phoneNum: phone, password, randCode, nickname, registerFrom = 'web'} = params;
    const guard = accountChangeGuard(getState);
    await refuseTakenName(phone);
    await refuseTakenNickname(nickname);
    const asked = {phone, password, randCode, nickname, registerFrom};
    return storeAndSignIn(dispatch, await api.registerWithVerifyMobile(asked, guard));
  };

export const registerThroughThird =
  (params: ActionParams<ParamsOf<'wexaRegisterThroughThird'>>): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) =>
    storeAndSignIn(dispatch, await api.registerThroughThird(params, accountChangeGuard(getState)));

/** Registers a user without signing him in. Saving the first profile or a login signs him in. */
export const register =
  (
    params: ActionParams<{
      phoneNum: string;
      randCode: string;
      password: string;
      registerFrom?: string;
      appEnv?: string;
      skipVerify?: boolean;
    }>,
  ): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) => {
    const {phoneNum: phone, randCode, password, registerFrom = 'web', appEnv, skipVerify} = params;
    const guard = accountChangeGuard(getState);
    if (!skipVerify) {
      await refuseTakenName(phone);
      await verifySmsCode({smsType: 'register', appEnv, phone, randCode});
    }
    const {userInfo} = await api.register({phone, password, registerFrom}, guard);
    markUserActiveToday(userInfo.id, registerFrom);
    dispatch(withCacheClear(action('REGISTER_SUCCEED', {userInfo})));
    return userInfo;
  };

export const registerViaEmail =
  (
    params: ActionParams<{
      email: string;
      password: string;
      randCode?: string;
      nickname?: string;
      registerFrom?: string;
      skipVerify?: boolean;
    }>,
  ): Thunk<Promise<UserInfo>> =>
  async (dispatch, getState) => {
    const {email, password, nickname, registerFrom = 'web', skipVerify} = params;
    const guard = accountChangeGuard(getState);
    if (!skipVerify) {
      await refuseTakenName(email);
      if (nickname) await refuseTakenNickname(nickname);
    }
    const {userInfo} = await api.registerViaEmail({email, password, nickname, registerFrom}, guard);
    dispatch(withCacheClear(action('REGISTER_SUCCEED', {userInfo, registerType: 'email'})));
    return userInfo;
  };

export const checkNickname =
  ({nickname}: ActionParams<{nickname: string}>): Thunk<Promise<{code: number; msg?: string}>> =>
  async () => {
    try {
      return await api.checkNickname({nickname});
    } catch (error) {
      // the user sees this message, but the messages of network errors are in English
      const isOffline = (error as {code?: number}).code === OFFLINE;
      return {code: 3, msg: (!isOffline && errorText(error)) || '网络错误'};
    }
  };

export const isUserRegistered =
  (params: ActionParams<{username: string; verifyPhoneNum?: boolean}>): Thunk<Promise<boolean>> =>
  () =>
    users.isUserRegistered(params);

export const queryUserCount = (): Thunk<Promise<number>> => () => users.queryUserCount().catch(() => 0);
