import {Map} from 'immutable';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import type {GroupMember} from '../../records/group/GroupMember';
import {type PublishCounts, SpecialMembers} from '../../records/group/GroupState';
import {getGroupById, getUserGroupIds} from './groups';
import {getGroupMemberById} from './memberById';
import {groupSlice, NO_IDS} from './slice';

const NO_SPECIAL_MEMBERS = new SpecialMembers();
const NO_COUNTS = Map() as PublishCounts;
const NO_PERMISSIONS: {[permission: string]: boolean} = {};

type IdField = 'groupMembIdsByGroupId' | 'groupAdminIdsByGroupId' | 'groupEditorIdsByGroupId';

const userIdsIn =
  (field: IdField) =>
  (state: RootState, groupId: string): readonly string[] =>
    plain(groupSlice(state)[field].get(groupId) ?? NO_IDS);

const membersIn = (idsOf: (state: RootState, groupId: string) => readonly string[]) =>
  memoized((state, groupId: string): GroupMember[] =>
    idsOf(state, groupId).map(userId => getGroupMemberById(state, groupId, userId)),
  );

export const getGroupMembUserIds = userIdsIn('groupMembIdsByGroupId');
export const getGroupAdminUserIds = userIdsIn('groupAdminIdsByGroupId');
export const getGroupEditorUserIds = userIdsIn('groupEditorIdsByGroupId');

export const getGroupMembers = membersIn(getGroupMembUserIds);
export const getGroupAdmins = membersIn(getGroupAdminUserIds);
export const getGroupEditors = membersIn(getGroupEditorUserIds);

export const getGroupUserPerm = (state: RootState, groupId: string, userId?: string) =>
  (userId && groupSlice(state).groupUserPermsByGroupId.get(groupId)?.get(userId)) || NO_PERMISSIONS;

export const isGroupMember = (state: RootState, groupId: string, userId?: string): boolean =>
  Boolean(userId) &&
  (getUserGroupIds(state, userId).includes(groupId) || getGroupMembUserIds(state, groupId).includes(userId!));

export const isGroupAdmin = (state: RootState, groupId: string, userId?: string): boolean =>
  Boolean(userId) &&
  (getGroupAdminUserIds(state, groupId).includes(userId!) ||
    Boolean(getGroupUserPerm(state, groupId, userId).isGroupAdmin));

export const isGroupEditor = (state: RootState, groupId: string, userId?: string): boolean =>
  Boolean(userId) && Boolean(getGroupUserPerm(state, groupId, userId).isGroupEditor);

export const isGroupOwner = (state: RootState, groupId: string, userId?: string): boolean =>
  Boolean(userId) && getGroupById(state, groupId).creatorId === userId;

export const getGroupSpecialUserList = (state: RootState, {groupId}: {groupId: string}): SpecialMembers =>
  groupSlice(state).groupSpecialMembersById.get(groupId) ?? NO_SPECIAL_MEMBERS;

interface UserInGroup {
  groupId: string;
  userId: string;
}

export const getGroupSpecialUserContributeCnt = (state: RootState, {groupId, userId}: UserInGroup): number =>
  getGroupSpecialUserList(state, {groupId}).contributeCnts.get(userId) ?? 0;

export const getGroupSpecialUserRankValue = (state: RootState, {groupId, userId}: UserInGroup): number =>
  getGroupSpecialUserList(state, {groupId}).rankValues.get(userId) ?? 0;

export const getGroupPublishCountUserList = (
  state: RootState,
  {groupId, period}: {groupId: string; period: string},
): PublishCounts => groupSlice(state).publishCountByGroupId.get(groupId)?.get(period) ?? NO_COUNTS;

export const getGroupRecommendTeacherCount = (state: RootState, groupId: string): number | undefined =>
  state.group ? groupSlice(state).recommendTeachers.get(groupId)?.totalCnt : 0;

export interface RecommendedTeacher {
  userId: string;
  intro?: string;
  userInfo: UserInfoFields;
}

export const getGroupRecommendTeachers = memoized((state, groupId: string): RecommendedTeacher[] =>
  (groupSlice(state).recommendTeachers.get(groupId)?.teacherInfos ?? []).map(({userId, intro}) => ({
    userId,
    intro,
    userInfo: plain(userInfoById(state, userId)),
  })),
);
