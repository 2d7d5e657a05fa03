/** @jest-environment node */

import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {action, REHYDRATE} from '@/packages/common/actions';
import {library} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {activeUserAndToken, activeUserId} from '../selectors/session';
import {register, registerThroughThird, registerViaEmail, registerWithVerifyMobile} from './registration';
import {loginThroughThird, loginWithPwd, loginWithSessionToken, loginWithSmsCode, logOut} from './session';
import {smsCodeOf, startUserStore, type TestStore} from './startUserStore.fixture';
import {requestSmsCode} from './verification';

const FIRST = '13800000001';
const NEXT = '13800000002';
const NEW = '13811112222';

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore());
});

const enter = (username: string) => store.dispatch(loginWithPwd({username, password: PASSWORD}));
const FAILS = {func: 'GET /classes/_User', error: {code: 1, message: 'no'}};
const askedAs = async () => (await runCloudFunc('wexaFetchUserBindedInfo', {})).data?.id;

async function codeFor(phoneNum: string, smsType?: 'register') {
  await store.dispatch(requestSmsCode({phoneNum, smsType}));
  return smsCodeOf(backend, phoneNum);
}

const outside = {authType: 'weixin', openId: 'o1', accessToken: 'weixin:o1', expiresAt: 1} as const;
const profile = {registerFrom: 'android', nickname: '微信来的人', gender: 0, avatar: ''};

/**
 * Each way to sign in, with the request whose response will be delayed. `prepare` does everything else and returns the
 * function that signs in.
 */
const ways: [name: string, func: string, prepare: () => Promise<() => Promise<unknown>>][] = [
  ['login by password', 'POST /login', async () => () => enter(FIRST)],
  ['login with a slow profile request', 'GET /classes/_User', async () => () => enter(FIRST)],
  [
    'login by text message',
    'POST /login',
    async () => {
      const randCode = await codeFor(FIRST);
      return () => store.dispatch(loginWithSmsCode({phoneNum: FIRST, randCode}));
    },
  ],
  [
    'login by session token',
    'GET /users/me',
    async () => {
      const {token = ''} = (await enter(FIRST)).userInfo;
      return () => store.dispatch(loginWithSessionToken({token}));
    },
  ],
  [
    'login with an account of another provider',
    'wexaLoginThroughThird',
    async () => {
      await store.dispatch(registerThroughThird({...outside, ...profile, bindUserFlag: false}));
      return () => store.dispatch(loginThroughThird(outside));
    },
  ],
  [
    'registration with an account of another provider',
    'wexaRegisterThroughThird',
    async () => () => store.dispatch(registerThroughThird({...outside, ...profile, bindUserFlag: false})),
  ],
  [
    'registration by `registerWithVerifyMobile`',
    'wexaRegisterWithVerifyMobile',
    async () => {
      const randCode = await codeFor(NEW, 'register');
      const person = {phoneNum: NEW, password: 'secret12', randCode, nickname: '小舟'};
      return () => store.dispatch(registerWithVerifyMobile(person));
    },
  ],
  [
    'registration by `register`',
    'POST /users',
    async () => () => store.dispatch(register({phoneNum: NEW, password: 'secret12', randCode: '1', skipVerify: true})),
  ],
  [
    'registration by `registerViaEmail`',
    'POST /users',
    async () => () =>
      store.dispatch(registerViaEmail({email: 'boat@example.com', password: 'secret12', skipVerify: true})),
  ],
];

test.each(ways)('a %s with a late response doesn’t replace the next user’s session', async (_name, func, prepare) => {
  const begin = await prepare();
  await store.dispatch(logOut());
  const answer = delayResponse(backend, {func});
  const refused = expect(begin()).rejects.toThrow();
  await settle();
  const {userInfo} = await enter(NEXT);
  await Promise.all([refused, answer()]);
  expect(activeUserAndToken(store.getState())).toEqual({activeUser: userInfo.id, token: userInfo.token});
  expect(store.getState().user.registeredUser).toBeUndefined();
  expect(await askedAs()).toBe(userInfo.id);
});

test.each(['POST /login', 'GET /classes/_User'])(
  'a user who signs out during a password check stays signed out (delayed request: %s)',
  async func => {
    await enter(FIRST);
    const answer = delayResponse(backend, {func});
    const refused = expect(enter(FIRST)).rejects.toThrow();
    await settle();
    await store.dispatch(logOut());
    await Promise.all([refused, answer()]);
    expect(activeUserId(store.getState())).toBeUndefined();
    expect((await library()).User.current()).toBeNull();
  },
);

test('a late login response signs nobody in if another user has signed in and out meanwhile', async () => {
  const answer = delayResponse(backend, {func: 'POST /login'});
  const refused = expect(enter(FIRST)).rejects.toThrow();
  await settle();
  await enter(NEXT);
  await store.dispatch(logOut());
  await Promise.all([refused, answer()]);
  expect(activeUserId(store.getState())).toBeUndefined();
  expect((await library()).User.current()).toBeNull();
});

test('a password check that fails during a registration doesn’t end the new session', async () => {
  await enter(FIRST);
  const fail = delayResponse(backend, FAILS);
  const refused = expect(enter(FIRST)).rejects.toBeDefined();
  await settle();
  const answer = delayResponse(backend, {func: 'GET /users/me'});
  const registering = store.dispatch(registerThroughThird({...outside, ...profile, bindUserFlag: false}));
  await settle();
  await fail();
  await answer();
  const {id} = await registering;
  await refused;
  expect(await askedAs()).toBe(id);
});

test('the next user’s requests are never sent with a session that arrives late', async () => {
  await enter(FIRST);
  const answer = delayResponse(backend, {func: 'POST /login'});
  const refused = expect(enter(FIRST)).rejects.toThrow();
  await settle();
  await store.dispatch(logOut());
  const {userInfo} = await enter(NEXT);
  // the late login then requests the user's profile, and this response is slow, too
  const answerProfile = delayResponse(backend, {func: 'GET /classes/_User'});
  let isOver = false;
  answer()
    .then(answerProfile)
    .then(() => (isOver = true));
  while (!isOver) {
    // over a network, two responses never arrive at the same moment
    await new Promise(resolve => setTimeout(resolve));
    expect(await askedAs()).toBe(userInfo.id);
  }
  await refused;
});

test('a password check that fails after the sign-out leaves no session', async () => {
  await enter(FIRST);
  const fail = delayResponse(backend, FAILS);
  const refused = expect(enter(FIRST)).rejects.toBeDefined();
  await settle();
  await store.dispatch(logOut());
  await Promise.all([refused, fail()]);
  expect((await library()).User.current()).toBeNull();
});

test('a login that fails while the saved session is restored keeps that session', async () => {
  const {userInfo} = await enter(FIRST);
  await store.dispatch(logOut());
  const fail = delayResponse(backend, FAILS);
  const refused = expect(enter(FIRST)).rejects.toBeDefined();
  await settle();
  store.dispatch(action(REHYDRATE, {user: {activeUser: userInfo.id, token: userInfo.token}}) as any);
  await Promise.all([refused, fail()]);
  expect(await askedAs()).toBe(userInfo.id);
});

test('a late login response is accepted if its user is signed in by then', async () => {
  const answer = delayResponse(backend, {func: 'POST /login'});
  const first = enter(FIRST);
  await settle();
  await enter(FIRST);
  await answer();
  expect((await first).userInfo.id).toBe(idFromName('林小满'));
  expect(await askedAs()).toBe(idFromName('林小满'));
});
