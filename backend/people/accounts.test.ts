/** @jest-environment node */
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {groupId} from '../seeds/groups';
import {PASSWORD} from '../seeds/people';
import {createTestBackend, refusalCode, signIn} from '../testBackend.fixture';
import {callFunction, FUNCTIONS, sampleValue, sendRequest} from '../validation/everyFunction.fixture';
import {openSession} from './sessions';

const TEACHER = {id: idFromName('沈砚秋'), phone: '13800000002'};
const CLASS = groupId('初中2班', '纸鹤中学');
const FREE = '13811112222';
/** The character 沈 has a second code point, which looks the same. */
const SAME_LOOK = '\uf972砚秋';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const codeOf = (phone: string) => backend.db.first('SmsCode', {phone})!.code;
const nameOf = (id: string) => backend.db.getOrThrow('_User', id).nickname;

async function prove(phone: string) {
  await AV.Cloud.requestSmsCode(phone);
  await AV.Cloud.verifySmsCode(codeOf(phone), phone);
}

test('a new application doesn’t end an existing certification', async () => {
  const submit = (nickname: string) =>
    runCloudFunc('wexaSubmitTeacherIdentifyInfo', {userId: idFromName(nickname), desc: '他是老师', imageList: []});
  await signIn(backend, '沈砚秋');
  expect([await refusalCode(submit('温故')), await refusalCode(submit('沈砚秋'))]).toEqual([403, 403]);
  expect(await refusalCode(runCloudFunc('wexaFetchTeacherIdentifyInfo', {userId: idFromName('温故')}))).toBe(403);
  for (const nickname of ['温故', '沈砚秋']) {
    const {detail} = backend.db.getOrThrow('_User', idFromName(nickname));
    expect(backend.db.getOrThrow('UserDetail', detail).teacherIdentifiedStatus).toBe('review_passed');
  }
  expect((await submit('安然')).detail.teacherIdentifiedStatus).toBe('in_review');
});

test('only signed-in users can find out who has a mobile number', async () => {
  const revealingFunctions = async (token?: string) => {
    const revealing: string[] = [];
    for (const {func, params} of FUNCTIONS) {
      const ask = async (phone: string) => {
        const sent = JSON.stringify(
          sampleValue(params, {userId: idFromName('林小满'), id: CLASS, withoutOptional: true}),
        );
        const {result} = await callFunction(backend, func, JSON.parse(sent.replaceAll('"x"', `"${phone}"`)), token);
        return JSON.stringify(result)?.split(TEACHER.id).length;
      };
      if ((await ask(TEACHER.phone)) !== (await ask(FREE))) revealing.push(func);
    }
    return revealing;
  };
  expect(await revealingFunctions()).toEqual([]);
  const searches = ['wexaSearchUsers', 'wexaSearchPlatformUsers', 'wexaSearchGroupTeachers', 'wexaSearchUsersInStar'];
  expect((await revealingFunctions(openSession(backend.db, idFromName('许多多')))).sort()).toEqual(searches.sort());
});

test('e-mail addresses ignore upper and lower case, but an exact match comes first', async () => {
  const signUp = (email: string, password = 'secret1') =>
    sendRequest(backend, 'POST /users', {username: email, email, password});
  await signUp('Bai.Lu@Example.org');
  expect(await signUp('bai.lu@example.org')).toMatchObject({code: 202});
  const {objectId} = backend.db.first('_User', {email: 'Bai.Lu@Example.org'})!;
  expect(await AV.User.logIn('bai.lu@example.org', 'secret1')).toMatchObject({id: objectId});
  expect(await AV.User.loginWithEmail('BAI.LU@example.org', 'secret1')).toMatchObject({id: objectId});
  // older accounts can have addresses that differ only in upper and lower case
  const other = backend.db.update('_User', idFromName('许多多'), {email: 'bai.lu@example.org'});
  expect(await AV.User.loginWithEmail('bai.lu@example.org', PASSWORD)).toMatchObject({id: other.objectId});
});

test('a frozen user can’t use an open session until the account is released', async () => {
  const me = idFromName('许多多');
  const session_token = openSession(backend.db, me);
  const codesOfCalls = async () => [
    (await callFunction(backend, 'wexaFetchUserBindedInfo', {}, session_token)).code,
    (await sendRequest(backend, 'POST /rtm/sign', {session_token})).code,
  ];
  backend.db.update('_User', me, {frozen: true});
  expect(await codesOfCalls()).toEqual([206, 211]);
  expect(await refusalCode(AV.User.become(session_token))).toBe(211);
  backend.db.update('_User', me, {frozen: false});
  expect(await codesOfCalls()).toEqual([undefined, undefined]);
});

test('an outside account can’t be bound to a frozen user by mobile number', async () => {
  const {objectId, mobilePhoneNumber: phone = ''} = backend.db.first('_User', {frozen: true})!;
  await AV.Cloud.requestSmsCode(phone);
  const account = {authType: 'qq', openId: 'qq1', accessToken: 'qq:qq1', expiresAt: 1} as const;
  const profile = {registerFrom: 'android', nickname: '小舟', gender: 0, avatar: ''};
  const toOwner = {bindUserFlag: true, isUserRegistered: true, phone, randCode: codeOf(phone)};
  expect(await refusalCode(runCloudFunc('wexaRegisterThroughThird', {...account, ...profile, ...toOwner}))).toBe(142);
  expect(backend.db.getOrThrow('_User', objectId).authData).toBeUndefined();
});

test('only the owner of a mobile number or an e-mail address can have it as user name', async () => {
  const me = await signIn(backend, '许多多');
  const address = 'free@example.org';
  for (const username of [FREE, address]) expect(await refusalCode(me.save({username}))).toBe(403);
  const signUp = (fields: object) => sendRequest(backend, 'POST /users', {password: 'secret1', ...fields});
  const foreign = [
    {username: FREE},
    {username: FREE, mobilePhoneNumber: '13833334444'},
    {username: FREE, email: FREE},
    {username: address},
    {username: address, mobilePhoneNumber: address},
  ];
  for (const fields of foreign) expect(await signUp(fields)).toMatchObject({code: 403});
  expect(await refusalCode(me.save({username: address, email: address}))).toBe('no refusal');

  const unproved = await signUp({username: FREE, mobilePhoneNumber: FREE});
  expect(unproved.status).toBe(200);
  await AV.User.requestLoginSmsCode(FREE);
  expect(await AV.User.logInWithMobilePhoneSmsCode(FREE, codeOf(FREE))).toMatchObject({id: (unproved as any).objectId});
});

test('only the user who has verified a mobile number can bind it', async () => {
  const bind = async (nickname: string) => {
    const user = await signIn(backend, nickname);
    return refusalCode(user.save({username: FREE, mobilePhoneNumber: FREE}));
  };
  await signIn(backend, '许多多');
  await prove(FREE);
  expect([await bind('唐果'), await bind('许多多')]).toEqual([603, 'no refusal']);
});

test('a nickname must be unique, short and without special characters, whichever request sets it', async () => {
  const me = await signIn(backend, '许多多');
  const wrong = ['沈砚秋', SAME_LOOK, '沈砚秋\u3164', '', '\u3164', '长'.repeat(5000), '多 多'];
  for (const nickname of wrong) {
    expect(await refusalCode(me.save({nickname}))).toBe(403);
    expect(await refusalCode(runCloudFunc('wexaUpdateUserBasicInfo', {id: me.id!, nickname}))).toBe(403);
  }
  expect(await refusalCode(me.save({nickname: '许多多', gender: 1}))).toBe('no refusal');
  await me.save({nickname: '多多'});
  expect(nameOf(me.id!)).toBe('多多');
  backend.db.update('_User', TEACHER.id, {nickname: SAME_LOOK});
  expect(await refusalCode(me.save({nickname: '沈砚秋'}))).toBe(403);

  await AV.Cloud.requestSmsCode(FREE);
  const register = (nickname: string) =>
    runCloudFunc('wexaRegisterWithVerifyMobile', {
      userAttrs: {type: 'normal', gender: 1, username: FREE, password: 'secret1', nickname, registerFrom: 'web'},
      phone: FREE,
      randCode: codeOf(FREE),
    });
  for (const nickname of wrong) expect(await refusalCode(register(nickname))).toBe(403);
  expect((await register('小舟')).nickname).toBe('小舟');
});

test('signing up by e-mail or with an outside account never fails because of the nickname', async () => {
  const byMail = async (nickname: string) => {
    const email = `${backend.db.count('_User')}@example.org`;
    const answer: any = await sendRequest(backend, 'POST /users', {
      username: email,
      email,
      password: 'secret1',
      nickname,
    });
    return nameOf(answer.objectId);
  };
  const byWeixin = async (nickname: string) => {
    const openId = `new-${backend.db.count('_User')}`;
    const account = {authType: 'weixin', openId, accessToken: `weixin:${openId}`, expiresAt: 1} as const;
    const profile = {registerFrom: 'android', nickname, gender: 0, avatar: '', bindUserFlag: false};
    return (await runCloudFunc('wexaRegisterThroughThird', {...account, ...profile})).userInfo.nickname;
  };
  const impossible = ['沈砚秋', SAME_LOOK, ' 沈砚秋 ', '沈 砚秋', '沈砚秋\u200b', '', '\u200b', '长'.repeat(4000)];
  for (const [index, signUp] of [byMail, byWeixin].entries()) {
    for (const nickname of impossible) expect(await signUp(nickname)).toMatch(/^用户.{4}$/);
    expect(await signUp(`小舟 🌸${index}`)).toBe(`小舟 🌸${index}`);
  }
});
