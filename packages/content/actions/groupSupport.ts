import {action, type Dispatch, type PlainAction} from '@/packages/common/actions';
import type {ActionContext} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {RootState} from '@/packages/common/state';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import type {GroupUpdate, MemberUpdate} from '../model/actionTypes/group';
import {getGroupById} from '../model/group/selectors/groups';
import {isGroupAdmin, isGroupMember} from '../model/group/selectors/members';
import type {Group} from '../model/records/group/Group';

/** Throws if the group isn't stored: a change would do nothing and look like a success. */
export function requireStoredGroup(state: RootState, groupId: string): Group {
  const group = getGroupById(state, groupId);
  if (!group.id) throw 'Invalid group info';
  return group;
}

interface Added {
  newMembers?: MemberUpdate[];
  groupInfo?: GroupUpdate;
}

/** Stores new members, and the group from the response with its new counts. */
export const memberAddedActions = (groupId: string, {newMembers = [], groupInfo}: Added) => [
  action('ADD_GROUP_MEMBERS', {
    groupInfos: [{groupId, members: newMembers, isLocalAdd: true, memberCnt: groupInfo?.memberCnt}],
  }),
  ...(groupInfo ? [action('UPDATE_GROUP_INFO', {groupInfo})] : []),
];

/** Removes a group from all lists of a user's own groups. */
export function removeGroupFromUserLists(groupId: string, userId: string) {
  const leave = (listPropName: 'userGroups' | 'toppedGroups' | 'userGroupRelation', ...middlePath: string[]) =>
    action('DELETE_FROM_GROUP_ID_LIST', {groupIds: [groupId], listPropName, middlePath});
  return [
    leave('userGroups', userId),
    leave('toppedGroups', userId),
    leave('userGroupRelation', 'user', userId, 'classSite'),
    leave('userGroupRelation', 'user', userId, 'interest'),
  ];
}

export const isGroupGone = (error?: {code?: unknown}) => error?.code === ERROR_CODES.groupGone;

/**
 * `onError` for fetching a group: removes a group that no longer exists, and clears the request cache, which could
 * bring it back.
 */
export function dropGoneGroup(error: any, {dispatch, getState, params}: ActionContext<{groupId: string}>): false {
  const {groupId} = params;
  const userId = activeUserId(getState());
  if (isGroupGone(error)) {
    dispatch(
      withCacheClear(
        ...(userId ? removeGroupFromUserLists(groupId, userId) : []),
        action('DELETE_GROUP_INFOS', {groupIds: [groupId]}),
      ),
    );
  }
  return false;
}

type Roles = Record<'isGroupOwner' | 'isGroupAdmin' | 'isGroupEditor' | 'isGroupMember', boolean>;

/** Private homework of others, which only the class's managers may read. */
const privateHomework = ({feed}: RootState, groupId: string, userId: string): string[] =>
  feed.feedById
    .filter(
      ({privacy, homeworkOwners, creatorId}) => privacy && creatorId !== userId && homeworkOwners.includes(groupId),
    )
    .keySeq()
    .toArray();

/**
 * Removes the user's membership or admin role if others have ended it, and clears the request cache, whose responses
 * still contain it.
 */
export function lostRoleActions(state: RootState, groupId: string, userId: string, now: Roles): PlainAction[] {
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
      ? [
          action('DELETE_GROUP_MEMBERS', {groupId, removedMembs: [{userId}]}),
          ...removeGroupFromUserLists(groupId, userId),
        ]
      : []),
    Cache.clearCache(),
  ];
}

/** Fetches a user again in the background. A failure is ignored. */
export const refreshUser = (dispatch: Dispatch, userId: string) => {
  dispatch(fetchUserInfo({userId})).catch(() => {});
};
