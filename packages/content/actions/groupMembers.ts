import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {NewMember} from '@/packages/common/contract/groupPeople';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getMaleCount} from '@/packages/user/selectors/people';
import {activeUserId, getUserDetailId} from '@/packages/user/selectors/session';
import {updateGroupMemberInfos as saveMemberInfos} from '../api/groupMaking';
import * as api from '../api/groupPeople';
import {getGroupMemberById} from '../model/group/selectors/memberById';
import {memberAddedActions, refreshUser, removeGroupFromUserLists, requireStoredGroup} from './groupSupport';

export const addGroupMembers = asyncAction(
  'addGroupMembers',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({
    dispatch,
    state,
    params,
  }: ActionContext<{groupId: string; newMembers: NewMember[]; addAsAdmin?: boolean}>): Promise<void> => {
    const {groupId, newMembers, addAsAdmin, platform} = params;
    const {abstUser, memberRole, adminRole, subType, creatorId} = requireStoredGroup(state, groupId);
    const added = await api.addGroupMembers({
      groupId,
      newMembers,
      addAsAdmin,
      platform,
      abstUser,
      creatorId,
      memberRoleId: memberRole,
      subType: subType as GroupSubType,
      userId: activeUserId(state),
      ...(addAsAdmin && {adminRoleId: adminRole}),
    });
    for (const {userId} of added.newMembers) if (userId) refreshUser(dispatch, userId);
    dispatch(withCacheClear(...memberAddedActions(groupId, added)));
  },
);

type Removal = Pick<ParamsOf<'wexaRemoveGroupMembers_2'>, 'groupId' | 'deleteType'> & {removedList: string[]};

export const deleteGroupMembers = asyncAction(
  'deleteGroupMembers',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<Removal>) => {
    const {groupId, removedList, deleteType, platform} = params;
    const group = requireStoredGroup(state, groupId);
    const {abstUser, adminRole, memberRole, subType, siteStarMem} = group;
    const userId = activeUserId(state);
    const removedMembs = removedList.map(removed => {
      const {id, isAdmin} = getGroupMemberById(state, groupId, removed);
      return {userId: removed, detail: getUserDetailId(state, removed), memberId: id, isAdmin};
    });
    await api.deleteGroupMembers({
      groupId,
      removedMembs,
      deleteType,
      platform,
      abstUser,
      adminRole,
      memberRole,
      userId,
      currentUser: userId,
      subType: subType as GroupSubType,
      creatorId: group.creatorId || userId,
    });
    const {length} = removedList;
    const males = getMaleCount(state, removedList);
    const admins = removedMembs.filter(({isAdmin}) => isAdmin).length;
    dispatch(
      withCacheClear(
        action('DELETE_GROUP_MEMBERS', {groupId, removedMembs}),
        action('UPDATE_GROUP_COUNT_PROPS', {
          groupId,
          cntProps: {maleCnt: -males, femaleCnt: males - length, memberCnt: -length, adminCnt: -admins},
        }),
        ...removedList.flatMap(removed => [
          ...removeGroupFromUserLists(groupId, removed),
          ...(removed === siteStarMem ? [action('CANCEL_GROUP_SITE_STAR', {groupId})] : []),
        ]),
      ),
    );
    return length;
  },
);

/** Saves a member's pen name in the group. */
export const updateGroupMemberInfos = asyncAction(
  'updateGroupMemberInfos',
  {reportsBy: 'callbacks'},
  async ({
    dispatch,
    state,
    params,
  }: ActionContext<{groupId: string; userId: string; membInfo: {penName: string}}>): Promise<void> => {
    const {groupId, userId} = params;
    const {id} = getGroupMemberById(state, groupId, userId);
    // without an id the backend would create a new object
    if (!id) throw 'Invalid group member info';
    const {membInfo} = await saveMemberInfos({membInfo: {...params.membInfo, id}});
    dispatch(withCacheClear(action('UPDATE_GROUP_MEMB_INFOS', {groupId, userId, membInfo})));
  },
);
