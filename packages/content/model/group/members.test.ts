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
import {stateAfter} from './stateAfter.fixture';

const joined = (...userIds: string[]) =>
  userIds.map(userId => GroupMember.fromCloudFuncResult({objectId: `m-${userId}`, user: {objectId: userId}}));

const schoolClass = stateAfter([
  ['ADD_GROUP_INFOS', {groupInfos: [{id: 'c1', subType: 'classSite', memberCnt: 40, adminCnt: 1}]}],
]);

test('a new member raises the count of a class from 40 to 41, even if its members were never loaded', () => {
  const state = stateAfter(
    [['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1'), isLocalAdd: true}]}]],
    schoolClass,
  );
  expect(getGroupById(state, 'c1').memberCnt).toBe(41);
  expect(getGroupSpecialUserList(state, {groupId: 'c1'}).totalCnt).toBe(41);
  expect(getGroupMembers(state, 'c1').map(({id}) => id)).toEqual(['m-u1']);
  expect(isGroupMember(state, 'c1', 'u1')).toBe(true);
});

test('new members are listed first, until they leave', () => {
  const state = stateAfter(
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
  const rest = getGroupSpecialUserList(stateAfter([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs}]], state), {
    groupId: 'c1',
  });
  expect([rest.totalCnt, rest.userIds.toArray()]).toEqual([6, ['u2', 'u8', 'u9']]);
});

test('following and unfollowing a column change its counts by one, but never below 0', () => {
  const followed = stateAfter([['ADD_GROUP_SPECIAL_MEMBERS', {groupId: 'c1', userIds: ['u1']}]], schoolClass);
  expect(getGroupById(followed, 'c1').memberCnt).toBe(41);
  expect(getGroupSpecialUserList(followed, {groupId: 'c1'}).totalCnt).toBe(41);
  const empty = stateAfter([['REMOVE_GROUP_SPECIAL_MEMBERS', {groupId: 'new', userIds: ['u1']}]]);
  expect(getGroupById(empty, 'new').memberCnt).toBe(0);
});

test('a member who becomes an admin and loses that role stays a member', () => {
  const made = stateAfter(
    [
      ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1', 'u2')}]}],
      ['ADD_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1']}],
    ],
    schoolClass,
  );
  expect(getGroupMemberById(made, 'c1', 'u1')).toMatchObject({id: 'm-u1', isAdmin: true});
  const unmade = stateAfter([['REMOVE_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1']}]], made);
  expect(getGroupAdminUserIds(unmade, 'c1')).toEqual([]);
  expect(getGroupMembers(unmade, 'c1').map(({userId, isAdmin}) => [userId, isAdmin])).toEqual([
    ['u1', false],
    ['u2', false],
  ]);
  const gone = stateAfter([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs: [{userId: 'u1'}]}]], unmade);
  expect(isGroupMember(gone, 'c1', 'u1')).toBe(false);
});

test('a member who leaves loses his roles', () => {
  const editor = stateAfter([
    ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'c1', members: joined('u1', 'u2')}]}],
    ['ADD_GROUP_ADMINS', {groupId: 'c1', userIds: ['u1', 'u2']}],
    ['ADD_USER_PERM_OF_GROUP', {groupId: 'c1', userId: 'u1', userPerm: {isGroupAdmin: true}}],
  ]);
  const left = stateAfter([['DELETE_GROUP_MEMBERS', {groupId: 'c1', removedMembs: [{userId: 'u1'}]}]], editor);
  expect(['u1', 'u2'].map(userId => isGroupAdmin(left, 'c1', userId))).toEqual([false, true]);
});

test('roles come from the lists of members or from the permissions that the backend has sent', () => {
  const state = stateAfter([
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

test('an incomplete response about a member keeps his pen name', () => {
  const state = stateAfter([
    ['UPDATE_GROUP_MEMB_INFOS', {groupId: 'c1', userId: 'u1', membInfo: {id: 'm1', penName: '听雨'}}],
    ['UPDATE_GROUP_MEMB_INFOS', {groupId: 'c1', userId: 'u1', membInfo: {contributeCnt: 2}}],
  ]);
  expect(getGroupMemberById(state, 'c1', 'u1')).toMatchObject({id: 'm1', penName: '听雨', contributeCnt: 2});
  expect(getGroupMemberById(state, 'c1', 'u9')).toBe(getGroupMemberById(state, 'c2', 'u9'));
});
