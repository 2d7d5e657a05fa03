import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {Newcomer} from '@/packages/common/contract/groupPeople';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/groupPeople';
import {getGroupMemberById} from '../model/group/selectors/memberById';
import {unfollowGroup} from './groupFollows';
import {addGroupMembers, deleteGroupMembers} from './groupMembers';
import type {GroupRelationUserOperation} from './groupRelationUserOperations';
import {needStoredGroup} from './groupSupport';

const memberIdsOf = (state: RootState, groupId: string, userIds: string[]) =>
  userIds.map(userId => getGroupMemberById(state, groupId, userId).id);

/** Memberships that aren't known go out as nothing: the backend finds them by their users. */
const sentIds = (memberIds: (string | undefined)[]) => memberIds.map(id => id ?? null);

export const addGroupAdmin = asyncAction(
  'addGroupAdmin',
  {tells: 'callbacks'},
  async ({dispatch, state, params}: Work<{groupId: string; newAdmin: Newcomer}>): Promise<void> => {
    const {groupId, newAdmin, platform} = params;
    const {adminRole} = needStoredGroup(state, groupId);
    const {newMembers: members} = await api.addGroupAdmin({groupId, newAdmin, adminRole, platform});
    dispatch(changed(action('ADD_GROUP_ADMINS', {groupId, userIds: [newAdmin.id], members})));
  },
);

export const addGroupAdmins = asyncAction(
  'addGroupAdmins',
  {tells: 'callbacksAndRejection'},
  async ({
    dispatch,
    state,
    params,
  }: Work<{groupId: string; userIds: string[]; detailIds?: string[]}>): Promise<void> => {
    const {groupId, userIds, detailIds, platform} = params;
    const {adminRole} = needStoredGroup(state, groupId);
    const memberIds = memberIdsOf(state, groupId, userIds);
    await api.addGroupAdmins({groupId, memberIds: sentIds(memberIds), userIds, adminRole, detailIds, platform});
    dispatch(changed(action('ADD_GROUP_ADMINS', {groupId, memberIds, userIds})));
  },
);

export const deleteGroupAdmins = asyncAction(
  'deleteGroupAdmins',
  {tells: 'callbacks'},
  async ({dispatch, state, params}: Work<{groupId: string; userIds: string[]}>): Promise<void> => {
    const {groupId, userIds, platform} = params;
    const {adminRole} = needStoredGroup(state, groupId);
    const memberIds = memberIdsOf(state, groupId, userIds);
    await api.deleteGroupAdmins({groupId, memberIds: sentIds(memberIds), userIds, adminRole, platform});
    dispatch(changed(action('REMOVE_GROUP_ADMINS', {groupId, memberIds, userIds})));
  },
);

export const addGroupEditor = asyncAction(
  'addGroupEditor',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<ParamsOf<'wexaAddGroupEditor'>>): Promise<void> => {
    await api.addGroupEditor(params);
    dispatch(changed());
  },
);

export const deleteGroupEditor = asyncAction(
  'deleteGroupEditor',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<ParamsOf<'wexaDeleteGroupEditor'>>): Promise<void> => {
    await api.deleteGroupEditor(params);
    dispatch(changed());
  },
);

type RelationParams = ActionParams<{
  operationType: GroupRelationUserOperation;
  groupId: string;
  userIds?: string[];
  newAdmin?: Newcomer;
  newMembers?: Newcomer[];
  addAsAdmin?: boolean;
  newEditor?: Newcomer;
}>;

const nobody: Newcomer = {id: ''};

/** Changes how people stand to a group; some operations tell a failure only to the callbacks. */
export function operationGroupRelationUsers(params: RelationParams) {
  const {operationType, groupId, userIds = [], newAdmin = nobody, newMembers = [], newEditor = nobody} = params;
  const {onSuccess, onFailed, addAsAdmin} = params;
  const common = {groupId, onSuccess, onFailed};
  const [userId = ''] = userIds;
  switch (operationType) {
    case 'removeMember':
      return deleteGroupMembers({...common, removedList: userIds});
    case 'removeEditorPermission':
      return deleteGroupEditor({...common, userId});
    case 'removeAdminPermisson':
      return deleteGroupAdmins({...common, userIds});
    case 'addGroupMember':
      return addGroupMembers({...common, addAsAdmin, newMembers});
    case 'addGroupAdminPermission':
      return addGroupAdmin({...common, newAdmin});
    case 'addGroupEditorPermission':
      return addGroupEditor({...common, newEditor});
    default:
      return unfollowGroup({...common, userId});
  }
}
