/** @jest-environment node */
import {List} from 'immutable';
import type {Backend} from '@/backend/backend';
import {removeMember, updateMembership} from '@/backend/groups/members';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {removeGroup} from '@/backend/writing/removal';
import {action, type Thunk} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {getUserAchvDatas} from '@/packages/user/selectors/belongings';
import {
  getGroupById,
  getGroupMemberById,
  getGroupMembers,
  getGroupSpecialUserList,
  getUserGroupIds,
  getUserProcesses,
  isGroupAdmin,
  isGroupMember,
} from '../model/group/selectors';
import {Feed} from '../model/records/feed/Feed';
import {fetchUserProcessList} from './applies';
import * as actions from './groupActions';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const CLASS = groupOf('初中2班', '纸鹤中学');
const COLUMN = groupOf('海边来信');

let backend: Backend;
let store: TestStore;

const signIn = async (nickname: string) => {
  ({backend, store} = await startContent(nickname));
};

const groupSlice = () => store.getState().group;

interface Ended {
  ok: boolean;
  value?: any;
}

const run = (operation: (params: any) => Thunk<any>, params: object): Promise<Ended> =>
  outcome(bindActionCreator(operation, store.dispatch), params);

/** Expects that an operation fails on a refusal and on a network error, without changing the store or the backend. */
async function expectNothingDone(func: string, operation: (params: any) => Thunk<any>, params: object) {
  const before = groupSlice();
  const stored = JSON.stringify(backend.db.find('GroupMember'));
  backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  expect(await run(operation, params)).toMatchObject({ok: false, error: {code: 403}});
  const network = jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('Network request failed'));
  expect(await run(operation, params)).toMatchObject({ok: false});
  expect(network).toHaveBeenCalled();
  network.mockRestore();
  expect(groupSlice()).toBe(before);
  expect(JSON.stringify(backend.db.find('GroupMember'))).toBe(stored);
}

describe('creating, editing and deleting a group', () => {
  const me = idFromName('林小满');
  const coverImage = {type: 'file', fileUri: 'https://pictures.test/cover.png', fileName: 'cover.png'};
  const column = {subType: 'interest', type: 'public', name: '窗台植物', desc: '浇水记录', tags: ['随笔'], coverImage};
  const classSite = {subType: 'classSite', name: '初中9班', schoolCode: 'S001', campus: '纸鹤中学', grade: '初中'};

  beforeEach(() => signIn('林小满'));

  test.each([
    ['a column', column, 'unallow'],
    ['a class', classSite, 'unrecognized'],
  ])('works for %s', async (_, groupInfo, status) => {
    await expectNothingDone('wexaCreateGroup_2', actions.createGroup, {groupInfo});
    const {value: group} = await run(actions.createGroup, {groupInfo});
    expect(group).toMatchObject({name: groupInfo.name, status, creatorId: me, memberCnt: 1});
    expect(getUserGroupIds(store.getState(), me).toArray()).toEqual([group.id]);
    expect(await run(actions.createGroup, {groupInfo})).toMatchObject({ok: false, error: {code: 202}});

    const change = {groupId: group.id, groupInfo: {desc: '改过了'}};
    await expectNothingDone('wexaUpdateGroupInfos', actions.updateGroup, change);
    expect(await run(actions.updateGroup, change)).toMatchObject({ok: true});
    const stored = () => getGroupById(store.getState(), group.id);
    expect(stored()).toMatchObject({name: groupInfo.name, desc: '改过了'});

    await expectNothingDone('wexaDeleteGroup_2', actions.deleteGroup, {groupId: group.id});
    expect(await run(actions.deleteGroup, {groupId: group.id})).toMatchObject({ok: true});
    expect([stored().id, getUserGroupIds(store.getState(), me).size]).toEqual([undefined, 0]);
    expect(backend.db.get('Group', group.id)).toBeUndefined();
  });

  test('uploads the picture first, and stops if that fails', async () => {
    const {value} = await run(actions.createGroup, {groupInfo: column});
    expect(value.coverImage).toMatch(/^http/);
    backend.control.answer({func: 'POST /files', error: {code: 403, message: '不行'}});
    backend.control.answer({func: 'POST /fileTokens', error: {code: 403, message: '不行'}});
    const another = {...column, name: '另一个'};
    expect(await run(actions.createGroup, {groupInfo: another})).toMatchObject({ok: false, error: {code: 403}});
    expect(callsOf(backend, 'wexaCreateGroup_2')).toHaveLength(1);
  });

  test.each([true, false])('adds a new column to already loaded lists; response received: %s', async isAnswered => {
    const list = () => store.dispatch(actions.fetchUserGroupsByType({groupType: 'interest'}));
    const before = await list();
    if (!isAnswered) failNextCall(backend, 'wexaCreateGroup_2', 'not answered');
    expect(await run(actions.createGroup, {groupInfo: column})).toMatchObject({ok: true});
    expect((await list())!.length).toBe(before!.length + 1);
  });
});

describe('a class', () => {
  const me = idFromName('顾北辰');
  beforeEach(() => signIn('顾北辰'));

  test('can be joined by its code and left, and stores pen names', async () => {
    const join = {inviteCode: 'CR2A', resetClassNo: true};
    await expectNothingDone('wexaJoinGroupViaInviteCode', actions.viaInviteCode, join);
    const before = backend.db.count('GroupMember', {group: CLASS});
    expect(await run(actions.viaInviteCode, join)).toMatchObject({
      ok: true,
      value: {type: 'group', inviteCodeStatus: 10022, group: {id: CLASS, memberCnt: before + 1}},
    });
    await settle();
    expect(getGroupMembers(store.getState(), CLASS).map(({userId}) => userId)).toEqual([me]);
    expect(getUserAchvDatas(store.getState(), me)).toMatchObject({hasSchool: true});
    expect(getGroupById(store.getState(), CLASS).memberCnt).toBe(before + 1);
    expect(backend.db.get('UserDetail', idFromName('detail:顾北辰'))).toMatchObject({
      classNo: '2',
      group: expect.arrayContaining([CLASS]),
    });

    const name = {groupId: CLASS, userId: me, membInfo: {penName: '北斗'}};
    const id = getGroupMemberById(store.getState(), CLASS, me).id!;
    await expectNothingDone(`PUT /classes/GroupMember/${id}`, actions.updateGroupMemberInfos, name);
    await run(actions.updateGroupMemberInfos, name);
    expect(getGroupMemberById(store.getState(), CLASS, me)).toMatchObject({id, userId: me, penName: '北斗'});
    expect(backend.db.get('GroupMember', id)).toMatchObject({user: me, penName: '北斗'});

    const leave = {groupId: CLASS, removedList: [me], deleteType: 'DELETEBYSELF'};
    await expectNothingDone('wexaRemoveGroupMembers_2', actions.deleteGroupMembers, leave);
    expect(await run(actions.deleteGroupMembers, leave)).toEqual({ok: true, value: 1});
    expect(getGroupMembers(store.getState(), CLASS)).toEqual([]);
    expect(getGroupById(store.getState(), CLASS).memberCnt).toBe(before);
  });

  test('isn’t changed by an unknown code, nor by its own code if the user is a member', async () => {
    const before = groupSlice();
    expect(await run(actions.viaInviteCode, {inviteCode: 'NONE'})).toEqual({
      ok: true,
      value: {type: 'group', inviteCodeStatus: 10018, group: undefined},
    });
    expect(groupSlice()).toBe(before);
    await run(actions.viaInviteCode, {inviteCode: 'CR2A'});
    expect((await run(actions.viaInviteCode, {inviteCode: 'CR2A'})).value.inviteCodeStatus).toBe(10013);
    expect(getGroupMembers(store.getState(), CLASS)).toHaveLength(1);
  });

  test('isn’t joined by a longer code, which belongs to a user', async () => {
    const {inviteCode} = backend.db.getOrThrow('UserDetail', idFromName('detail:林小满'));
    expect((await run(actions.viaInviteCode, {inviteCode, codeUseScene: 'register'})).value).toMatchObject({
      type: 'user',
      inviteCodeStatus: expect.any(Number),
    });
    expect(await actions.verifyInviteCode({inviteCode: inviteCode!})).toEqual({isValid: true});
    expect(await actions.verifyInviteCode({inviteCode: inviteCode!, groupType: 'classSite'})).toEqual({isValid: false});
  });
});

describe('the managers of a column', () => {
  const userId = idFromName('何以舟');
  const person = {id: userId, nickname: '何以舟', detail: idFromName('detail:何以舟')};
  const change = (params: object) => [actions.operationGroupRelationUsers, {groupId: COLUMN, ...params}] as const;
  const part = () => backend.db.first('GroupMember', {group: COLUMN, user: userId});

  beforeEach(async () => {
    await signIn('陆听潮');
    await store.dispatch(actions.fetchGroupDetail({groupId: COLUMN}));
    await store.dispatch(fetchUserInfo({userId}));
  });

  test('can add and remove members, editors and admins', async () => {
    const isAdmin = () => isGroupAdmin(store.getState(), COLUMN, userId);
    const steps: [func: string, params: object, part: object | undefined, isAdmin: boolean][] = [
      ['wexaAddGroupMembers_2', {operationType: 'addGroupMember', newMembers: [person]}, {isAdmin: false}, false],
      ['wexaAddGroupEditor', {operationType: 'addGroupEditorPermission', newEditor: person}, {isEditor: true}, false],
      ['wexaDeleteGroupEditor', {operationType: 'removeEditorPermission', userIds: [userId]}, {isEditor: false}, false],
      ['wexaAddGroupAdmin', {operationType: 'addGroupAdminPermission', newAdmin: person}, {isAdmin: true}, true],
      [
        'wexaDeleteGroupAdmins',
        {operationType: 'removeAdminPermisson', userIds: [userId]},
        {isAdmin: false, isEditor: false},
        false,
      ],
      ['wexaRemoveGroupMembers_2', {operationType: 'removeMember', userIds: [userId]}, undefined, false],
    ];
    for (const [func, params, expected, admin] of steps) {
      await expectNothingDone(func, ...change(params));
      expect({func, ...(await run(...change(params)))}).toMatchObject({func, ok: true});
      if (expected) expect(part()).toMatchObject(expected);
      else expect(part()).toBeUndefined();
      expect(isAdmin()).toBe(admin);
    }
  });

  test('can make a follower a member without counting him twice', async () => {
    await run(actions.fetchGroupSpecialMembers, {
      groupId: COLUMN,
      groupType: 'interest',
      page: 0,
      pagingMode: 'pageLoad',
    });
    const total = () => getGroupSpecialUserList(store.getState(), {groupId: COLUMN}).totalCnt;
    const before = total();
    await run(actions.addGroupMembers, {groupId: COLUMN, newMembers: [person], addAsAdmin: true});
    expect(part()).toBeDefined();
    expect([total(), getGroupById(store.getState(), COLUMN).memberCnt]).toEqual([before, before]);
  });

  test('can remove a follower, but an admin stays a member, and the result has `isAdmin: true`', async () => {
    const end = change({operationType: 'removeMemberFollow', userIds: [userId]});
    await expectNothingDone('wexaUnfollowGroup', ...end);
    expect(await run(...end)).toEqual({ok: true, value: {isAdmin: false}});
    expect(backend.db.count('GroupFollow', {group: COLUMN, user: userId})).toBe(0);
    await run(...change({operationType: 'addGroupAdminPermission', newAdmin: person}));
    expect(await run(...end)).toEqual({ok: true, value: {isAdmin: true}});
    expect(part()).toBeDefined();
  });

  test('can remove several members at once, and the counts change', async () => {
    const ids = ['何以舟', '纪晴川'].map(idFromName);
    await store.dispatch(fetchUserInfo({userId: ids[1]}));
    await run(actions.addGroupAdmins, {groupId: COLUMN, userIds: ids});
    const counts = () => {
      const {memberCnt, maleCnt, femaleCnt, adminCnt} = getGroupById(store.getState(), COLUMN);
      return [memberCnt, maleCnt, femaleCnt, adminCnt];
    };
    await store.dispatch(actions.fetchGroupDetail({groupId: COLUMN}));
    const before = counts();
    await run(actions.deleteGroupMembers, {groupId: COLUMN, removedList: ids});
    expect(counts()).toEqual([before[0] - 2, before[1] - 1, before[2] - 1, before[3] - 2]);
  });

  test.each([
    [actions.addGroupMembers, {newMembers: [person]}],
    [actions.deleteGroupMembers, {removedList: [userId]}],
    [actions.addGroupAdmin, {newAdmin: person}],
    [actions.addGroupAdmins, {userIds: [userId]}],
    [actions.deleteGroupAdmins, {userIds: [userId]}],
    [actions.updateGroupMemberInfos, {userId, membInfo: {penName: '舟'}}],
  ])('can’t change a group that isn’t stored: it fails without a request', async (operation: any, params) => {
    const before = backend.control.calls().length;
    expect(await run(operation, {groupId: groupOf('给古人写信'), ...params})).toMatchObject({ok: false});
    expect(backend.control.calls()).toHaveLength(before);
  });
});

describe('when others change a user’s class, the store drops', () => {
  const me = idFromName('顾北辰');
  const held = () => ({
    inviteCode: getGroupById(store.getState(), CLASS).inviteCode,
    isMember: isGroupMember(store.getState(), CLASS, me),
    isAdmin: isGroupAdmin(store.getState(), CLASS, me),
  });
  /** Fetches the class. Each value of `from` has its own entry in the request cache. */
  const ask = (from: string, params = {}) => run(actions.fetchGroupDetail, {groupId: CLASS, from, ...params});
  const group = () => backend.db.getOrThrow('Group', CLASS);

  beforeEach(async () => {
    await signIn('顾北辰');
    updateMembership(backend.db, group(), [me], {isAdmin: true});
    await ask('list');
    await run(actions.fetchGroupMembers, {groupId: CLASS, adminOnly: true});
    expect(held()).toEqual({inviteCode: 'CR2A', isMember: true, isAdmin: true});
  });

  /**
   * Makes a change while an older request is running. The response to that request arrives after the change is stored.
   */
  async function afterLate(change: () => void) {
    const func = 'wexaGetGroupInfo_2';
    const answer = await runCloudFunc(func, {groupId: CLASS});
    const letCome = delayResponse(backend, {func, answer});
    const late = ask('notice', {noCache: true});
    change();
    await ask('list', {noCache: true});
    await Promise.all([late, letCome()]);
    await ask('list');
  }

  test('his admin role and the private homework that only managers may read, and later his membership', async () => {
    const diary = {id: 'diary', privacy: true, homeworkOwners: List([CLASS]), creatorId: idFromName('林小满')};
    const own = {...diary, id: 'own', creatorId: me};
    store.dispatch(action('ADD_FEEDLIST_DATAS', {feeds: [new Feed(diary), new Feed(own)]}));
    await afterLate(() => updateMembership(backend.db, group(), [me], {isAdmin: false}));
    expect([...store.getState().feed.feedById.keys()]).toEqual(['own']);
    expect(held()).toEqual({inviteCode: 'CR2A', isMember: true, isAdmin: false});
    await afterLate(() => removeMember(backend.db, group(), me));
    expect(held()).toEqual({inviteCode: undefined, isMember: false, isAdmin: false});
  });

  test('the requests to join, once the backend refuses them', async () => {
    const {abstUser: userId} = group();
    const list = {userId, groupId: CLASS, processType: 'applyJoinGroup'};
    const requests = () => getUserProcesses(store.getState(), userId, 'all', list.processType).length;
    await run(fetchUserProcessList, list);
    expect(requests()).toBeGreaterThan(0);
    updateMembership(backend.db, group(), [me], {isAdmin: false});
    expect(await run(fetchUserProcessList, list)).toMatchObject({ok: false, error: {code: 403}});
    expect(requests()).toBe(0);
  });

  test('the whole class, if it was deleted', async () => {
    await afterLate(() => removeGroup(backend.db, group()));
    expect(getGroupById(store.getState(), CLASS).id).toBeUndefined();
    expect(await ask('list')).toMatchObject({ok: false, error: {code: 2}});
  });
});

test('a group that another user has deleted is removed from the user’s lists when it is fetched', async () => {
  await signIn('林小满');
  const listed = () =>
    groupSlice().userGroupRelation.getIn(['user', idFromName('林小满'), 'classSite']) as unknown as Iterable<string>;
  await store.dispatch(actions.fetchUserGroupsByType({groupType: 'classSite'}));
  expect([...listed()]).toContain(CLASS);
  const error = {code: 500, message: 'no'};
  backend.control.answer({func: 'wexaGetGroupInfo_2', error, times: 1});
  expect(await run(actions.fetchGroupDetail, {groupId: CLASS})).toMatchObject({ok: false});
  // a response without a group must fail too, or its page would wait forever
  backend.control.answer({func: 'wexaGetGroupInfo_2', answer: CLASS, times: 1});
  expect(await run(actions.fetchGroupDetail, {groupId: CLASS})).toMatchObject({ok: false});
  expect([...listed()]).toContain(CLASS);
  backend.db.remove('Group', CLASS);
  expect(await run(actions.fetchGroupDetail, {groupId: CLASS})).toMatchObject({ok: false, error: {code: 2}});
  expect([...listed()]).not.toContain(CLASS);
});
