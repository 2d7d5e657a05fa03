/** @jest-environment node */
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {Backend} from '../backend';
import {addMembers as joinGroup} from '../groups/members';
import {idFromName} from '../ids';
import {createPerson} from '../seeds/people';
import {createTestBackend, refusalCode, signIn} from '../testBackend.fixture';
import {sendRequest} from '../validation/everyFunction.fixture';
import {firstLabel} from './follows';
import {openSession} from './sessions';

const XIAOMAN = idFromName('林小满');
const NEWCOMER = idFromName('新来的同学');

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const walletOf = async (nickname: string) => {
  await signIn(backend, nickname);
  return (await runCloudFunc('wexaFetchUserWalletInfo', {userId: idFromName(nickname)})).wallet;
};

describe('a tip', () => {
  const feed = () => backend.db.find('Feed', {creator: XIAOMAN})[0];
  const pay = (amount: number, channel: 'balance' | 'wx' = 'balance', feedId = feed().objectId) =>
    runCloudFunc('wexaCreatePayChargeInfo', {feedId, subject: '赞赏', body: '', amount, channel, goodsType: 'reward'});
  const refused = {code: 30001, message: expect.any(String)};

  test('moves money between wallets, but never more than the balance', async () => {
    const before = await walletOf('林小满');
    const {balance} = await walletOf('沈砚秋');
    for (const amount of [balance + 1, 0, -100, 1.5]) expect(await pay(amount)).toEqual(refused);
    expect(await pay(100, 'balance', backend.db.find('Feed', {creator: idFromName('沈砚秋')})[0].objectId)).toEqual(
      refused,
    );
    expect(await pay(300)).toEqual({code: 0});
    expect((await walletOf('沈砚秋')).balance).toBe(balance - 300);
    expect((await walletOf('林小满')).balance).toBe(before.balance + 300);
    const userId = XIAOMAN;
    const {datas} = await runCloudFunc('wexaFetchUserIncomeAndExpenditureRecord', {userId, filterType: 'income'});
    expect(datas[0]).toMatchObject({amount: 300, tradeType: 'income', recordLink: [{text: '沈砚秋'}, {}, {}]});
  });

  test('of a large amount needs a new SMS code each time', async () => {
    const mobilePhoneNumber = '13800000002';
    await signIn(backend, '沈砚秋');
    expect(await pay(5000)).toEqual(refused);
    expect(
      await refusalCode(runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber: '13800000001', amount: 5000})),
    ).toBe(403);
    await runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber, amount: 5000});
    const check = (code: string) => runCloudFunc('wexaVerifyPayCheckSmsCode', {mobilePhoneNumber, code});
    expect(await refusalCode(check('wrong'))).toBe(603);
    expect(await check(backend.db.find('SmsCode')[0].code)).toEqual({code: 0});
    expect(await pay(5000)).toEqual({code: 0});
    expect(await pay(5000)).toEqual(refused);
  });

  test('through a payment provider is credited once, when it is paid', async () => {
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

test('inviter and new user are rewarded once, as soon as the new user has a school', async () => {
  await signIn(backend, '林小满');
  const {inviteCode = ''} = (await runCloudFunc('wexaFetchUserInfoWithDetails', {userId: XIAOMAN})).detail;
  const enter = async (nickname: string, code: string) => {
    await signIn(backend, nickname);
    const params = {userId: idFromName(nickname), inviteCode: code, codeUseScene: 'limitTime'} as const;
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
  const {detail: id} = backend.db.getOrThrow('_User', NEWCOMER);
  const save = () => runCloudFunc('wexaUpdateUserDetailInfo', {id, userId: NEWCOMER, school: '潮声中学'});
  await save();
  expect((await save()).detail.availablePoint).toBe(100);
  expect(await earned()).toEqual({count: count + 1, miles: miles + 1, point: point + 100});
  expect(await enter('新来的同学', inviteCode)).toBe(10012);
});

test('a new user who joins with a class code counts as invited, and keeps grade and school after adding an earlier school', async () => {
  const {db} = backend;
  const {objectId: klass, inviteCode, creator} = db.first('Group', {subType: 'classSite', name: '初中2班'})!;
  const {detail} = db.getOrThrow('_User', NEWCOMER);
  db.update('UserDetail', detail, {grade: '初二', classNo: '5'});
  db.update('Group', klass, {classNo: undefined});
  await signIn(backend, '新来的同学');
  const join = () => runCloudFunc('wexaJoinGroupViaInviteCode', {inviteCode: inviteCode!, resetClassNo: true});
  expect([(await join()).inviteCodeStatus, (await join()).inviteCodeStatus]).toEqual([10021, 10013]);
  expect(db.find('Invite', {invited: NEWCOMER})).toMatchObject([{inviter: creator, status: 'info_completed'}]);
  const {school, classNo} = db.getOrThrow('UserDetail', detail);
  expect(classNo).toBe('5');
  // a user without a school gets that of the class
  const {objectId: friend, detail: unknown} = createPerson(db, {nickname: '同桌', gender: 0, days: 0});
  joinGroup(db, db.getOrThrow('Group', klass), [friend]);
  expect(db.getOrThrow('UserDetail', unknown)).toMatchObject({school, grade: '初中'});
  const older = {schoolCode: 'S002', schoolName: '潮声中学', period: '初中', beginTime: [2020, 9], endTime: [2023, 6]};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...older} as ParamsOf<'wexaAddEducationRecord'>);
  expect(db.getOrThrow('UserDetail', detail)).toMatchObject({school, grade: '初二'});
  const {data} = await runCloudFunc('wexaFetchUserEducationHistoryList', {userId: NEWCOMER});
  expect(data.map(({schoolName, isDefault}) => [schoolName, isDefault])).toEqual([
    ['潮声中学', false],
    [school, true],
  ]);
});

/** What the client sends if the end is 至今 (until now). */
const thisMonth = [new Date().getFullYear(), new Date().getMonth() + 1];

test.each([
  ['a student', '高一', '高中', [2023, 6]],
  ['a student (with the end 至今, “until now”)', '高一', '高中', thisMonth],
  ['a teacher', undefined, undefined, [2023, 6]],
])('%s who adds an earlier stage at the same school stays in the present one', async (_who, grade, stage, endTime) => {
  const {detail} = backend.db.getOrThrow('_User', NEWCOMER);
  const present = {schoolCode: 'S002', grade, classNo: '5'};
  backend.db.update('UserDetail', detail, {...present, school: '潮声中学'});
  await signIn(backend, '新来的同学');
  const older = {schoolCode: 'S002', schoolName: '潮声中学', period: '初中', beginTime: [2020, 9], endTime};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...older} as ParamsOf<'wexaAddEducationRecord'>);
  const {schoolCode, grade: now, classNo} = backend.db.getOrThrow('UserDetail', detail);
  expect({schoolCode, grade: now, classNo}).toEqual(present);
  const {data} = await runCloudFunc('wexaFetchUserEducationHistoryList', {userId: NEWCOMER});
  expect(data.map(({period, isDefault}) => [period, isDefault])).toEqual([
    ['初中', false],
    [stage, true],
  ]);
});

test('a student who adds the next stage at the same school moves there', async () => {
  const {detail} = backend.db.getOrThrow('_User', NEWCOMER);
  backend.db.update('UserDetail', detail, {schoolCode: 'S002', school: '潮声中学', grade: '初三', classNo: '5'});
  await signIn(backend, '新来的同学');
  const added = {schoolCode: 'S002', schoolName: '潮声中学', period: '高中', beginTime: [2020, 9], endTime: thisMonth};
  await runCloudFunc('wexaAddEducationRecord', {userId: NEWCOMER, ...added} as ParamsOf<'wexaAddEducationRecord'>);
  expect(backend.db.getOrThrow('UserDetail', detail).grade).toBe('高中');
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

  /** Signs up an invited user with a school, and signs in. */
  async function signUp(contact: {email?: string; mobilePhoneNumber?: string} = {}) {
    const username = Object.values(contact)[0] ?? `made-up-${backend.db.count('_User')}`;
    const {objectId: userId}: any = await sendRequest(backend, 'POST /users', {
      username,
      password: 'secret1',
      ...contact,
    });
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
      'a new mobile number',
      {},
      async me => {
        await AV.Cloud.requestSmsCode(phone);
        await AV.Cloud.verifySmsCode(codeOf(), phone);
        await me.save({mobilePhoneNumber: phone});
      },
    ],
    [
      'the mobile number from signing up',
      {mobilePhoneNumber: phone},
      async () => {
        await AV.Cloud.requestSmsCode(phone);
        await AV.User.verifyMobilePhone(codeOf());
      },
    ],
    ['its e-mail address', {email: 'new@example.org'}, openLink],
    ['an outside account', {}, bind],
  ])('brings points only after verifying %s', async (_, contact, prove) => {
    const before = rewards();
    const me = await signUp(contact);
    expect(rewards()).toBe(before);
    await prove(me);
    expect(rewards()).toBe(before + 1);
  });

  test('gets a page that says whether the link for its e-mail address was still valid', async () => {
    await signUp({email: 'new@example.org'});
    const [link] = backend.db.find('MailLink');
    const {body: first} = await openLink();
    backend.db.create('MailLink', {...link, expires: ''});
    expect([first, (await openLink()).body]).toEqual([
      expect.stringContaining('<p>邮箱已验证'),
      expect.stringContaining('<p>链接已失效'),
    ]);
  });

  test('brings no points with a contact that another account has verified before', async () => {
    const before = rewards();
    for (const _ of [1, 2]) {
      await signUp();
      await bind();
      await runCloudFunc('wexaUnbindUserAuthInfo', {authType: 'qq'});
    }
    expect(rewards()).toBe(before + 1);
  });
});

test('money, points, invitations, certification and profile can be read and changed by their owner only', async () => {
  const userId = XIAOMAN;
  const id = idFromName('detail:林小满');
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
  const codes = () => Promise.all(calls.map(call => refusalCode(call())));
  expect(await codes()).toEqual(calls.map(() => 206));
  await signIn(backend, '许多多');
  expect(await codes()).toEqual(calls.map(() => 403));
});

test('a search finds users by their whole mobile number, but never returns the number', async () => {
  await signIn(backend, '许多多');
  const search = async (searchKey: string, more = {}) =>
    runCloudFunc('wexaSearchUsers', {searchKey, pageIndex: 0, pageSize: 10, searchType: 1, ...more});
  const found = await search('13800000001');
  expect(found).toMatchObject([{id: XIAOMAN, objectId: XIAOMAN, detail: {objectId: idFromName('detail:林小满')}}]);
  expect(JSON.stringify(found)).not.toContain('138000');
  expect(await search('1380000000')).toEqual([]);
  const {totalCnt, userList} = (await search('', {pageIndex: 1, fetchType: 'basic'})) as any;
  expect(userList).toHaveLength(10);
  expect(await search('', {pageIndex: 1, pageSize: totalCnt - 3})).toHaveLength(3);
});

test('nicknames are listed by the pinyin of their first character', () => {
  const names = ['林小满', '沈砚秋', '阿飞', '欧阳', '周舟', '啊', 'tom', '2班', '😀', ''];
  expect(names.map(firstLabel).join('')).toBe('LSAOZAT###');
});
