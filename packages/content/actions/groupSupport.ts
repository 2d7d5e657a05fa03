import {action, type Dispatch} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {fetchUserInfo} from '@/packages/user/actions/users';
import type {GroupUpdate, MemberUpdate} from '../model/actionTypes/group';
import {getGroupById} from '../model/group/selectors/groups';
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
  action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId, members: newMembers, isLocalAdd: true}]}),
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

/** Nobody waits for it, and what was done stands without it. */
export const refreshUser = (dispatch: Dispatch, userId: string) => {
  dispatch(fetchUserInfo({userId})).catch(() => {});
};
