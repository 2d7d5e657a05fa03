/** @jest-environment node */

import AV from 'leancloud-storage/core';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {inProcessTransport} from '@/backend/inProcess';
import {PASSWORD} from '@/backend/seeds/people';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {initLibrary} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {activeUserAndToken, activeUserId, getVerifyTokenResult, userDetailById} from '../selectors/session';
import {initialFollowInfoTimer} from './followPolling';
import {setPersonalInfo} from './profile';
import {registerViaEmail} from './registration';
import {become, loginThroughThird, loginWithPwd, loginWithSessionToken, loginWithSmsCode, logOut} from './session';
import {callsOf, smsCodeOf, startUserStore, type TestStore} from './startUserStore.fixture';
import {fetchUserPermissions} from './users';
import {requestSmsCode} from './verification';

const XIAOMAN = '13800000001';
const ID = idFromName('林小满');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore());
});

const libraryToken = async () => (await AV.User.currentAsync())?.getSessionToken();
const change = (fields: object) => backend.control.setObjects('_User', [{objectId: ID, ...fields}]);

/** Returns a session token from a login without the store, as on another device. */
async function tokenOf(username: string) {
  const token = (await AV.User.logIn(username, PASSWORD)).getSessionToken();
  await AV.User.logOut();
  return token;
}

const logins: [string, () => Promise<any>, string][] = [
  ['by a number that counts as a user name', () => {
    change({username: '19900000001'});
    return store.dispatch(loginWithPwd({username: '19900000001', password: PASSWORD}));
  }, 'username'],
  ['by mobile number', () => store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD})), 'mobilePhoneNumber'],
  ['by text message', async () => {
    await store.dispatch(requestSmsCode({phoneNum: XIAOMAN}));
    const userInfo = await store.dispatch(loginWithSmsCode({phoneNum: XIAOMAN, randCode: smsCodeOf(backend, XIAOMAN)}));
    return {userInfo};
  }, 'mobilePhoneNumber'],
  ['by session token', async () => store.dispatch(loginWithSessionToken({token: await tokenOf(XIAOMAN)})), ''],
]; // biome-ignore format: a table

test.each(logins)('a user can log in %s', async (_name, login, field) => {
  store.dispatch({type: 'REQUEST_CACHE_ADD', payload: {key: 'of a visitor', answer: 1, at: Date.now()}});
  const {userInfo} = await login();
  expect(userInfo.id).toBe(ID);
  expect(activeUserAndToken(store.getState())).toEqual({activeUser: ID, token: userInfo.token});
  expect(await libraryToken()).toBe(userInfo.token);
  expect(userDetailById(store.getState(), ID).school).toBe('纸鹤中学');
  expect(store.getState().requestCache).toEqual({});
  await settle();
  expect(callsOf(backend, 'wexaInsertActiveUser')).toHaveLength(1);
  if (field) expect(callsOf(backend, 'POST /login').at(-1)?.params).toHaveProperty(field);
});

test('a user with a bound number can still log in by e-mail, once the address is confirmed', async () => {
  const email = 'man@example.com';
  const login = (username: string, password = PASSWORD) => store.dispatch(loginWithPwd({username, password}));
  change({email, emailVerified: false});
  await expect(login(email)).rejects.toMatchObject({code: 10003});
  change({emailVerified: true});
  await expect(login(email, 'wrong')).rejects.toMatchObject({code: 210});
  await expect(login('nobody@example.com')).rejects.toMatchObject({code: 211});
  expect((await login(email)).userInfo.id).toBe(ID);
});

test('a refused login leaves nobody signed in', async () => {
  const login = (password = PASSWORD, username = XIAOMAN) => store.dispatch(loginWithPwd({username, password}));

  const email = 'man@example.com';
  change({username: email, email, emailVerified: false});
  await expect(login(PASSWORD, email)).rejects.toEqual({code: 10003, message: 'email dose not verified'});
  expect(await libraryToken()).toBeUndefined();

  change({emailVerified: true, frozen: true});
  await expect(login()).rejects.toEqual({code: 10004, message: 'Forbidden'});
  change({frozen: false});
  await expect(login('wrong')).rejects.toMatchObject({code: 210});
  backend.control.answer({func: 'POST /login', error: {code: 142, message: 'something else'}, times: 1});
  await expect(login()).rejects.toMatchObject({code: 142});

  backend.control.answer({func: 'GET /classes/_User', error: {code: 1, message: 'out of order'}});
  await expect(login()).rejects.toMatchObject({code: 1});
  expect(await libraryToken()).toBeUndefined();
  expect(activeUserId(store.getState())).toBeUndefined();
});

test('a user who logs in before he has confirmed his e-mail address can still save his profile', async () => {
  const email = 'boat@example.com';
  const {id} = await store.dispatch(registerViaEmail({email, password: PASSWORD, skipVerify: true}));
  for (const _time of [1, 2]) {
    const login = store.dispatch(loginWithPwd({username: email, password: PASSWORD}));
    await expect(login).rejects.toMatchObject({code: 10003});
  }
  await store.dispatch(setPersonalInfo({userId: id, detailInfo: {school: '纸鹤中学'}}));
  expect(userDetailById(store.getState(), id).school).toBe('纸鹤中学');
});

test('a password check that fails halfway leaves the user signed in', async () => {
  const {userInfo} = await store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD}));
  backend.control.answer({func: 'GET /classes/_User', error: {code: 1, message: 'out of order'}, times: 1});
  await expect(store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD}))).rejects.toMatchObject({code: 1});
  expect(await runCloudFunc('wexaFetchUserBindedInfo', {})).toMatchObject({data: {id: ID}});
  expect(await libraryToken()).toBe(userInfo.token);
});

test('a login with another provider’s account uses the session token of the response', async () => {
  const token = await tokenOf(XIAOMAN);
  const userInfo = {objectId: ID, nickname: '林小满', detail: {objectId: 'd1'}, token};
  backend.control.answer({func: 'wexaLoginThroughThird', answer: {userInfo}});
  const account = {authType: 'qq', openId: 'o1', accessToken: 'qq:o1', expiresAt: 1} as const;
  const pair = await store.dispatch(loginThroughThird(account));
  expect(pair.userInfo.toObject()).toMatchObject({id: ID, token});
  expect(await libraryToken()).toBe(token);
  expect(activeUserAndToken(store.getState())).toEqual({activeUser: ID, token});
});

describe('a saved session', () => {
  test('is used while the backend can’t check it, and is refused with code 211 if it has ended', async () => {
    const token = await tokenOf(XIAOMAN);
    backend.control.answer({func: 'GET /users/me', error: {code: 1, message: 'out of order'}, times: 1});
    await expect(become({token, activeUser: ID})).rejects.toMatchObject({code: 1});
    expect(await runCloudFunc('wexaFetchUserInfoWithDetails', {userId: ID})).toHaveProperty('mobilePhoneNumber');

    expect(await become({token, activeUser: ID})).toBe('Succeed');
    await expect(become({token: 'dead', activeUser: ID})).rejects.toMatchObject({code: 211});
    await expect(become({activeUser: ID})).rejects.toMatchObject({code: 211});
  });

  test('doesn’t come back if the user signs out before the backend has confirmed it', async () => {
    const token = await tokenOf(XIAOMAN);
    const answer = delayResponse(backend, {func: 'GET /users/me'});
    const check = become({token, activeUser: ID});
    await settle();
    await store.dispatch(logOut());
    await Promise.all([check, answer()]);
    expect(await libraryToken()).toBeUndefined();
  });

  test('doesn’t come back if the user signs out while the library is loading', async () => {
    const token = await tokenOf(XIAOMAN);
    let load = () => {};
    const settings = {appId: 'app', appKey: 'key', serverURL: 'http://backend.test'};
    initLibrary(settings, inProcessTransport(backend), new Promise(resolve => (load = resolve)));
    const check = become({token, activeUser: ID});
    await store.dispatch(logOut());
    load();
    await check;
    expect(await libraryToken()).toBeUndefined();
  });

  test('is removed with the cached responses when the user signs out, even if the library fails', async () => {
    await store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD}));
    await store.dispatch(fetchUserPermissions({userId: ID}));
    expect(Object.keys(store.getState().requestCache)).toHaveLength(1);
    store.dispatch(initialFollowInfoTimer());
    jest.spyOn(AV.User, 'logOut').mockRejectedValueOnce(new Error('out of order'));

    expect(await store.dispatch(logOut({verifyTokenResult: 'fail'}))).toBe('Logout Succeed!');
    expect(activeUserAndToken(store.getState())).toEqual({});
    expect(await libraryToken()).toBeUndefined();
    expect(getVerifyTokenResult(store.getState())).toBe('fail');
    expect(store.getState().requestCache).toEqual({});
  });
});
