import {GroupMember} from '../records/group/GroupMember';
import {
  getGroupAdminUserIds,
  getGroupById,
  getGroupMemberById,
  getGroupMembers,
  getGroupSpecialUserList,
  isGroupAdmin,
  isGroupMember,
  isGroupOwner,
} from './selectors';
import {after} from './story';

const joined = (...userIds: string[]) =>
  userIds.map(userId => GroupMember.fromCloudFuncResult({objectId: `m-${userId}`, user: {objectId: userId}}));

const schoolClass = after([
  ['ADD_GROUP_INFOS', {groupInfos: [{id: 'c1', subType: 'classSite', memberCnt: 40, adminCnt: 1}]}],
]);

test('who joins a class of 40 is its 41st member, though its list was never fetched', () => {
  const state = after(
    [['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1'), isLocalAdd: true}]}]],
    schoolClass,
  );
  expect(getGroupById(state, 'c1').memberCnt).toBe(41);
  expect(getGroupSpecialUserList(state, {groupId: 'c1'}).totalCnt).toBe(41);
  expect(getGroupMembers(state, 'c1').map(({id}) => id)).toEqual(['m-u1']);
  expect(isGroupMember(state, 'c1', 'u1')).toBe(true);
});

test('new members stand in front of a column that was fetched, until they leave', () => {
  const state = after(
    [
      ['ADD_GROUP_SPECIAL_USERS', {groupId: 'c1', userIds: ['u8', 'u9'], totalCnt: 5, contributeCnts: {u8: 3}}],
      ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1', 'u2'), isLocalAdd: true}]}],
    ],
    schoolClass,
  );
  const {totalCnt, userIds, contributeCnts} = getGroupSpecialUserList(state, {groupId: 'c1'});
  expect([totalCnt, userIds.toArray(), contributeCnts.toObject()]).toEqual([
    7,
    ['u2', 'u1', 'u8', 'u9'],
    {u8: 3, u1: 0, u2: 0},
  ]);
  expect(getGroupById(state, 'c1')).toMatchObject({memberCnt: 7, adminCnt: 3});

  const removedMembs = [{userId: 'u1'}, {userId: 'elsewhere'}];
  const rest = getGroupSpecialUserList(after([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs}]], state), {
    groupId: 'c1',
  });
  expect([rest.totalCnt, rest.userIds.toArray()]).toEqual([6, ['u2', 'u8', 'u9']]);
});

test('following and leaving a column moves its counts by one, never below 0', () => {
  const followed = after([['ADD_GROUP_SPECIAL_MEMBERS', {groupId: 'c1', userIds: ['u1']}]], schoolClass);
  expect(getGroupById(followed, 'c1').memberCnt).toBe(41);
  expect(getGroupSpecialUserList(followed, {groupId: 'c1'}).totalCnt).toBe(41);
  const empty = after([['REMOVE_GROUP_SPECIAL_MEMBERS', {groupId: 'new', userIds: ['u1']}]]);
  expect(getGroupById(empty, 'new').memberCnt).toBe(0);
});

test('an admin is made and unmade, and stays a member', () => {
  const made = after(
    [
      ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1', 'u2')}]}],
      ['ADD_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1']}],
    ],
    schoolClass,
  );
  expect(getGroupMemberById(made, 'c1', 'u1')).toMatchObject({id: 'm-u1', isAdmin: true});
  const unmade = after([['REMOVE_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1']}]], made);
  expect(getGroupAdminUserIds(unmade, 'c1')).toEqual([]);
  expect(getGroupMembers(unmade, 'c1').map(({userId, isAdmin}) => [userId, isAdmin])).toEqual([
    ['u1', false],
    ['u2', false],
  ]);
  const gone = after([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs: [{userId: 'u1'}]}]], unmade);
  expect(isGroupMember(gone, 'c1', 'u1')).toBe(false);
});

test('an editor who left is none any more', () => {
  const editor = after([
    ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1', 'u2')}]}],
    ['ADD_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1', 'u2']}],
    ['ADD_USER_PERM_OF_GROUP', {groupId: 'c1', userId: 'u1', userPerm: {isGroupAdmin: true}}],
  ]);
  const left = after([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs: [{userId: 'u1'}]}]], editor);
  expect(['u1', 'u2'].map(userId => isGroupAdmin(left, 'c1', userId))).toEqual([false, true]);
});

test('rights come from the lists or from what the backend said of the user', () => {
  const state = after([
    ['ADD_USER_PERM_OF_GROUP', {groupId: 'c1', userId: 'u1', userPerm: {isGroupAdmin: true}}],
    ['ADD_INTO_GROUP_ID_LIST', {groupIds: ['c1'], listPropName: 'userGroups', middlePath: ['u2']}],
  ]);
  expect(isGroupAdmin(state, 'c1', 'u1')).toBe(true);
  expect(isGroupMember(state, 'c1', 'u2')).toBe(true);
  expect([isGroupAdmin(state, 'c1'), isGroupOwner(state, 'c1'), isGroupMember(state, 'c1')]).toEqual([
    false,
    false,
    false,
  ]);
});

test('a shorter answer about a member keeps the pen name', () => {
  const state = after([
    ['UPDATE_GROUP_MEMB_INFOS', {groupId: 'c1', userId: 'u1', membInfo: {id: 'm1', penName: '听雨'}}],
    ['UPDATE_GROUP_MEMB_INFOS', {groupId: 'c1', userId: 'u1', membInfo: {contributeCnt: 2}}],
  ]);
  expect(getGroupMemberById(state, 'c1', 'u1')).toMatchObject({id: 'm1', penName: '听雨', contributeCnt: 2});
  expect(getGroupMemberById(state, 'c1', 'u9')).toBe(getGroupMemberById(state, 'c2', 'u9'));
});
