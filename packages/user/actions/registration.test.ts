/** @jest-environment node */

import AV from 'leancloud-storage/core';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {settle} from '@/backend/testBackend.fixture';
import {activeUserId, registeredUserId, userDetailById, userInfoById} from '../selectors/session';
import {setPersonalInfo, updateUserDetailInfo, updateUserInfo} from './profile';
import {checkNickname, register, registerViaEmail, registerWithVerifyMobile} from './registration';
import {loginWithPwd} from './session';
import {callsOf, smsCodeOf, startUserStore, type TestStore} from './startUserStore.fixture';
import {bindMobilePhoneNum, requestSmsCode, resetPwdWithSmsCode} from './verification';

const XIAOMAN = '13800000001';
const NEW = '13811112222';

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore());
});

const codeFor = async (phoneNum: string, smsType: 'register' | 'bind_mobile' | 'forgot_password') => {
  await store.dispatch(requestSmsCode({phoneNum, smsType}));
  return smsCodeOf(backend, phoneNum);
};

test('a text message is only sent to valid numbers, and for a registration only to unused ones', async () => {
  const request = (phoneNum: string, smsType?: any) => store.dispatch(requestSmsCode({phoneNum, smsType}));
  for (const phoneNum of ['1381111222', '16511112222', '138111122223', '1381111222a']) {
    await expect(request(phoneNum)).rejects.toEqual({code: 2, msg: 'Invalid phone number'});
  }
  expect(backend.control.calls()).toEqual([]);
  await expect(request(XIAOMAN, 'register')).rejects.toEqual({code: 1, msg: 'Already Registered'});
  await expect(request(NEW, 'forgot_password')).rejects.toEqual(new Error('手机号暂未注册'));
  expect(await request('16611112222', 'register')).toBe('succeed');
  expect(await request(NEW, 'of another kind')).toBe('succeed');
  expect(backend.control.objects('SmsCode')).toHaveLength(1);
});

test('after a registration by phone, saving the profile signs the user in', async () => {
  const randCode = await codeFor(NEW, 'register');
  const fields = {phoneNum: NEW, password: 'secret12'};
  await expect(store.dispatch(register({...fields, randCode: 'wrong'}))).rejects.toMatchObject({code: 603});
  const {id = ''} = await store.dispatch(register({...fields, randCode}));
  expect([activeUserId(store.getState()), registeredUserId(store.getState())]).toEqual([undefined, id]);
  await settle();
  expect(backend.control.objects('_User').find(({objectId}) => objectId === id)).toMatchObject({
    mobilePhoneVerified: true,
    type: 'normal',
  });

  backend.control.answer({func: 'wexaHandleIntegral', answer: {point: 50}});
  const avatar = {type: 'file', fileUri: 'https://pictures.test/me.png'};
  const result = await store.dispatch(
    setPersonalInfo({basicInfo: {nickname: '小舟', avatar}, detailInfo: {grade: '初二'}}),
  );
  expect(result).toEqual({point: 50});
  expect(activeUserId(store.getState())).toBe(id);
  expect(userInfoById(store.getState(), id)).toMatchObject({nickname: '小舟', avatar: avatar.fileUri, phone: NEW});
  expect(userDetailById(store.getState(), id)).toMatchObject({grade: '初中', availablePoint: 50, userId: id});
  await expect(store.dispatch(register({...fields, randCode}))).rejects.toEqual({
    errCode: 1,
    msg: 'Already Registered',
  });
});

test('after a registration by e-mail, not even saving the profile signs the user in', async () => {
  const params = {email: 'boat@example.com', password: 'secret12', nickname: '小舟'};
  backend.control.answer({func: 'wexaCheckNickname', answer: {code: 7, msg: '太长'}, times: 1});
  await expect(store.dispatch(registerViaEmail(params))).rejects.toEqual({code: 2, msg: '太长'});

  const {id} = await store.dispatch(registerViaEmail({...params, skipVerify: true}));
  backend.control.answer({func: 'wexaHandleIntegral', error: {code: 1, message: 'no'}});
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  expect(await store.dispatch(setPersonalInfo({detailInfo: {grade: '高一'}}))).toBe(0);
  warn.mockRestore();
  expect(store.getState().user).toMatchObject({activeUser: undefined, registeredUser: id, token: undefined});
  const login = store.dispatch(loginWithPwd({username: params.email, password: params.password}));
  await expect(login).rejects.toMatchObject({code: 10003});
});

test('a registration whose code the backend checks signs the user in at once', async () => {
  const params = {phoneNum: NEW, password: 'secret12', randCode: '1', nickname: '小舟'};
  backend.control.answer({func: 'wexaCheckNickname', answer: {code: 0}});
  const token = (await AV.User.logIn(XIAOMAN, PASSWORD)).getSessionToken();
  const answer = {objectId: idFromName('林小满'), nickname: '小舟', token};
  backend.control.answer({func: 'wexaRegisterWithVerifyMobile', answer});
  expect((await store.dispatch(registerWithVerifyMobile(params))).token).toBe(token);
  expect(store.getState().user).toMatchObject({activeUser: answer.objectId, token});
  const sent = callsOf(backend, 'wexaRegisterWithVerifyMobile')[0].params;
  expect(sent).toMatchObject({phone: NEW, userAttrs: {username: NEW, nickname: '小舟', registerFrom: 'web'}});

  for (const [error, msg] of [
    [{code: 1, message: '出错了'}, '出错了'],
    [{code: -1, message: 'Failed to fetch'}, '网络错误'],
  ] as const) {
    backend.control.answer({func: 'wexaCheckNickname', error});
    expect(await store.dispatch(checkNickname({nickname: '小舟'}))).toEqual({code: 3, msg});
  }
});

describe('a new password whose response was lost', () => {
  const OFFLINE = {code: -1, message: 'Failed to fetch'};
  const reset = (randCode: string, password = 'secret34') =>
    store.dispatch(resetPwdWithSmsCode({phoneNum: XIAOMAN, randCode, password}));

  /** Lets the next password reset fail: its request gets lost ("there") or only its response ("back"). */
  function lose(way: 'there' | 'back') {
    const send = AV.User.resetPasswordBySmsCode.bind(AV.User);
    jest.spyOn(AV.User, 'resetPasswordBySmsCode').mockImplementationOnce(async (code, password) => {
      if (way === 'back') await send(code, password);
      throw OFFLINE;
    });
  }

  test('is confirmed by repeating the request, without signing in', async () => {
    await store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD}));
    const session = {state: store.getState().user, library: AV.User.current()?.getSessionToken()};
    const randCode = await codeFor(XIAOMAN, 'forgot_password');
    lose('back');
    await expect(reset(randCode)).rejects.toBe(OFFLINE);
    await expect(reset(randCode, 'secret56')).rejects.toMatchObject({code: 603});
    backend.control.answer({func: 'POST /login', error: {code: 1, message: 'out of order'}, times: 1});
    await expect(reset(randCode)).rejects.toMatchObject({code: 1});
    await reset(randCode);
    expect({state: store.getState().user, library: AV.User.current()?.getSessionToken()}).toEqual(session);
    await expect(reset(randCode)).rejects.toMatchObject({code: 603});
  });

  test.each([
    ['after some minutes', async () => void jest.advanceTimersByTime(6 * 60_000)],
    ['when somebody signs in', () => store.dispatch(loginWithPwd({username: XIAOMAN, password: 'secret34'}))],
  ])('is forgotten %s', async (_when, pass) => {
    const randCode = await codeFor(XIAOMAN, 'forgot_password');
    lose('back');
    jest.useFakeTimers({doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask', 'Date']});
    await expect(reset(randCode)).rejects.toBe(OFFLINE);
    await pass();
    jest.useRealTimers();
    await expect(reset(randCode)).rejects.toMatchObject({code: 603});
  });

  test('isn’t confirmed if the request never arrived, even if it is the current password', async () => {
    lose('there');
    await expect(reset('wrong')).rejects.toBe(OFFLINE);
    await expect(reset('wrong')).rejects.toMatchObject({code: 603});
    await expect(reset('wrong', PASSWORD)).rejects.toMatchObject({code: 603});
  });
});

describe('a signed-in user', () => {
  const userId = idFromName('林小满');
  beforeEach(async () => {
    await store.dispatch(loginWithPwd({username: XIAOMAN, password: PASSWORD}));
  });

  test('can bind an unused number with its code', async () => {
    const bind = (phoneNum: string, randCode: string) =>
      store.dispatch(bindMobilePhoneNum({userId, phoneNum, randCode}));
    await expect(bind('13800000002', '1')).rejects.toEqual({errCode: 1, msg: 'Already Used'});
    await bind(NEW, await codeFor(NEW, 'bind_mobile'));
    expect(userInfoById(store.getState(), userId)).toMatchObject({phone: NEW, username: NEW, nickname: '林小满'});
    await store.dispatch(
      resetPwdWithSmsCode({phoneNum: NEW, randCode: await codeFor(NEW, 'forgot_password'), password: 'secret34'}),
    );
    expect((await AV.User.logIn(NEW, 'secret34')).id).toBe(userId);
  });

  test('who has no password gets the default one with his first number', async () => {
    backend.db.update('_User', userId, {password: undefined, mobilePhoneNumber: undefined});
    process.env.BACKEND_DEFAULT_PASSWORD = '907318';
    await store.dispatch(bindMobilePhoneNum({userId, phoneNum: NEW, randCode: await codeFor(NEW, 'bind_mobile')}));
    delete process.env.BACKEND_DEFAULT_PASSWORD;
    expect((await AV.User.logIn(NEW, '907318')).id).toBe(userId);
  });

  test('saves each profile field in the right object', async () => {
    const detailId = idFromName('detail:林小满');
    const user = {objectId: userId, nickname: '满满', gender: 1};
    backend.control.answer({func: 'wexaUpdateUserBasicInfo', answer: {user}});
    backend.control.answer({func: 'wexaUpdateUserDetailInfo', answer: {detail: {objectId: detailId}, point: 5}});
    const params = {nickname: '满满', gender: '1', personalSign: '早', platform: 'ios'};
    expect(await store.dispatch(updateUserInfo(params))).toEqual({point: 5});
    expect(callsOf(backend, 'wexaUpdateUserBasicInfo')[0].params).toMatchObject({
      id: userId,
      nickname: '满满',
      gender: 1,
    });
    const sent = callsOf(backend, 'wexaUpdateUserDetailInfo')[0].params;
    expect(sent).toMatchObject({id: detailId, userId, personalSign: '早'});
    expect(sent).not.toHaveProperty('nickname');
    expect(userInfoById(store.getState(), userId).nickname).toBe('满满');

    backend.control.answer({func: 'wexaUpdateUserDetailInfo', error: {code: 403, message: '不行'}});
    const success = jest.fn();
    await expect(store.dispatch(updateUserDetailInfo({success}))).rejects.toMatchObject({code: 403});
    expect(success).not.toHaveBeenCalled();
  });
});
