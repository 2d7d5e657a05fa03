import {action, type Dispatch, type PlainAction} from '@/packages/common/actions';
import type {Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
import {REFUSALS} from '@/packages/common/contract/refusals';
import type {RootState} from '@/packages/common/state';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import type {GroupUpdate, MemberUpdate} from '../model/actionTypes/group';
import {getGroupById} from '../model/group/selectors/groups';
import {isGroupAdmin, isGroupMember} from '../model/group/selectors/members';
import type {Group} from '../model/records/group/Group';

/** What is to be changed must be known: else nothing would happen, and look like success. */
export function needStoredGroup(state: RootState, groupId: string): Group {
  const group = getGroupById(state, groupId);
  if (!group.id) throw 'Invalid group info';
  return group;
}

interface Added {
  newMembers?: MemberUpdate[];
  groupInfo?: GroupUpdate;
}

/** Members that joined just now; the group that came back has the right counts. */
export const memberAddedActions = (groupId: string, {newMembers = [], groupInfo}: Added) => [
  action('ADD_GROUP_MEMBERS', {
    groupInfos: [{groupId, members: newMembers, isLocalAdd: true, memberCnt: groupInfo?.memberCnt}],
  }),
  ...(groupInfo ? [action('UPDATE_GROUP_INFO', {groupInfo})] : []),
];

/** Takes a group out of everything that is listed as a user's own. */
export function leaveUserLists(groupId: string, userId: string) {
  const leave = (listPropName: 'userGroups' | 'toppedGroups' | 'userGroupRelation', ...middlePath: string[]) =>
    action('DELETE_FROM_GROUP_ID_LIST', {groupIds: [groupId], listPropName, middlePath});
  return [
    leave('userGroups', userId),
    leave('toppedGroups', userId),
    leave('userGroupRelation', 'user', userId, 'classSite'),
    leave('userGroupRelation', 'user', userId, 'interest'),
  ];
}

/** Whether the backend knows no such group any more. */
export const isGroupGone = (error?: {code?: unknown}) => error?.code === REFUSALS.groupGone;

/** For reads of a group: one that is gone leaves the device, and no answer from before brings it back. */
export function dropGoneGroup(error: any, {dispatch, getState, params}: Work<{groupId: string}>): false {
  const {groupId} = params;
  const userId = activeUserId(getState());
  if (isGroupGone(error)) {
    dispatch(
      changed(...(userId ? leaveUserLists(groupId, userId) : []), action('DELETE_GROUP_INFOS', {groupIds: [groupId]})),
    );
  }
  return false;
}

type Part = Record<'isGroupOwner' | 'isGroupAdmin' | 'isGroupEditor' | 'isGroupMember', boolean>;

/** What others wrote for those alone who run the class. */
const privateHomework = ({feed}: RootState, groupId: string, userId: string): string[] =>
  feed.feedById
    .filter(
      ({privacy, homeworkOwners, creatorId}) => privacy && creatorId !== userId && homeworkOwners.includes(groupId),
    )
    .keySeq()
    .toArray();

/** What the viewer was in a group until somebody took it from him; answers from before still count him in. */
export function lostPart(state: RootState, groupId: string, userId: string, now: Part): PlainAction[] {
  const hasLeft = !Object.values(now).includes(true) && isGroupMember(state, groupId, userId);
  const hasLostRole = !now.isGroupOwner && !now.isGroupAdmin && isGroupAdmin(state, groupId, userId);
  if (!hasLeft && !hasLostRole) return [];
  return [
    ...(hasLostRole
      ? [
          action('REMOVE_GROUP_ADMINS', {groupId, userIds: [userId]}),
          action('FORGET_GROUP_REQUESTS', {groupId}),
          action('DELETE_FEEDS', {feedIds: privateHomework(state, groupId, userId)}),
        ]
      : []),
    ...(hasLeft
      ? [action('DELETE_GROUP_MEMBERS', {groupId, removedMembs: [{userId}]}), ...leaveUserLists(groupId, userId)]
      : []),
    Cache.clearCache(),
  ];
}

/** Nobody waits for it, and what was done stands without it. */
export const refreshUser = (dispatch: Dispatch, userId: string) => {
  dispatch(fetchUserInfo({userId})).catch(() => {});
};
