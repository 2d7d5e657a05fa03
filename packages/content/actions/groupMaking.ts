import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSettings, NewGroup} from '@/packages/common/contract/groupPeople';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {deleteOnce, sendOnce} from '@/packages/common/sendOnce';
import {uploadFiles} from '@/packages/user/actions/uploadFiles';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {fetchUserGroupsByType, parseIncomingUserGroupsByType} from '../api/groupLists';
import * as api from '../api/groupMaking';
import {getGroupById} from '../model/group/selectors/groups';
import type {Group} from '../model/records/group/Group';
import {dropGoneGroup, lostRoleActions, removeGroupFromUserLists} from './groupSupport';

/** Checks whether an invite code exists. Called directly, not dispatched. */
export const {verifyInviteCode} = api;

/** `coverImage` may also be a file to upload: {type: 'file', fileUri, fileName}. */
type WithFiles<T> = Omit<T, 'coverImage'> & {coverImage?: string | object};

async function uploaded<T extends object>({params, ...atStart}: ActionContext<{groupInfo: WithFiles<T>}>): Promise<T> {
  const [stored] = await uploadFiles(atStart, [params.groupInfo], params.platform);
  return stored as T;
}

export const createGroup = asyncAction(
  'createGroup',
  {reportsBy: 'callbacksAndRejection', singleFlight: true},
  async (work: ActionContext<{groupInfo: WithFiles<NewGroup>; creatorId?: string}>): Promise<Group> => {
    const {dispatch, read, state, params} = work;
    const creatorId = params.creatorId || activeUserId(state)!;
    const {detailId, nickname: creatorName} = userInfoById(state, creatorId);
    const groupInfo = await uploaded<NewGroup>(work);
    const {subType, name, schoolCode, tags, desc, coverImage, relativePlate} = groupInfo;
    const {groupIds, groupInfos} = await sendOnce(
      work,
      {creatorId, subType, name, schoolCode},
      () => api.createGroup({creatorId, groupInfo, detailId, creatorName}),
      async isRecent => {
        const own = await read(fetchUserGroupsByType, {userId: creatorId, groupType: subType});
        const made = parseIncomingUserGroupsByType(own)
          .groupInfos.filter(one => one.creatorId === creatorId && one.name === name)
          .find(one => one.schoolCode === schoolCode && isRecent(one.createdAt));
        // the retry may contain other settings: they are saved in the group that the first try has created
        const rest = {tags, desc, coverImage, relativePlate};
        return made && (() => api.finishCreatingGroup({groupId: made.id!, groupInfo: rest}));
      },
    );
    dispatch(
      withCacheClear(
        action('ADD_INTO_GROUP_ID_LIST', {groupIds, listPropName: 'userGroups', middlePath: [creatorId]}),
        action('ADD_GROUP_INFOS', {groupInfos}),
        action('ADD_USER_GROUP_LIST', {userId: creatorId, groupIds, groupType: subType}),
        action('ADD_GROUP_TAGS', {groupId: groupIds[0], tags}),
      ),
    );
    return groupInfos[0];
  },
);

export const updateGroup = asyncAction(
  'updateGroup',
  {reportsBy: 'callbacksAndRejection'},
  async (work: ActionContext<{groupId: string; groupInfo: WithFiles<GroupSettings>}>): Promise<void> => {
    const {dispatch, params} = work;
    const {groupId} = params;
    const groupInfo = await uploaded<GroupSettings>(work);
    const answer = await api.updateGroup({groupId, groupInfo: {...groupInfo, id: groupId}});
    dispatch(withCacheClear(action('UPDATE_GROUP_INFO', answer)));
  },
);

export const deleteGroup = asyncAction(
  'deleteGroup',
  {reportsBy: 'callbacks'},
  async ({dispatch, state, params: {groupId}}: ActionContext<{groupId: string}>): Promise<void> => {
    const userId = activeUserId(state)!;
    const {abstUser, memberRole: membRole, adminRole, subType, ...group} = getGroupById(state, groupId).toObject();
    const creatorId = group.creatorId || userId;
    const known = {abstUser, membRole, adminRole, subType: subType as GroupSubType};
    await deleteOnce(api.deleteGroup({groupId, ...known, creatorId, userId}));
    dispatch(
      withCacheClear(
        ...removeGroupFromUserLists(groupId, creatorId),
        action('DELETE_GROUP_INFOS', {groupIds: [groupId]}),
      ),
    );
  },
);

type Detail = ReturnType<typeof api.parseIncomingGroupDetail>;

export const fetchGroupDetail = asyncAction(
  'fetchGroupDetail',
  {reportsBy: 'callbacks', onError: dropGoneGroup},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaGetGroupInfo_2'>>) => {
    const detail = api.parseIncomingGroupDetail(await readCached(api.fetchGroupDetail, params));
    dispatch(onGroupDetailDatas(detail, params));
    return detail;
  },
);

export const onGroupDetailDatas =
  ({group, userList, memberList, currUserPerm}: Detail, _params?: object): Thunk<void> =>
  (dispatch, getState) => {
    const groupId = group.id!;
    const userId = activeUserId(getState());
    dispatch(
      batchActions([
        ...(userId ? lostRoleActions(getState(), groupId, userId, currUserPerm) : []),
        ...getAddUserListActions({userList}),
        action('ADD_GROUP_INFOS', {groupInfos: [group]}),
        action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId, members: memberList}], pagingMode: 'pageLoad'}),
        ...(userId ? [action('ADD_USER_PERM_OF_GROUP', {groupId, userId, userPerm: currUserPerm})] : []),
      ]),
    );
  };

/** Stores a group that came with the response to another request. */
export const localAddGroupInfo = asyncAction(
  'localAddGroupInfo',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<Parameters<typeof api.localAddGroupInfo>[0]>): Promise<void> => {
    const {group} = await api.localAddGroupInfo(params);
    dispatch(action('ADD_GROUP_INFOS', {groupInfos: [group]}));
  },
);

/** Stores a membership that came with the response to another request. */
export const localAddGroupMember = asyncAction(
  'localAddGroupMember',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<Parameters<typeof api.localAddGroupMember>[0]>): Promise<void> => {
    const groupInfo = await api.localAddGroupMember(params);
    dispatch(action('ADD_GROUP_MEMBERS', {groupInfos: [groupInfo]}));
  },
);

type PinParams = ActionContext<ParamsOf<'wexaTopGroup'>>;

const changePins = (
  name: string,
  call: typeof api.topGroup,
  change: 'ADD_INTO_GROUP_ID_LIST' | 'DELETE_FROM_GROUP_ID_LIST',
) =>
  asyncAction(name, {reportsBy: 'callbacks'}, async ({dispatch, state, params}: PinParams) => {
    const {groupIds} = params;
    await call(params);
    dispatch(action(change, {groupIds, listPropName: 'toppedGroups', middlePath: [activeUserId(state)]}));
    return groupIds;
  });

/** Pins groups to the top of the user's own groups. */
export const topGroup = changePins('topGroup', api.topGroup, 'ADD_INTO_GROUP_ID_LIST');
export const unTopGroup = changePins('unTopGroup', api.unTopGroup, 'DELETE_FROM_GROUP_ID_LIST');

/** The response is empty. The request only fails if the group doesn't exist. */
export const fetchUserAndGroupMixedInfo = asyncAction(
  'fetchUserAndGroupMixedInfo',
  {reportsBy: 'valueOrRejection'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchUserAndGroupMixedInfo'>>) =>
    read(api.fetchUserAndGroupMixedInfo, params),
);

/** Fetches a group's number of articles, and the total of their reviews and comments. */
export const fetchGroupSpecialNumber = asyncAction(
  'fetchGroupSpecialNumber',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params}: ActionContext<{groupId: string}>): Promise<void> => {
    const {data} = await read(api.fetchGroupSpecialNumber, params);
    dispatch(action('FETCH_GROUP_SPECIAL_NUMER', data));
  },
);
