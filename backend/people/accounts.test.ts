/** @jest-environment node */
import {request} from 'node:http';
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from '../backend';
import {FUNCTIONS, run, sample, send} from '../door/everyFunction.fixture';
import {startServer} from '../httpServer';
import {idOf} from '../ids';
import {groupId} from '../situations/groups';
import {signIn, testBackend} from '../testBackend';
import {openSession} from './sessions';

const TEACHER = {id: idOf('沈砚秋'), phone: '13800000002'};
const CLASS = groupId('初中2班', '纸鹤中学');
const FREE = '13811112222';

let backend: Backend;

beforeEach(async () => {
  backend = await testBackend();
});

const refusal = (promise: Promise<unknown>) =>
  promise.then(
    () => 'no refusal',
    error => error.code,
  );

const codeOf = (phone: string) => backend.db.first('SmsCode', {phone})!.code;
const nameOf = (id: string) => backend.db.need('_User', id).nickname;

async function prove(phone: string) {
  await AV.Cloud.requestSmsCode(phone);
  await AV.Cloud.verifySmsCode(codeOf(phone), phone);
}

test('nobody takes a certification away by applying for it again', async () => {
  const submit = (nickname: string) =>
    runCloudFunc('wexaSubmitTeacherIdentifyInfo', {userId: idOf(nickname), desc: '他是老师', imageList: []});
  await signIn(backend, '沈砚秋');
  expect([await refusal(submit('温故')), await refusal(submit('沈砚秋'))]).toEqual([403, 403]);
  expect(await refusal(runCloudFunc('wexaFetchTeacherIdentifyInfo', {userId: idOf('温故')}))).toBe(403);
  for (const nickname of ['温故', '沈砚秋']) {
    const {detail} = backend.db.need('_User', idOf(nickname));
    expect(backend.db.need('UserDetail', detail).teacherIdentifiedStatus).toBe('review_passed');
  }
  expect((await submit('安然')).detail.teacherIdentifiedStatus).toBe('in_review');
});

test('only members learn whose a number is', async () => {
  const tellers = async (token?: string) => {
    const told: string[] = [];
    for (const {func, params} of FUNCTIONS) {
      const ask = async (phone: string) => {
        const sent = JSON.stringify(sample(params, {userId: idOf('林小满'), id: CLASS, isShort: true}));
        const {result} = await run(backend, func, JSON.parse(sent.replaceAll('"x"', `"${phone}"`)), token);
        return JSON.stringify(result)?.split(TEACHER.id).length;
      };
      if ((await ask(TEACHER.phone)) !== (await ask(FREE))) told.push(func);
    }
    return told;
  };
  expect(await tellers()).toEqual([]);
  const searches = ['wexaSearchUsers', 'wexaSearchPlatformUsers', 'wexaSearchGroupTeachers', 'wexaSearchUsersInStar'];
  expect((await tellers(openSession(backend.db, idOf('许多多')))).sort()).toEqual(searches.sort());
});

test('a number or an address is a user name for its owner only', async () => {
  const me = await signIn(backend, '许多多');
  const address = 'free@example.org';
  for (const username of [FREE, address]) expect(await refusal(me.save({username}))).toBe(403);
  const signUp = (fields: object) => send(backend, 'POST /users', {password: 'secret1', ...fields});
  const foreign = [
    {username: FREE},
    {username: FREE, mobilePhoneNumber: '13833334444'},
    {username: FREE, email: FREE},
    {username: address},
    {username: address, mobilePhoneNumber: address},
  ];
  for (const fields of foreign) expect(await signUp(fields)).toMatchObject({code: 403});
  expect(await refusal(me.save({username: address, email: address}))).toBe('no refusal');

  const unproved = await signUp({username: FREE, mobilePhoneNumber: FREE});
  expect(unproved.status).toBe(200);
  await AV.User.requestLoginSmsCode(FREE);
  expect(await AV.User.logInWithMobilePhoneSmsCode(FREE, codeOf(FREE))).toMatchObject({id: (unproved as any).objectId});
});

test('a proved number is for whoever proved it', async () => {
  const bind = async (nickname: string) => {
    const user = await signIn(backend, nickname);
    return refusal(user.save({username: FREE, mobilePhoneNumber: FREE}));
  };
  await signIn(backend, '许多多');
  await prove(FREE);
  expect([await bind('唐果'), await bind('许多多')]).toEqual([603, 'no refusal']);
});

test('a name is one’s own, short and plain, however it is given', async () => {
  const me = await signIn(backend, '许多多');
  const wrong = ['沈砚秋', '沈砚秋\u3164', '', '\u3164', '长'.repeat(5000), '多 多'];
  for (const nickname of wrong) {
    expect(await refusal(me.save({nickname}))).toBe(403);
    expect(await refusal(runCloudFunc('wexaUpdateUserBasicInfo', {id: me.id!, nickname}))).toBe(403);
  }
  expect(await refusal(me.save({nickname: '许多多', gender: 1}))).toBe('no refusal');
  await me.save({nickname: '多多'});
  expect(nameOf(me.id!)).toBe('多多');

  await AV.Cloud.requestSmsCode(FREE);
  const register = (nickname: string) =>
    runCloudFunc('wexaRegisterWithVerifyMobile', {
      userAttrs: {type: 'normal', gender: 1, username: FREE, password: 'secret1', nickname, registerFrom: 'web'},
      phone: FREE,
      randCode: codeOf(FREE),
    });
  for (const nickname of wrong) expect(await refusal(register(nickname))).toBe(403);
  expect((await register('小舟')).nickname).toBe('小舟');
});

test('who comes in another way never fails on his name', async () => {
  const byMail = async (nickname: string) => {
    const email = `${backend.db.count('_User')}@example.org`;
    const answer: any = await send(backend, 'POST /users', {username: email, email, password: 'secret1', nickname});
    return nameOf(answer.objectId);
  };
  const byWeixin = async (nickname: string) => {
    const openId = `new-${backend.db.count('_User')}`;
    const account = {authType: 'weixin', openId, accessToken: `weixin:${openId}`, expiresAt: 1} as const;
    const profile = {registerFrom: 'android', nickname, gender: 0, avatar: '', bindUserFlag: false};
    return (await runCloudFunc('wexaRegisterThroughThird', {...account, ...profile})).userInfo.nickname;
  };
  for (const [index, signUp] of [byMail, byWeixin].entries()) {
    for (const nickname of ['沈砚秋', ' 沈砚秋 ', '沈 砚秋', '沈砚秋\u200b', '', '\u200b', '长'.repeat(4000)])
      expect(await signUp(nickname)).toMatch(/^用户.{4}$/);
    expect(await signUp(`小舟 🌸${index}`)).toBe(`小舟 🌸${index}`);
  }
});

describe('guesses', () => {
  const sendFrom = async (address: string, route: string, body: object, token?: string) => {
    const [method, path] = route.split(' ');
    const caller = {headers: {'X-LC-Session': token}, address, origin: 'http://backend.test', isLocal: false};
    const answer = await backend.request({...caller, method, path: `/1.1${path}`, body: JSON.stringify(body)});
    const {code, result} = JSON.parse(answer.body as string);
    return code ?? result ?? 'no refusal';
  };
  const reset = (address: string, code: string) =>
    sendFrom(address, `PUT /resetPasswordBySmsCode/${code}`, {password: 'another1'});

  test('of codes without a number end nobody’s code, but after a hundred the address waits', async () => {
    await AV.User.requestPasswordResetBySmsCode(TEACHER.phone);
    const code = codeOf(TEACHER.phone);
    for (let guess = 0; guess < 100; guess += 1) expect(await reset('school', `wrong${guess}`)).toBe(603);
    expect([await reset('school', 'wrong'), await reset('school', code)]).toEqual([601, 601]);
    expect(await reset('home', code)).toBe('no refusal');

    const server = await startServer({backend});
    const path = `${server.url}/1.1/resetPasswordBySmsCode/wrong`;
    const body = '{"password": "another1"}';
    await new Promise(resolve =>
      request(path, {method: 'PUT'}, answer => answer.resume().on('end', resolve)).end(body),
    );
    await server.close();
    expect(backend.db.find('WrongGuess').at(-1)).toMatchObject({address: '127.0.0.1'});
  });

  test('of passwords and class codes count together, for ten minutes', async () => {
    const logIn = (password: string) => sendFrom('school', 'POST /login', {username: TEACHER.phone, password});
    const token = openSession(backend.db, idOf('陆听潮'));
    const join = (inviteCode: string) =>
      sendFrom('school', 'POST /functions/wexaJoinGroupViaInviteCode', {inviteCode}, token);
    const verify = (inviteCode: string) =>
      sendFrom('school', 'POST /functions/wexaVerifyInviteCode', {inviteCode, groupType: 'classSite'});
    for (let guess = 0; guess < 33; guess += 1) {
      expect(await logIn('wrong')).toBe(210);
      expect(await join('none')).toMatchObject({inviteCodeStatus: 10018});
      expect(await verify('none')).toEqual({isValid: false});
    }
    expect([await logIn('wexa1234'), await verify('CR2A')]).toEqual(['no refusal', {isValid: true}]);
    expect(await logIn('wrong')).toBe(210);
    expect([await logIn('wexa1234'), await join('CR2A'), await verify('CR2A')]).toEqual([601, 601, 601]);

    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 11 * 60000);
    expect(await logIn('wexa1234')).toBe('no refusal');
    jest.restoreAllMocks();
  });
});
