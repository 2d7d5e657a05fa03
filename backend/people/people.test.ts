/** @jest-environment node */
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {Backend} from '../backend';
import {send} from '../door/everyFunction.fixture';
import {join as joinGroup} from '../groups/members';
import {idOf} from '../ids';
import {person} from '../situations/people';
import {refusal, signIn, testBackend} from '../testBackend';
import {firstLabel} from './follows';
import {openSession} from './sessions';

const XIAOMAN = idOf('林小满');
const NEWCOMER = idOf('新来的同学');

let backend: Backend;

beforeEach(async () => {
  backend = await testBackend();
});

const walletOf = async (nickname: string) => {
  await signIn(backend, nickname);
  return (await runCloudFunc('wexaFetchUserWalletInfo', {userId: idOf(nickname)})).wallet;
};

describe('a tip', () => {
  const feed = () => backend.db.find('Feed', {creator: XIAOMAN})[0];
  const pay = (amount: number, channel: 'balance' | 'wx' = 'balance', feedId = feed().objectId) =>
    runCloudFunc('wexaCreatePayChargeInfo', {feedId, subject: '赞赏', body: '', amount, channel, goodsType: 'reward'});
  const refused = {code: 30001, message: expect.any(String)};

  test('moves money from one wallet to the other, and never more than there is', async () => {
    const before = await walletOf('林小满');
    const {balance} = await walletOf('沈砚秋');
    for (const amount of [balance + 1, 0, -100, 1.5]) expect(await pay(amount)).toEqual(refused);
    expect(await pay(100, 'balance', backend.db.find('Feed', {creator: idOf('沈砚秋')})[0].objectId)).toEqual(refused);
    expect(await pay(300)).toEqual({code: 0});
    expect((await walletOf('沈砚秋')).balance).toBe(balance - 300);
    expect((await walletOf('林小满')).balance).toBe(before.balance + 300);
    const userId = XIAOMAN;
    const {datas} = await runCloudFunc('wexaFetchUserIncomeAndExpenditureRecord', {userId, filterType: 'income'});
    expect(datas[0]).toMatchObject({amount: 300, tradeType: 'income', recordLink: [{text: '沈砚秋'}, {}, {}]});
  });

  test('of a large amount needs a checked number, each time anew', async () => {
    const mobilePhoneNumber = '13800000002';
    await signIn(backend, '沈砚秋');
    expect(await pay(5000)).toEqual(refused);
    expect(
      await refusal(runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber: '13800000001', amount: 5000})),
    ).toBe(403);
    await runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber, amount: 5000});
    const check = (code: string) => runCloudFunc('wexaVerifyPayCheckSmsCode', {mobilePhoneNumber, code});
    expect(await refusal(check('wrong'))).toBe(603);
    expect(await check(backend.db.find('SmsCode')[0].code)).toEqual({code: 0});
    expect(await pay(5000)).toEqual({code: 0});
    expect(await pay(5000)).toEqual(refused);
  });

  test('through a provider counts when it is paid, once', async () => {
    const before = await walletOf('林小满');
    await signIn(backend, '程野');
    const {charge} = await pay(700, 'wx');
    expect(await walletOf('林小满')).toEqual(before);
    const path = new URL(charge!.payUrl).pathname;
    const request = {method: 'POST', path, origin: 'http://backend.test', isLocal: false};
    await backend.request(request);
    await backend.request(request);
    expect((await walletOf('林小满')).balance).toBe(before.balance + 700);
    expect((await walletOf('程野')).balance).toBe(0);
  });
});

test('an invitation is rewarded on both sides as soon as the newcomer has a school, once', async () => {
  await signIn(backend, '林小满');
  const {inviteCode = ''} = (await runCloudFunc('wexaFetchUserInfoWithDetails', {userId: XIAOMAN})).detail;
  const enter = async (nickname: string, code: string) => {
    await signIn(backend, nickname);
    const params = {userId: idOf(nickname), inviteCode: code, codeUseScene: 'limitTime'} as const;
    return (await runCloudFunc('wexaViaUserInviteCode', params)).inviteCodeStatus;
  };
  const earned = async () => {
    await signIn(backend, '林小满');
    return runCloudFunc('wexaFetchUserInviteInfos', {userId: XIAOMAN});
  };
  const {count, miles, point} = await earned();
  expect(await enter('程野', inviteCode)).toBe(10011);
  expect(await enter('新来的同学', 'NOCODE')).toBe(10018);
  expect(await enter('新来的同学', inviteCode)).toBe(10020);
  expect(await enter('新来的同学', inviteCode)).toBe(10015);
  expect(await earned()).toEqual({count: count + 1, miles, point});

  await signIn(backend, '新来的同学');
  const {detail: id} = backend.db.need('_User', NEWCOMER);
  const save = () => runCloudFunc('wexaUpdateUserDetailInfo', {id, userId: NEWCOMER, school: '潮声中学'});
  await save();
  expect((await save()).detail.availablePoint).toBe(100);
  expect(await earned()).toEqual({count: count + 1, miles: miles + 1, point: point + 100});
  expect(await enter('新来的同学', inviteCode)).toBe(10012);
});

test('the code of a class invites a newcomer; his year stays, and so does his school beside an older one', async () => {
  const {db} = backend;
  const {objectId: klass, inviteCode, creator} = db.first('Group', {subType: 'classSite', name: '初中2班'})!;
  const {detail} = db.need('_User', NEWCOMER);
  db.update('UserDetail', detail, {grade: '初二', classNo: '5'});
  db.update('Group', klass, {classNo: undefined});
  await signIn(backend, '新来的同学');
  const join = () => runCloudFunc('wexaJoinGroupViaInviteCode', {inviteCode: inviteCode!, resetClassNo: true});
  expect([(await join()).inviteCodeStatus, (await join()).inviteCodeStatus]).toEqual([10021, 10013]);
  expect(db.find('Invite', {invited: NEWCOMER})).toMatchObject([{inviter: creator, status: 'info_completed'}]);
  const {school, classNo} = db.need('UserDetail', detail);
  expect(classNo).toBe('5');
  // who has told nothing yet has that of his class
  const {objectId: friend, detail: unknown} = person(db, {nickname: '同桌', gender: 0, days: 0});
  joinGroup(db, db.need('Group', klass), [friend]);
  expect(db.need('UserDetail', unknown)).toMatchObject({school, grade: '初中'});
  const older = {schoolCode: 'S002', schoolName: '潮声中学', period: '初中', beginTime: [2020, 9], endTime: [2023, 6]};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...older} as ParamsOf<'wexaAddEducationRecord'>);
  expect(db.need('UserDetail', detail)).toMatchObject({school, grade: '初二'});
  const {data} = await runCloudFunc('wexaFetchUserEducationHistoryList', {userId: NEWCOMER});
  expect(data.map(({schoolName, isDefault}) => [schoolName, isDefault])).toEqual([
    ['潮声中学', false],
    [school, true],
  ]);
});

/** What the client sends for an end at 至今. */
const thisMonth = [new Date().getFullYear(), new Date().getMonth() + 1];

test.each([
  ['a pupil', '高一', '高中', [2023, 6]],
  ['a pupil (with the end left at 至今)', '高一', '高中', thisMonth],
  ['a teacher', undefined, undefined, [2023, 6]],
])('%s who adds an earlier stage at his school stays in the present one', async (_who, grade, stage, endTime) => {
  const {detail} = backend.db.need('_User', NEWCOMER);
  const present = {schoolCode: 'S002', grade, classNo: '5'};
  backend.db.update('UserDetail', detail, {...present, school: '潮声中学'});
  await signIn(backend, '新来的同学');
  const older = {schoolCode: 'S002', schoolName: '潮声中学', period: '初中', beginTime: [2020, 9], endTime};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...older} as ParamsOf<'wexaAddEducationRecord'>);
  const {schoolCode, grade: now, classNo} = backend.db.need('UserDetail', detail);
  expect({schoolCode, grade: now, classNo}).toEqual(present);
  const {data} = await runCloudFunc('wexaFetchUserEducationHistoryList', {userId: NEWCOMER});
  expect(data.map(({period, isDefault}) => [period, isDefault])).toEqual([
    ['初中', false],
    [stage, true],
  ]);
});

test('a pupil who adds the next stage at his school moves there', async () => {
  const {detail} = backend.db.need('_User', NEWCOMER);
  backend.db.update('UserDetail', detail, {schoolCode: 'S002', school: '潮声中学', grade: '初三', classNo: '5'});
  await signIn(backend, '新来的同学');
  const added = {schoolCode: 'S002', schoolName: '潮声中学', period: '高中', beginTime: [2020, 9], endTime: thisMonth};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...added} as ParamsOf<'wexaAddEducationRecord'>);
  expect(backend.db.need('UserDetail', detail).grade).toBe('高中');
});

describe('an invited account with a made-up name', () => {
  const phone = '13811112222';
  const codeOf = () => backend.db.first('SmsCode', {phone})!.code;
  const rewards = () => backend.db.count('Integral', {user: XIAOMAN, action: 'invite'});
  const outside = {
    authType: 'qq',
    openId: 'qq1',
    accessToken: 'qq:qq1',
    expiredAt: 1,
    nickname: '小舟',
    gender: 1,
    avatar: '',
  } as const;

  /** With a school, and signed in. */
  async function signUp(contact: {email?: string; mobilePhoneNumber?: string} = {}) {
    const username = Object.values(contact)[0] ?? `made-up-${backend.db.count('_User')}`;
    const {objectId: userId}: any = await send(backend, 'POST /users', {username, password: 'secret1', ...contact});
    const me = await AV.User.become(openSession(backend.db, userId));
    const {inviteCode = ''} = backend.db.first('UserDetail', {userId: XIAOMAN})!;
    await runCloudFunc('wexaViaUserInviteCode', {userId, inviteCode, codeUseScene: 'register'});
    await runCloudFunc('wexaUpdateUserDetailInfo', {id: '', userId, school: '潮声中学'});
    return me;
  }

  const openLink = () => {
    const path = `/mail/verify/${backend.db.find('MailLink')[0].secret}`;
    return backend.request({method: 'GET', path, origin: 'http://backend.test', isLocal: false});
  };
  const bind = () => runCloudFunc('wexaBindUserAuthInfo', outside);

  test.each<[string, object, (me: AV.User) => Promise<unknown>]>([
    [
      'a new number',
      {},
      async me => {
        await AV.Cloud.requestSmsCode(phone);
        await AV.Cloud.verifySmsCode(codeOf(), phone);
        await me.save({mobilePhoneNumber: phone});
      },
    ],
    [
      'the number that it gave',
      {mobilePhoneNumber: phone},
      async () => {
        await AV.Cloud.requestSmsCode(phone);
        await AV.User.verifyMobilePhone(codeOf());
      },
    ],
    ['its address', {email: 'new@example.org'}, openLink],
    ['an outside account', {}, bind],
  ])('brings points only once it has proved %s', async (_, contact, prove) => {
    const before = rewards();
    const me = await signUp(contact);
    expect(rewards()).toBe(before);
    await prove(me);
    expect(rewards()).toBe(before + 1);
  });

  test('reads on a page that its link was used', async () => {
    await signUp({email: 'new@example.org'});
    const [link] = backend.db.find('MailLink');
    const {body: first} = await openLink();
    backend.db.create('MailLink', {...link, expires: ''});
    expect([first, (await openLink()).body]).toEqual([
      expect.stringContaining('<p>邮箱已验证'),
      expect.stringContaining('<p>链接已失效'),
    ]);
  });

  test('brings none with what another account has proved before', async () => {
    const before = rewards();
    for (const _ of [1, 2]) {
      await signUp();
      await bind();
      await runCloudFunc('wexaUnbindUserAuthInfo', {authType: 'qq'});
    }
    expect(rewards()).toBe(before + 1);
  });
});

test('money, points, invitations and papers are their owner’s alone', async () => {
  const userId = XIAOMAN;
  const id = idOf('detail:林小满');
  const calls = [
    () => runCloudFunc('wexaFetchUserWalletInfo', {userId}),
    () => runCloudFunc('wexaFetchUserIncomeAndExpenditureRecord', {userId, filterType: 'all'}),
    () => runCloudFunc('wexaFetchMilesRecords', {userId}),
    () => runCloudFunc('wexaFetchUserIntegralDetails', {userId}),
    () => runCloudFunc('wexaFetchUserInviteRecords', {userId}),
    () => runCloudFunc('wexaFetchUserInviteInfos', {userId}),
    () => runCloudFunc('wexaFetchTeacherIdentifyInfo', {userId}),
    () => runCloudFunc('wexaUpdateUserBasicInfo', {id: userId, nickname: '改名'}),
    () => runCloudFunc('wexaUpdateUserDetailInfo', {id, userId, school: '别的学校'}),
    () => runCloudFunc('wexaHandleIntegral', {...supplement, constraintId: userId}),
    () => runCloudFunc('wexaAddStar', {userId}),
  ];
  const supplement = {constraintType: 'user', action: 'SUPPLEMENT_USERINFO', payload: {}} as const;
  const codes = () => Promise.all(calls.map(call => refusal(call())));
  expect(await codes()).toEqual(calls.map(() => 206));
  await signIn(backend, '许多多');
  expect(await codes()).toEqual(calls.map(() => 403));
});

test('a search finds whole numbers and shows none', async () => {
  await signIn(backend, '许多多');
  const search = async (searchKey: string, more = {}) =>
    runCloudFunc('wexaSearchUsers', {searchKey, pageIndex: 0, pageSize: 10, searchType: 1, ...more});
  const found = await search('13800000001');
  expect(found).toMatchObject([{id: XIAOMAN, objectId: XIAOMAN, detail: {objectId: idOf('detail:林小满')}}]);
  expect(JSON.stringify(found)).not.toContain('138000');
  expect(await search('1380000000')).toEqual([]);
  const {totalCnt, userList} = (await search('', {pageIndex: 1, fetchType: 'basic'})) as any;
  expect(userList).toHaveLength(10);
  expect(await search('', {pageIndex: 1, pageSize: totalCnt - 3})).toHaveLength(3);
});

test('names are listed by the sound of their first sign', () => {
  const names = ['林小满', '沈砚秋', '阿飞', '欧阳', '周舟', '啊', 'tom', '2班', '😀', ''];
  expect(names.map(firstLabel).join('')).toBe('LSAOZAT###');
});
