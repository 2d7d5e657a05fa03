/** @jest-environment node */
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from './backend';
import {idFromName} from './ids';
import {feedId} from './seeds/articles';
import {groupId} from './seeds/groups';
import {PASSWORD} from './seeds/people';
import {createTestBackend, refusalCode, signIn} from './testBackend.fixture';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const XIAOMAN = '13800000001';
const codeOf = (phone: string) => backend.control.objects('SmsCode').find(row => row.phone === phone)?.code;
test('the client library can sign up an account together with its `UserDetail`', async () => {
  const user: any = new AV.User();
  const detail = new (AV.Object.extend('UserDetail'))();
  user.set({username: '19911111111', mobilePhoneNumber: '19911111111', type: 'normal', registerFrom: 'web', detail});
  user.setPassword('secret1');
  await user.signUp();
  await detail.save({userId: user.id});
  await user.save({nickname: '小舟', mobilePhoneVerified: true});

  expect(await runCloudFunc('wexaFetchUserInfoWithDetails', {userId: user.id!})).toMatchObject({
    nickname: '小舟',
    mobilePhoneNumber: '19911111111',
    detail: {objectId: detail.id, userId: user.id, followerCnt: 0},
  });
  const again = new AV.User();
  again.set({username: '19911111111'});
  again.setPassword('secret2');
  expect(await refusalCode(again.signUp())).toBe(202);
  expect(JSON.stringify(backend.control.calls())).not.toContain('secret');
});

test('a user can sign in with a password or an SMS code, and again with the session token', async () => {
  const user = await AV.User.logIn(XIAOMAN, PASSWORD);
  expect(user.id).toBe(idFromName('林小满'));
  expect((await AV.User.become(user.getSessionToken())).get('nickname')).toBe('林小满');
  expect((await AV.User.logInWithMobilePhone(XIAOMAN, PASSWORD)).id).toBe(user.id);

  await AV.User.requestLoginSmsCode(XIAOMAN);
  expect(await refusalCode(AV.User.requestLoginSmsCode(XIAOMAN))).toBe(601);
  const code = codeOf(XIAOMAN);
  expect((await AV.User.logInWithMobilePhoneSmsCode(XIAOMAN, code)).id).toBe(user.id);

  expect(await refusalCode(AV.User.logInWithMobilePhoneSmsCode(XIAOMAN, code))).toBe(603);
  expect(await refusalCode(AV.User.logIn(XIAOMAN, 'wrong'))).toBe(210);
  expect(await refusalCode(AV.User.logIn('nobody', PASSWORD))).toBe(211);
  expect(await refusalCode(AV.User.requestLoginSmsCode('19999999999'))).toBe(213);
  expect(await refusalCode(AV.User.become('dead'))).toBe(211);

  backend.control.setObjects('_User', [{objectId: user.id, frozen: true}]);
  await expect(AV.User.logIn(XIAOMAN, PASSWORD)).rejects.toMatchObject({
    code: 142,
    message: expect.stringContaining('{code:10004,msg:Forbidden}'),
  });
});

test('a password reset ends the open sessions', async () => {
  const user = await AV.User.logIn(XIAOMAN, PASSWORD);
  await AV.User.requestPasswordResetBySmsCode(XIAOMAN);
  await AV.User.resetPasswordBySmsCode(codeOf(XIAOMAN), 'another1');
  expect(await refusalCode(AV.User.become(user.getSessionToken()))).toBe(211);
  expect(await refusalCode(AV.User.logIn(XIAOMAN, PASSWORD))).toBe(210);
  expect((await AV.User.logIn(XIAOMAN, 'another1')).id).toBe(user.id);
});

test('only the owner of an account can read its private fields and change it', async () => {
  const byPhone = new AV.Query('_User').equalTo('mobilePhoneNumber', XIAOMAN);
  const [found] = await byPhone.find();
  expect(found.toJSON()).toEqual({});
  expect(await refusalCode(new AV.Query('_User').startsWith('mobilePhoneNumber', '138').find())).toBe(403);
  expect(await refusalCode(new AV.Query('_User').greaterThan('password', '').find())).toBe(403);

  backend.control.setObjects('DevicesToken', [{devicesToken: 'mine', devicesType: 'ios'}]);
  const devices = () => new AV.Query('DevicesToken');
  expect(await refusalCode(devices().find())).toBe(403);
  expect(await refusalCode(AV.Query.or(devices().equalTo('devicesToken', 'other'), devices()).find())).toBe(403);
  expect(await devices().equalTo('devicesToken', 'mine').find()).toHaveLength(1);

  const me = await signIn(backend, '许多多');
  const other = await new AV.Query<any>('_User').include('detail').get(idFromName('林小满'));
  expect(other.get('mobilePhoneNumber')).toBeUndefined();
  expect(other.get('detail').get('school')).toBe('纸鹤中学');
  expect(other.get('detail').get('inviteCode')).toBeUndefined();
  expect(await refusalCode(other.save({nickname: '改名'}))).toBe(403);
  expect(await refusalCode(other.get('detail').save({personalSign: '改签名'}))).toBe(403);
  expect(await refusalCode(me.save({editorRole: 'SuperAdmin'}))).toBe(403);
  expect(await refusalCode(AV.Object.createWithoutData('_User', idFromName('林小满')).destroy())).toBe(403);

  const staff = ['abstract', 'sysAdmin', 'system'];
  const people = new AV.Query('_User').notContainedIn('type', staff);
  const members = backend.control.objects('_User').filter(({type}) => !staff.includes(type));
  expect(await people.count()).toBe(members.length);
  const page = await people.descending('createdAt').limit(2).find();
  expect(page.map(user => user.get('nickname'))).toEqual(['新来的同学', '小树苗']);
});

test('a query by mobile number doesn’t reveal whose it is, and malformed queries are refused', async () => {
  const ask = async (where: unknown) => {
    const path = `/1.1/classes/_User?where=${encodeURIComponent(JSON.stringify(where))}`;
    const {body} = await backend.request({method: 'GET', path, origin: 'http://backend.test', isLocal: false});
    const {results, code} = JSON.parse(body as string);
    return code ?? results.length;
  };
  const number = {mobilePhoneNumber: XIAOMAN};
  expect([await ask(number), await ask({nickname: '林小满'})]).toEqual([1, 1]);
  const guesses = [
    {$or: [number, {type: 'none'}]},
    {$and: [number]},
    {$and: [{$or: [number, number]}]},
    {$not: number},
    {$nor: [number]},
    {objectId: idFromName('林小满'), $or: [number]},
    {...number, nickname: '林小满'},
    {...number, createdAt: {$lt: '2026-06-01'}},
    {mobilePhoneNumber: {$in: [XIAOMAN]}},
    {mobilePhoneNumber: {$regex: '^138'}},
    {'mobilePhoneNumber.length': 11},
  ];
  for (const where of guesses) expect([where, await ask(where)]).toEqual([where, 403]);
  const senseless = [5, 'x', [number], {$or: number}, {$and: [5]}, {type: {$in: 'normal'}}, {type: {$not: {$in: []}}}];
  for (const where of senseless) expect([where, await ask(where)]).toEqual([where, 102]);
});

test('an SMS code becomes invalid after five wrong attempts', async () => {
  await AV.User.requestLoginSmsCode(XIAOMAN);
  const logIn = (code: string) => AV.User.logInWithMobilePhoneSmsCode(XIAOMAN, code);
  for (const code of ['1', '2', '3', '4', '5']) expect(await refusalCode(logIn(code))).toBe(603);
  expect(await refusalCode(logIn(codeOf(XIAOMAN)))).toBe(603);
  expect(await refusalCode(AV.User.requestLoginSmsCode(XIAOMAN))).toBe(601);
});

test('a user can only bind a verified mobile number, and a client can’t mark a number or an e-mail address as verified', async () => {
  const phone = '19911111111';
  const me = await signIn(backend, '许多多');
  const bind = () => me.save({username: phone, mobilePhoneNumber: phone, mobilePhoneVerified: true} as any);
  const stored = () => backend.db.getOrThrow('_User', me.id!);
  const before = stored();
  expect(await refusalCode(bind())).toBe(603);
  expect(stored()).toBe(before);
  await AV.Cloud.requestSmsCode(phone);
  await AV.Cloud.verifySmsCode(codeOf(phone), phone);
  expect(await refusalCode(bind())).toBe('no refusal');
  await me.save({email: 'duo@example.com', emailVerified: true} as any);
  expect(stored()).toMatchObject({mobilePhoneNumber: phone, mobilePhoneVerified: true, emailVerified: false});

  const stranger: any = new AV.User();
  stranger.set({username: '19922222222', mobilePhoneNumber: '19922222222'});
  stranger.setPassword('secret1');
  await stranger.signUp();
  await stranger.save({mobilePhoneVerified: true});
  expect(backend.db.getOrThrow('_User', stranger.id)).toMatchObject({mobilePhoneVerified: false});
});

test('a query returns a group’s latest articles; only the member or a manager can change a member’s name', async () => {
  const classSite = groupId('初中2班', '纸鹤中学');
  const ofSchool = new AV.Query<any>('Group').equalTo('objectId', groupId('纸鹤中学'));
  const school = await ofSchool.select(['objectId', 'latestFeed']).include('latestFeed').first();
  const titles = school.get('latestFeed').map((feed: any) => feed.get('title'));
  expect([titles.length, titles]).toEqual([10, expect.arrayContaining(['外婆的秤'])]);
  expect(await refusalCode(new AV.Query('Feed').find())).toBe(403);
  expect(await refusalCode(new AV.Query('Feed').get(feedId('被窝里的灯')))).toBe(403);

  const {objectId} = backend.db.first('GroupMember', {user: idFromName('唐果'), group: classSite})!;
  const rename = (fields: object) => refusalCode(AV.Object.createWithoutData('GroupMember', objectId).save(fields));
  const byWhom = async (nickname: string) => {
    await signIn(backend, nickname);
    return [await rename({penName: nickname}), backend.db.getOrThrow('GroupMember', objectId).penName];
  };
  expect(await byWhom('许多多')).toEqual([403, undefined]);
  expect(await byWhom('唐果')).toEqual(['no refusal', '唐果']);
  expect(await byWhom('沈砚秋')).toEqual(['no refusal', '沈砚秋']);
  expect([await rename({isAdmin: true}), await rename({penName: 5})]).toEqual([111, 111]);
  expect([await rename({penName: ' '}), await rename({penName: '果'.repeat(9)})]).toEqual([403, 403]);
  expect(await rename({penName: '果', isAdmin: true})).toBe(403);
});

test('an uploaded file is served under the address that the caller uses', async () => {
  const file = new AV.File('poem.txt', new Blob(['春天']), 'text/plain');
  await file.save();
  expect(file.url()).toMatch(/^http:\/\/backend\.test\/files\/\w+\.txt$/);
  const {body, type} = await backend.request({
    method: 'GET',
    path: `${new URL(file.url()).pathname}?imageView2/2/w/100`,
    origin: 'http://backend.test',
    isLocal: false,
  });
  expect([type, Buffer.from(body).toString()]).toEqual(['text/plain', '春天']);
});

test('cloud functions refuse visitors, the ids of other users and unknown function names', async () => {
  const userId = idFromName('林小满');
  expect(await refusalCode(runCloudFunc('wexaInsertActiveUser', {userId}))).toBe(206);
  await signIn(backend, '许多多');
  expect(await refusalCode(runCloudFunc('wexaInsertActiveUser', {userId}))).toBe(403);
  expect(await refusalCode(runCloudFunc('wexaFetchUserInfoWithDetails', {userId: 'nobody'}))).toBe(101);
  expect(await refusalCode(AV.Cloud.run('toString'))).toBe(1);
});

test('`control` plans responses, records calls and loads other sample data', async () => {
  const {control} = backend;
  control.answer({func: 'wexaIsHaveNewVersion', error: {code: 500, message: '稍后再试'}, times: 1});
  await expect(runCloudFunc('wexaIsHaveNewVersion', {version: '1.0'})).rejects.toMatchObject({code: 500});
  control.setObjects('Release', [{version: '1.10.0', desc: '新功能', url: '', forced: false}]);
  expect(await runCloudFunc('wexaIsHaveNewVersion', {version: '1.9.0'})).toMatchObject({canUpdate: true});
  expect(control.calls(1)).toMatchObject([{n: 2, func: 'wexaIsHaveNewVersion', params: {version: '1.9.0'}}]);
  await refusalCode(runCloudFunc('wexaIsHaveNewVersion', {version: '1'.repeat(11 * 1024)}));
  expect(control.calls(2)).toEqual([{n: 3, func: 'wexaIsHaveNewVersion', at: expect.any(String)}]);

  control.seed('empty');
  expect(control.objects('_User')).toHaveLength(1);
  const fromOutside = {method: 'GET', path: '/control/calls', origin: 'http://backend.test', isLocal: false};
  expect((await backend.request(fromOutside)).status).toBe(400);
});
