/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {GroupSettings} from '@/packages/common/contract/groupPeople';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createTestBackend, noticesOf, refusalCode, signIn} from '../testBackend.fixture';
import {removeMember} from './members';
import {groupsOfFeed} from './placements';

const CLASS = groupId('初中2班', '纸鹤中学');
const COLUMN = groupId('海边来信');
const TEACHER = '沈砚秋';
const EDITOR = '陆听潮';
const PUPIL = '林小满';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

describe('a class', () => {
  const membership = (nickname: string) => backend.db.first('GroupMember', {group: CLASS, user: idFromName(nickname)});

  test('doesn’t make a former member an administrator or editor', async () => {
    const id = idFromName(PUPIL);
    const person = {id, detail: '', nickname: PUPIL};
    removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), id);
    await signIn(backend, TEACHER);
    const params = {groupId: CLASS, adminRole: ''};
    const ways = [
      () => runCloudFunc('wexaAddGroupAdmins', {...params, userIds: [idFromName('许多多'), id], memberIds: []}),
      () => runCloudFunc('wexaAddGroupAdmin', {...params, newAdmin: person}),
      () => runCloudFunc('wexaAddGroupEditor', {groupId: CLASS, newEditor: person}),
    ];
    for (const way of ways) expect(await refusalCode(way())).toBe(101);
    expect([membership(PUPIL), membership('许多多')]).toMatchObject([undefined, {isAdmin: false}]);
  });

  test('approves the pending request of a user who joins with its code', async () => {
    const nickname = '顾北辰';
    removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), idFromName(nickname));
    await signIn(backend, nickname);
    await runCloudFunc('wexaSubmitApply', {applyType: 'joinGroup', groupId: CLASS});
    expect(await runCloudFunc('wexaFetchApplyStatus', {groupId: CLASS})).toBe('approving');
    const {inviteCode = ''} = backend.db.getOrThrow('Group', CLASS);
    await runCloudFunc('wexaJoinGroupViaInviteCode', {inviteCode} as any);
    expect(membership(nickname)).toBeDefined();
    expect(await runCloudFunc('wexaFetchApplyStatus', {groupId: CLASS})).toBe('approved');
  });

  test.each<[string, () => Promise<unknown>]>([
    [
      'with its code',
      () => {
        const {inviteCode = ''} = backend.db.getOrThrow('Group', CLASS);
        return runCloudFunc('wexaJoinGroupViaInviteCode', {inviteCode} as any);
      },
    ],
    [
      'after a request',
      async () => {
        await runCloudFunc('wexaSubmitApply', {applyType: 'joinGroup', groupId: CLASS});
        const {objectId: statusId} = backend.db.first('Status', {
          source: idFromName('许多多'),
          type: 'applyJoinGroup',
        })!;
        await signIn(backend, TEACHER);
        await runCloudFunc('wexaApproveApply', {statusId, operType: 'APPROVE'});
      },
    ],
  ])('gives students who join %s its school, unless they have chosen one', async (_way, enter) => {
    const pupil = backend.db.getOrThrow('_User', idFromName('许多多'));
    const none = {school: undefined, schoolCode: undefined, campus: undefined};
    const {schoolCode} = backend.db.getOrThrow('Group', CLASS);
    const school = {school: '纸鹤中学', schoolCode, campus: groupId('纸鹤中学')};
    const schoolAfter = async (before: object, type: 'normal' | 'parent' = 'normal') => {
      removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), pupil.objectId);
      backend.db.update('_User', pupil.objectId, {type});
      backend.db.update('UserDetail', pupil.detail, before);
      await signIn(backend, '许多多');
      await enter();
      return backend.db.getOrThrow('UserDetail', pupil.detail);
    };
    backend.db.create('Invite', {inviter: idFromName(PUPIL), invited: pupil.objectId, code: '', status: 'registed'});
    expect(await schoolAfter(none, 'parent')).not.toHaveProperty('school', '纸鹤中学');
    expect(await schoolAfter({...none, school: '别的中学'})).toMatchObject({school: '别的中学'});
    expect(await schoolAfter(none)).toMatchObject(school);
    expect(backend.db.first('Invite', {invited: pupil.objectId})?.status).toBe('info_completed');
  });

  test('suggests users to invite, but neither its creator nor the caller', async () => {
    await signIn(backend, TEACHER);
    const {schoolCode} = backend.db.getOrThrow('Group', CLASS);
    const groupInfo = {subType: 'classSite', name: '新班', campus: '纸鹤中学', schoolCode} as const;
    const {objectId} = await runCloudFunc('wexaCreateGroup_2', {groupInfo} as any);
    for (const nickname of [TEACHER, '裴远山']) {
      await signIn(backend, nickname);
      const pages = [0, 1, 2, 3, 4].map(page =>
        runCloudFunc('wexaFetchRecommendUserForClassSite', {groupId: objectId, page}),
      );
      const names = (await Promise.all(pages)).flat().map(user => user.nickname);
      expect([names.includes(PUPIL), names.includes(TEACHER), names.includes(nickname)]).toEqual([true, false, false]);
    }
  });

  test('is offered as a target for articles to its members only', async () => {
    const found = async (nickname: string) => {
      await signIn(backend, nickname);
      const params = {userId: '', searchKey: '初中2班', limit: 10};
      const {data} = (await runCloudFunc('wexaSearchTags', {...params, type: 'classSite'})) as any;
      const all = (await runCloudFunc('wexaSearchTags', params)) as any;
      return [data, all.classSite.data].map(tags => tags.some(({objectId}: any) => objectId === CLASS));
    };
    expect([await found(PUPIL), await found(EDITOR)]).toEqual([
      [true, true],
      [false, false],
    ]);
  });
});

describe('the manager of a group', () => {
  const SCHOOL = {schoolCode: 'S001', campus: '纸鹤中学'};
  const create = (groupInfo: Partial<GroupSettings>, subType: 'classSite' | 'interest' = 'classSite') =>
    runCloudFunc('wexaCreateGroup_2', {groupInfo: {...SCHOOL, name: '初中9班', ...groupInfo, subType}});
  const change = (groupId: string, groupInfo: GroupSettings) =>
    refusalCode(runCloudFunc('wexaUpdateGroupInfos', {groupId, groupInfo}));

  test('can open a column to contributions, but only the platform can certify a class', async () => {
    await signIn(backend, PUPIL);
    const {objectId: own} = await create({});
    expect(await change(own, {status: 'recognized'})).toBe(403);
    await signIn(backend, '站长老周');
    expect(await change(own, {status: 'recognized'})).toBe('no refusal');
    await signIn(backend, EDITOR);
    for (const status of ['unrecognized', 'recognized']) expect(await change(COLUMN, {status})).toBe('no refusal');
  });

  test.each<[string, Partial<GroupSettings>, number]>([
    ['a name with an invisible character', {name: '初中2班\u200b'}, 202],
    ['a name with another form of a digit', {name: '初中２班'}, 202],
    ['the name of an existing class, with another school code', {name: '初中2班', schoolCode: 'X1'}, 403],
    ['an invisible name', {name: '\u3164'}, 403],
  ])('can’t give a class a misleading name: %s', async (_, groupInfo, code) => {
    await signIn(backend, PUPIL);
    expect(await refusalCode(create(groupInfo))).toBe(code);
    const {objectId: own} = await create({});
    expect(await change(own, groupInfo)).toBe(code);
  });

  test('can still save the settings of an older class that has the same name as another', async () => {
    const {name, schoolCode, campus} = backend.db.getOrThrow('Group', CLASS);
    await signIn(backend, PUPIL);
    const {objectId: own} = await create({});
    backend.db.update('Group', own, {name});
    const settings = {name, schoolCode, campus, coverImage: 'https://pictures.test/new.png'};
    expect(await change(own, settings)).toBe('no refusal');
    expect(await change(own, {name: `${name} `})).toBe(202);
  });
});

test('a closed column is offered as a target for articles to its editors only', async () => {
  const found = async (nickname: string) => {
    await signIn(backend, nickname);
    const params = {userId: '', searchKey: '写作急诊室', limit: 10};
    const {data} = (await runCloudFunc('wexaSearchTags', {...params, type: 'interest'})) as any;
    return data.length;
  };
  expect([await found('裴远山'), await found('沈砚秋')]).toEqual([1, 0]);
});

describe('an article that a column has refused', () => {
  const id = feedId('外婆的秤');
  const TAG = `interest_${COLUMN}_1_海边来信`;
  const HOMEWORK = `classSite:homework_${CLASS}_1_初中2班`;
  const tagsOf = () => backend.db.getOrThrow('Feed', id).ctrbTags;
  const request = () => backend.db.first('Status', {content: id, group: COLUMN, type: 'applyContribute'})!;
  const state = () => backend.db.getOrThrow('StatusMetadata', request().metadata!).applyStatus;
  const change = (ctrbTags: string[], more = {}) => runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags, ...more});
  const noticeCount = () => noticesOf(backend, idFromName(EDITOR)).length;
  let before: string[];

  beforeEach(async () => {
    before = [...tagsOf(), HOMEWORK];
    await signIn(backend, PUPIL);
    await change([...before, TAG]);
    await signIn(backend, EDITOR);
    await runCloudFunc('wexaApproveApply', {statusId: request().objectId, operType: 'REJECT'});
  });

  test('can be offered again by its author, but isn’t offered by other changes', async () => {
    expect(tagsOf()).toEqual(before);
    await signIn(backend, PUPIL);
    await change(before);
    expect(state()).toBe('rejected');
    const countBefore = noticeCount();
    await change([...before, TAG]);
    expect([state(), noticeCount()]).toEqual(['approving', countBefore + 1]);
  });

  test('can be added to other groups by the column’s editors, who can change nothing else', async () => {
    const {tags, isGlobal} = backend.db.getOrThrow('Feed', id);
    const activity = `activity_${groupId('路上的十分钟')}_1_路上的十分钟`;
    const stranger = `classSite:homework_${groupId('高中1班', '纸鹤中学')}_1_高中1班`;
    await change([activity, stranger, `classSite_${CLASS}_1_初中2班`], {tags: ['别的'], isGlobal: !isGlobal});
    expect(backend.db.getOrThrow('Feed', id)).toMatchObject({tags, isGlobal, ctrbTags: [...before, activity]});
    expect(groupsOfFeed(backend.db, id).map(({name}) => name)).toContain('路上的十分钟');
    await signIn(backend, '许多多');
    expect(await refusalCode(change([...tagsOf(), TAG]))).toBe(403);
  });

  test('stays undecided when it is offered again and an editor adds it to another group', async () => {
    await signIn(backend, PUPIL);
    await change([...before, TAG]);
    await signIn(backend, EDITOR);
    await change([`activity_${groupId('路上的十分钟')}_1_路上的十分钟`]);
    expect(state()).toBe('approving');
  });
});

test('a forwarded recommendation is on the timeline of the editor who recommends, with the column', async () => {
  const {db} = backend;
  const me = idFromName(EDITOR);
  await signIn(backend, EDITOR);
  const recommended = new Set(
    db.find('Status', {group: COLUMN, inboxType: 'groupRecommendation'}).map(one => one.content),
  );
  const {content: id} = db
    .find('Status', {group: COLUMN, type: 'postGroupFeed'})
    .find(one => !recommended.has(one.content))!;
  const params = {feedId: id, groupId: COLUMN, repostFlag: true};
  await runCloudFunc('wexaContributeIntoRecommendation', {...params, recommendMsg: '读两遍'});
  await runCloudFunc('wexaUpdateOrDeleteRecommendMsg', {...params, metadataId: '', recommendMsg: '读三遍'});
  const entries = db.find('Status', {content: id, group: COLUMN, type: 'recommendAndRepostFeed'});
  expect(entries).toMatchObject(['读两遍', '读三遍'].map(message => ({message, source: me, owner: me, group: COLUMN})));
});
