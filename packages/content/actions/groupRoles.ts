import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {NewMember} from '@/packages/common/contract/groupPeople';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/groupPeople';
import {getGroupMemberById} from '../model/group/selectors/memberById';
import {unfollowGroup} from './groupFollows';
import {addGroupMembers, deleteGroupMembers} from './groupMembers';
import type {GroupRelationUserOperation} from './groupRelationUserOperations';
import {requireStoredGroup} from './groupSupport';

const memberIdsOf = (state: RootState, groupId: string, userIds: string[]) =>
  userIds.map(userId => getGroupMemberById(state, groupId, userId).id);

/** Unknown membership ids are sent as null: the backend finds these members by their user ids. */
const sentIds = (memberIds: (string | undefined)[]) => memberIds.map(id => id ?? null);

export const addGroupAdmin = asyncAction(
  'addGroupAdmin',
  {reportsBy: 'callbacks'},
  async ({dispatch, state, params}: ActionContext<{groupId: string; newAdmin: NewMember}>): Promise<void> => {
    const {groupId, newAdmin, platform} = params;
    const {adminRole} = requireStoredGroup(state, groupId);
    const {newMembers: members} = await api.addGroupAdmin({groupId, newAdmin, adminRole, platform});
    dispatch(withCacheClear(action('ADD_GROUP_ADMINS', {groupId, userIds: [newAdmin.id], members})));
  },
);

export const addGroupAdmins = asyncAction(
  'addGroupAdmins',
  {reportsBy: 'callbacksAndRejection'},
  async ({
    dispatch,
    state,
    params,
  }: ActionContext<{groupId: string; userIds: string[]; detailIds?: string[]}>): Promise<void> => {
    const {groupId, userIds, detailIds, platform} = params;
    const {adminRole} = requireStoredGroup(state, groupId);
    const memberIds = memberIdsOf(state, groupId, userIds);
    await api.addGroupAdmins({groupId, memberIds: sentIds(memberIds), userIds, adminRole, detailIds, platform});
    dispatch(withCacheClear(action('ADD_GROUP_ADMINS', {groupId, memberIds, userIds})));
  },
);

export const deleteGroupAdmins = asyncAction(
  'deleteGroupAdmins',
  {reportsBy: 'callbacks'},
  async ({dispatch, state, params}: ActionContext<{groupId: string; userIds: string[]}>): Promise<void> => {
    const {groupId, userIds, platform} = params;
    const {adminRole} = requireStoredGroup(state, groupId);
    const memberIds = memberIdsOf(state, groupId, userIds);
    await api.deleteGroupAdmins({groupId, memberIds: sentIds(memberIds), userIds, adminRole, platform});
    dispatch(withCacheClear(action('REMOVE_GROUP_ADMINS', {groupId, memberIds, userIds})));
  },
);

export const addGroupEditor = asyncAction(
  'addGroupEditor',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaAddGroupEditor'>>): Promise<void> => {
    await api.addGroupEditor(params);
    dispatch(withCacheClear());
  },
);

export const deleteGroupEditor = asyncAction(
  'deleteGroupEditor',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaDeleteGroupEditor'>>): Promise<void> => {
    await api.deleteGroupEditor(params);
    dispatch(withCacheClear());
  },
);

type RelationParams = ActionParams<{
  operationType: GroupRelationUserOperation;
  groupId: string;
  userIds?: string[];
  newAdmin?: NewMember;
  newMembers?: NewMember[];
  addAsAdmin?: boolean;
  newEditor?: NewMember;
}>;

const nobody: NewMember = {id: ''};

/**
 * Adds or removes members, roles or followers of a group. Operations on editors reject when they fail; all others only
 * call `onFailed`.
 */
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
