import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import type {ActionParams} from '@/packages/common/params';
import {followedStatusActions} from '@/packages/user/actions/follows';
import {activeUserId, getUserDetailId} from '@/packages/user/selectors/session';
import * as api from '../api/groupLists';
import type {GroupUpdate} from '../model/actionTypes/group';
import {addUsers} from './support';

interface GroupPage {
  groupIds: string[];
  groupInfos: GroupUpdate[];
  userList?: RawUser[];
}

type ListField = 'taggedGroups' | 'groupList' | 'userGroupRelation';
type PagingMode = 'pageLoad' | 'pullLoad';

/** Stores groups, and their ids in the list at `middlePath`. Only "pageLoad" replaces that list. */
const storePage = (
  {groupIds, groupInfos, userList}: GroupPage,
  listPropName: ListField,
  middlePath: string[],
  pagingMode?: PagingMode,
) =>
  batchActions([
    ...addUsers(userList),
    action('ADD_INTO_GROUP_ID_LIST', {groupIds, listPropName, middlePath, pagingMode}),
    action('ADD_GROUP_INFOS', {groupInfos}),
  ]);

/** Makes `groupType` optional. The default is "interest", a column. */
type OfKind<P> = Omit<P, 'groupType'> & {groupType?: GroupSubType};
const kindOf = ({groupType = 'interest'}: {groupType?: GroupSubType}): GroupSubType => groupType;

export const fetchTaggedGroups = asyncAction(
  'fetchTaggedGroups',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchTaggedGroups'>>) => {
    const page = await read(api.fetchTaggedGroups, params);
    dispatch(storePage(page, 'taggedGroups', [params.tag || '__ALL__'], params.pagingMode));
    return {length: page.groupIds.length};
  },
);

export const fetchCampusList = asyncAction(
  'fetchCampusList',
  {reportsBy: 'valueOrOnFailed'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchCampusList'>>) => {
    const page = await read(api.fetchCampusList, params);
    dispatch(storePage(page, 'groupList', ['campusList'], params.pagingMode));
    return {length: page.groupIds.length};
  },
);

type RecommendParams = OfKind<ParamsOf<'wexaFetchRecommendGroupsByType'>>;

export const fetchRecommendGroupsByType = asyncAction(
  'fetchRecommendGroupsByType',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<RecommendParams>) => {
    const answer = await readCached(api.fetchRecommendGroupsByType, {...params, includeNewProps0924: true});
    const page = api.parseIncomingRecommendGroups(answer);
    dispatch(onRecommendGroupsByType(page, params));
    const {length} = page.groupIds;
    invokeSuccessCallback(params, {code: 1, length});
    return {length};
  },
);

export const onRecommendGroupsByType = (page: GroupPage, params: ActionParams<RecommendParams>) =>
  storePage(page, 'groupList', ['recommendGroups', kindOf(params)], params.pagingMode);

export const fetchPlateGroupsByTag = asyncAction(
  'fetchPlateGroupsByTag',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchPlateGroupsByTag'>>) => {
    const page = await read(api.fetchPlateGroupsByTag, {...params, includeNewProps0924: true});
    dispatch(storePage(page, 'groupList', ['taggedPlates', params.tag], params.pagingMode));
    const {length} = page.groupIds;
    invokeSuccessCallback(params, {code: 1, length});
    return {length};
  },
);

export const fetchLatestGroupsByType = asyncAction(
  'fetchLatestGroupsByType',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, read, params}: ActionContext<OfKind<ParamsOf<'wexaFetchLatestGroupsByType'>>>) => {
    const groupType = kindOf(params);
    const page = await read(api.fetchLatestGroupsByType, {...params, groupType});
    dispatch(storePage(page, 'groupList', ['latestGroups', groupType], params.page ? 'pullLoad' : 'pageLoad'));
    const {length} = page.groupIds;
    invokeSuccessCallback(params, {code: 1, length});
    return {length};
  },
);

type HotParams = OfKind<ParamsOf<'wexaFetchHotGroupsByType'>>;

export const fetchHotGroupsByType = asyncAction(
  'fetchHotGroupsByType',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<HotParams>) => {
    const answer = await readCached(api.fetchHotGroupsByType, {...params, groupType: kindOf(params)});
    const page = api.parseIncomingHotGroups(answer);
    dispatch(onHotGroupsByType(page, params));
    const {length} = page.groupIds;
    invokeSuccessCallback(params, {code: 1, length});
    return {length, datas: page.groupInfos};
  },
);

export const onHotGroupsByType = (page: GroupPage, params: ActionParams<HotParams>) =>
  storePage(page, 'groupList', ['hotGroups', kindOf(params), params.tag || 'all'], params.pagingMode);

export const fetchRelatedGroupsForPlate = asyncAction(
  'fetchRelatedGroupsForPlate',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<{groupId: string; groupType?: GroupSubType}>) => {
    const {groupId} = params;
    const page = await read(api.fetchRelatedGroupsForPlate, {groupId, groupType: kindOf(params)});
    dispatch(storePage(page, 'groupList', ['plateRelatedGroups', groupId]));
    return {length: page.groupIds.length};
  },
);

export const fetchGroupsByIdList = asyncAction(
  'fetchGroupsByIdList',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<{groupIds: string[]}>) => {
    const {groupInfos} = await read(api.fetchGroupsByIdList, {...params, includeNewProps0924: true});
    dispatch(batchActions([action('ADD_GROUP_INFOS', {groupInfos})]));
    return {groupInfos};
  },
);

type OfUser = {userId?: string; groupType?: GroupSubType};

/** Replaces the stored list only if `page` is 0. Without `page` the groups are added. */
export const fetchUserGroupsByType = asyncAction(
  'fetchUserGroupsByType',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, state, params}: ActionContext<OfUser>) => {
    const userId = params.userId || activeUserId(state) || '';
    const asked = {
      userId,
      detailId: getUserDetailId(state, userId),
      groupType: kindOf(params),
      noCache: params.noCache,
    };
    const page = api.parseIncomingUserGroupsByType(await readCached(api.fetchUserGroupsByType, asked));
    dispatch(onUserGroupsByType(page, {...params, userId}));
    return {length: page.groupIds.length, datas: page.groupInfos};
  },
);

export const onUserGroupsByType = (page: GroupPage, params: ActionParams<OfUser & {userId: string}>) =>
  storePage(
    page,
    'userGroupRelation',
    ['user', params.userId, kindOf(params)],
    params.page === 0 ? 'pageLoad' : 'pullLoad',
  );

export const fetchFollowedGroupsByType = asyncAction(
  'fetchFollowedGroupsByType',
  {reportsBy: 'callbacks'},
  async ({dispatch, getState, read, state, params}: ActionContext<OfUser & {queryFromRedis?: boolean}>) => {
    const userId = params.userId || activeUserId(state);
    if (!userId) return undefined;
    const groupType = kindOf(params);
    const asked = {...params, userId, detailId: getUserDetailId(state, userId), groupType};
    const page = await read(api.fetchFollowedGroupsByType, asked);
    dispatch(
      batchActions([
        storePage(page, 'userGroupRelation', ['user', userId, 'followed', groupType], params.pagingMode),
        ...followedStatusActions(getState(), userId, page.groupIds),
      ]),
    );
    return {length: page.groupIds.length, datas: page.groupInfos};
  },
);

export const fetchFollowedGroupIdsByType = asyncAction(
  'fetchFollowedGroupIdsByType',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, state, params}: ActionContext<OfUser>) => {
    const userId = params.userId || activeUserId(state);
    if (!userId) return undefined;
    const asked = {...params, userId, groupType: kindOf(params)};
    const groupIds = (await readCached(api.fetchFollowedGroupIdsByType, asked)) ?? [];
    dispatch(onFollowedGroupIdsByType(groupIds, asked));
    return {length: groupIds.length};
  },
);

export const onFollowedGroupIdsByType = (groupIds: string[], {userId, ...params}: OfUser) =>
  action('ADD_INTO_GROUP_ID_LIST', {
    groupIds,
    listPropName: 'userGroupRelation',
    middlePath: ['user', userId, 'followed', kindOf(params)],
  });

/** Fetches the active user's classes. Resolves with the id of each class and of its own account (`abstUser`). */
export const fetchUserClassGroups = asyncAction(
  'fetchUserClassGroups',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, state, params}: ActionContext<{}>) => {
    const userId = activeUserId(state);
    const detailId = getUserDetailId(state, userId);
    if (!userId || !detailId) return undefined;
    const {groupInfos, groupIds, userClassGroups} = await read(api.fetchUserClassGroups, {...params, detailId});
    dispatch(
      batchActions([
        action('ADD_GROUP_INFOS', {groupInfos}),
        action('SET_GROUP_ID_LIST', {groupIds, listPropName: 'userClassGroups', middlePath: [userId]}),
      ]),
    );
    return userClassGroups;
  },
);

export const fetchPlateGroupIdsByTags = asyncAction(
  'fetchPlateGroupIdsByTags',
  {reportsBy: 'valueOrNothing'},
  ({read, params}: ActionContext<{tagList: string[]; plateType?: 'plate' | 'campus'}>): Promise<string[]> =>
    read(api.fetchPlateGroupIdsByTags, {tagList: params.tagList, plateType: params.plateType ?? 'plate'}),
);
