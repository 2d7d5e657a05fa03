/** @jest-environment node */

import AV from 'leancloud-storage/core';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {action} from '@/packages/common/actions';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {error, logReducer} from '@/packages/common/log';
import {smsCodeOf, startUserStore, type TestStore} from '../actions/startUserStore.fixture';
import {
  become,
  bindMobilePhoneNum,
  fetchUserEducationRecord,
  fetchUserFolloweeList,
  fetchUserFollowStatus,
  fetchUserIntegralDetails,
  fetchUserInviteCode,
  fetchUserInviteInfos,
  fetchUserInviteRecords,
  fetchUserWallet,
  loginThroughThird,
  loginWithPwd,
  loginWithSessionToken,
  loginWithSmsCode,
  logOut,
  registerThroughThird,
  registerWithVerifyMobile,
  requestSmsCode,
  resetPwdWithSmsCode,
  setPersonalInfo,
} from '../actions/userActions';
import {persistTransformer} from '../persistTransform';
import {
  activeUserAndToken,
  activeUserId,
  activeUserInfo,
  getUserEducationList,
  getUserFollowInfoCount,
  getUserFollowList,
  getUserFollowStatus,
  getUserIntegralDetails,
  getUserInviteInfo,
  getUserInviteRecords,
  getUserWallet,
  userDetailById,
  userInfoById,
} from '../selectors';

const STUDENT = '13800000001';
const NEW = '13811112222';
const ME = idFromName('林小满');
const OTHER = idFromName('许多多');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore({LOG: logReducer}));
});

const logIn = (username = STUDENT, password = PASSWORD) => store.dispatch(loginWithPwd({username, password}));

async function codeFor(phoneNum: string, smsType?: 'login' | 'register' | 'bind_mobile' | 'forgot_password') {
  await store.dispatch(requestSmsCode({phoneNum, smsType}));
  return smsCodeOf(backend, phoneNum);
}

test('a new user registers, fills in his profile, signs out and logs in again', async () => {
  const register = async (nickname: string, randCode: string) =>
    store.dispatch(registerWithVerifyMobile({phoneNum: NEW, password: 'secret12', randCode, nickname}));
  const randCode = await codeFor(NEW, 'register');
  await expect(register('林小满', randCode)).rejects.toEqual({code: 2, msg: '昵称已被使用'});
  await expect(register('名字实在是太长了吧', randCode)).rejects.toMatchObject({code: 2});
  await expect(register('小舟', 'wrong')).rejects.toMatchObject({code: 603});

  const {id = ''} = await register('小舟', randCode);
  expect(activeUserInfo(store.getState())).toMatchObject({nickname: '小舟', phone: NEW, type: 'normal'});
  await expect(register('小船', randCode)).rejects.toMatchObject({errCode: 1});

  const fill = () => store.dispatch(setPersonalInfo({userId: id, detailInfo: {school: '纸鹤中学', grade: '初中'}}));
  expect(await fill()).toEqual({point: 50});
  expect(await fill()).toEqual({point: 50});
  expect(userDetailById(store.getState(), id)).toMatchObject({school: '纸鹤中学', availablePoint: 50});

  await store.dispatch(logOut());
  await logIn(NEW, 'secret12');
  expect(activeUserId(store.getState())).toBe(id);
});

test('another provider’s account can create an account or be bound to one, and then log in', async () => {
  const account = (openId: string) => {
    const proof = {authType: 'weixin', openId, accessToken: `weixin:${openId}`} as const;
    return {...proof, expiresAt: 1};
  };
  const profile = {registerFrom: 'android', nickname: '微信来的人', gender: 0, avatar: ''};
  const logInWith = (openId: string) => store.dispatch(loginThroughThird(account(openId)));

  await expect(logInWith('new')).rejects.toMatchObject({code: 101});
  const made = await store.dispatch(registerThroughThird({...account('new'), ...profile, bindUserFlag: false}));
  expect(made).toMatchObject({nickname: '微信来的人', gender: 0});
  await store.dispatch(logOut());
  expect((await logInWith('new')).userInfo.id).toBe(made.id);
  const stolen = {...account('new'), accessToken: 'weixin:guessed'};
  await expect(store.dispatch(loginThroughThird(stolen))).rejects.toMatchObject({code: 403});
  await expect(runCloudFunc('wexaUnbindUserAuthInfo', {authType: 'weixin'})).rejects.toMatchObject({code: 403});

  await store.dispatch(logOut());
  const bound = {bindUserFlag: true, isUserRegistered: true, phone: STUDENT, randCode: await codeFor(STUDENT)};
  const joined = await store.dispatch(registerThroughThird({...account('hers'), ...profile, ...bound}));
  expect(joined).toMatchObject({id: ME, nickname: '林小满'});
  expect((await logInWith('hers')).userDetail.school).toBe('纸鹤中学');
  expect((await runCloudFunc('wexaFetchUserBindedInfo', {})).data).toMatchObject({isBindWeixin: true, isBindQQ: false});
});

test('a session that has ended elsewhere is refused, and the next user sees no private data of the last one', async () => {
  await logIn();
  const state = store.getState;
  const loadAll = async (userId: string) => {
    await store.dispatch(fetchUserWallet());
    await store.dispatch(fetchUserIntegralDetails({userId}));
    await store.dispatch(fetchUserFollowStatus({targetUserIds: [OTHER], type: 'user'}));
    await store.dispatch(fetchUserFolloweeList());
    await store.dispatch(fetchUserEducationRecord({userId}));
    await store.dispatch(fetchUserInviteInfos({userId}));
    await store.dispatch(fetchUserInviteRecords({userId}));
    await store.dispatch(fetchUserInviteCode({userId}));
    const count = await runCloudFunc('wexaFetchUserUnreadFollowCount', {userId});
    store.dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'update', count}));
  };
  const own = (userId: string) => ({
    wallet: Object.keys(getUserWallet(state())).length > 0,
    points: getUserIntegralDetails(state(), userId).length > 0,
    follow: getUserFollowStatus(state(), OTHER) !== undefined,
    followees: Object.values(getUserFollowList(state(), userId)).flat().length > 0,
    schools: getUserEducationList(state(), userId).length > 0,
    invited: Boolean(getUserInviteRecords(state(), userId).datas?.length),
    invites: Boolean(getUserInviteInfo(state(), userId).count),
    code: Boolean(userDetailById(state(), userId).inviteCode),
    phone: Boolean(userInfoById(state(), userId).phone),
    token: Boolean(userInfoById(state(), userId).token),
    unread: Boolean(getUserFollowInfoCount(state())),
  });
  const nothing = Object.fromEntries(Object.keys(own(ME)).map(name => [name, false]));
  await loadAll(ME);
  expect(own(ME)).toEqual(Object.fromEntries(Object.keys(nothing).map(name => [name, true])));

  const {token} = activeUserAndToken(state());
  const randCode = await codeFor(STUDENT, 'forgot_password');
  await store.dispatch(resetPwdWithSmsCode({phoneNum: STUDENT, randCode, password: 'another1'}));
  await expect(become({token, activeUser: ME})).rejects.toMatchObject({code: 211});
  await store.dispatch(logOut({verifyTokenResult: 'fail'}));
  expect(own(ME)).toEqual(nothing);

  await logIn('13800000002');
  expect(own(ME)).toEqual(nothing);
  expect(userInfoById(state(), ME).nickname).toBe('林小满');
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  expect(await store.dispatch(fetchUserIntegralDetails({userId: ME}))).toBeUndefined();
  warn.mockRestore();
  expect(getUserIntegralDetails(state(), ME)).toEqual([]);
  await loadAll(idFromName('沈砚秋'));
  expect(getUserFollowStatus(state(), OTHER)).toBe('beFollowed');
});

test('passwords, codes and tokens are in no log, no record of calls and no saved state', async () => {
  const secrets: string[] = ['secret12', 'secret34', PASSWORD];
  const keep = (secret = '') => {
    expect(secret).not.toBe('');
    secrets.push(secret);
    return secret;
  };
  const randCode = keep(await codeFor(NEW, 'register'));
  const registration = {phoneNum: NEW, password: 'secret12', randCode, nickname: '小舟'};
  const attempt = async (work: Promise<unknown>, params: object) =>
    work.catch(failure => {
      store.dispatch(error('登录失败：', JSON.stringify(params), ' ', JSON.stringify(failure)));
    });
  const {id: userId = ''} = await store.dispatch(registerWithVerifyMobile(registration));
  await attempt(store.dispatch(registerWithVerifyMobile(registration)), registration);
  const {token = ''} = activeUserAndToken(store.getState());
  keep(token);
  const phoneNum = '13822223333';
  await store.dispatch(bindMobilePhoneNum({userId, phoneNum, randCode: keep(await codeFor(phoneNum, 'bind_mobile'))}));
  await store.dispatch(
    resetPwdWithSmsCode({
      phoneNum,
      randCode: keep(await codeFor(phoneNum, 'forgot_password')),
      password: 'secret34',
    }),
  );
  await attempt(store.dispatch(loginWithSessionToken({token})), {token});
  await attempt(logIn(STUDENT, 'secret34'), {username: STUDENT, password: 'secret34'});
  await store.dispatch(loginWithSmsCode({phoneNum: STUDENT, randCode: keep(await codeFor(STUDENT))}));
  keep(activeUserAndToken(store.getState()).token);
  backend.control.setObjects('SmsCode', [{phone: STUDENT, code: keep('654321'), expires: '2999'}]);
  await runCloudFunc('wexaVerifyPayCheckSmsCode', {mobilePhoneNumber: STUDENT, code: '654321'});

  const kept: string[] = [];
  const secureStore = {
    get: async () => kept[0],
    set: async (value: string) => void kept.push(value),
    remove: jest.fn(),
  };
  const saved = JSON.stringify(await persistTransformer({secureStore}).save(store.getState().user));
  expect(kept).toEqual([activeUserAndToken(store.getState()).token]);
  expect(store.getState().LOG.entries).toHaveLength(3);
  const written = [saved, JSON.stringify(store.getState().LOG), JSON.stringify(backend.control.calls())].join('\n');
  expect(secrets.filter(secret => written.includes(secret))).toEqual([]);
  expect((await AV.User.currentAsync())?.id).toBe(ME);
});
