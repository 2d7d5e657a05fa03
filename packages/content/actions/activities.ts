import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import {getClientInfo} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {count, parse} from '@/packages/common/schemas';
import {deleteOnce} from '@/packages/common/sendOnce';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/activities';
import {feedById} from '../model/feed/lookups';
import {getGroupById} from '../model/group/selectors/groups';
import {getPagingMode} from '../model/utils/contentUtils';
import {onUpdateActivityInfo} from './activityInfos';
import {dropGoneGroup} from './groupSupport';
import {addUsers} from './support';

type Paged = Pick<ActionParams, 'pagingMode'>;

export const fetchPlateList = asyncAction(
  'fetchPlateList',
  {reportsBy: 'valueOrOnFailed'},
  async ({dispatch, readCached, params}: ActionContext<{}>) => {
    dispatch(onPlateList(api.parseIncomingPlates(await readCached(api.fetchPlateList, params))));
  },
);

export const onPlateList = ({groupList, plateList}: ReturnType<typeof api.parseIncomingPlates>) =>
  batchActions([
    action('ADD_GROUP_INFOS', {groupInfos: groupList}),
    action('SET_PLATE_LIST', {plateType: 'plate', plateList, expiredFlag: false}),
  ]);

type ListParams = {expiredFlag?: boolean};

export const fetchRecommendPlates = asyncAction(
  'fetchRecommendPlates',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<ListParams>) => {
    const answer = await readCached(api.fetchRecommendPlates, {...params, includeNewProps0924: true});
    const datas = api.parseIncomingPlatesOrActivities(answer);
    dispatch(onPlateOrActivityDatas(datas, {...params, pagingMode: 'pageLoad'}, 'plate'));
  },
);

export const onPlateOrActivityDatas = (
  {groupList, plateList}: ReturnType<typeof api.parseIncomingPlatesOrActivities>,
  {expiredFlag, pagingMode}: ListParams & Paged,
  kind: 'plate' | 'activity',
) =>
  batchActions([
    action('ADD_GROUP_INFOS', {groupInfos: groupList}),
    action('ADD_INTO_GROUP_ID_LIST', {
      groupIds: plateList,
      listPropName: 'groupList',
      middlePath: [kind, expiredFlag ? 'expired' : 'activated'],
      pagingMode,
    }),
  ]);

/**
 * In apps the first page replaces the list, and further pages are appended. For the website ("web") the caller's
 * `pagingMode` applies.
 */
function listMode({page, pagingMode}: ActionParams): Paged['pagingMode'] {
  const {platform} = getClientInfo();
  if (!platform || platform === 'web') return pagingMode;
  return page ? 'pullLoad' : 'pageLoad';
}

export const fetchActivityList = asyncAction(
  'fetchActivityList',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<ListParams & {count?: number}>) => {
    const answer = await readCached(api.fetchActivityList, {...params, includeNewProps0924: true});
    const datas = api.parseIncomingPlatesOrActivities(answer);
    dispatch(onPlateOrActivityDatas(datas, {...params, pagingMode: listMode(params)}, 'activity'));
    invokeSuccessCallback(params);
    return {totalCnt: parse(count, answer.totalCnt), length: datas.plateList.length, datas};
  },
);

export const fetchActivityInfo = asyncAction(
  'fetchActivityInfo',
  {reportsBy: 'ownCallbacks', onError: dropGoneGroup},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchActivityInfo'>>) => {
    const info = api.parseIncomingActivityInfo(await readCached(api.fetchActivityInfo, params));
    dispatch(onActivityInfo(info, params));
    invokeSuccessCallback(params);
    const {group, relatedFeed} = info;
    return (
      relatedFeed && {
        feedId: relatedFeed.id,
        status: group.status,
        articleCount: group.articleCnt,
        commentCount: relatedFeed.commentCount,
      }
    );
  },
);

export function onActivityInfo(
  info: ReturnType<typeof api.parseIncomingActivityInfo>,
  {groupId}: {groupId: string},
): PlainAction {
  const {group, groupCreator, activityInfo, relatedFeed, relatedArticle, publicFeed} = info;
  const announcement = relatedFeed && {feed: relatedFeed, article: relatedArticle};
  return batchActions([
    ...addUsers([groupCreator]),
    ...(announcement ? [action('ADD_STATUSLIST_DATAS', {datas: [announcement]})] : []),
    action('ADD_GROUP_INFOS', {groupInfos: [group]}),
    ...(publicFeed ? [action('ADD_STATUSLIST_DATAS', {datas: [{feed: publicFeed}]})] : []),
    action('ADD_ACTIVITY_INFO', {groupId, activityInfo}),
  ]);
}

export const fetchActivityFeeds = asyncAction(
  'fetchActivityFeeds',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchActivityFeeds'>>) => {
    const page = api.parseIncomingActivityFeeds(await readCached(api.fetchActivityFeeds, params));
    dispatch(onActivityFeeds(page, params));
    invokeSuccessCallback(params, page);
    const {feedInfoList, totalCnt, ctrbUserCnt} = page;
    return {length: feedInfoList.length, totalCnt, ctrbUserCnt, activityFeedList: feedInfoList.map(({feed}) => feed)};
  },
);

export const onActivityFeeds = (
  {feedInfoList, userList, totalCnt, ctrbUserCnt}: ReturnType<typeof api.parseIncomingActivityFeeds>,
  {groupId, reviewStatus, sortBy, pagingMode = 'pullLoad'}: ParamsOf<'wexaFetchActivityFeeds'> & Paged,
) =>
  batchActions([
    ...getAddUserListActions({userList}),
    action('ADD_FEEDLIST_DATAS', {feeds: feedInfoList.map(({feed}) => feed)}),
    action('SET_ACTIVITY_FEEDS', {
      groupId,
      reviewStatus,
      sortBy,
      feedInfos: feedInfoList.map(({feed, contributedAt}) => ({feedId: feed.id!, contributedAt})),
      totalCnt,
      ctrbUserCnt,
      pagingMode,
    }),
  ]);

type MyContributions = ReturnType<typeof api.parseMyContributions>;

/**
 * Fetches the articles that the user contributed to an activity. If `queryType` isn't "list", stores only their number.
 */
export const fetchMyContribute = asyncAction(
  'fetchMyContribute',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchMyContributeList'>>) => {
    const answer = await readCached(api.fetchMyContribute, params);
    if ((params.queryType ?? 'list') !== 'list') {
      dispatch(onUpdateActivityInfo({totalCnt: parse(count, answer.totalCnt)}, params));
      invokeSuccessCallback(params);
      return undefined;
    }
    const own = api.parseMyContributions(answer);
    dispatch(onMyContributeList(own, params));
    invokeSuccessCallback(params);
    const {length} = own.feedList;
    return {hasMore: length === params.count, length, totalCnt: own.totalCnt};
  },
);

export const onMyContributeList = (answer: MyContributions, {groupId, page}: {groupId: string; page?: number}) =>
  action('ADD_MY_CONTRIBUTE_LIST', {...answer, groupId, page});

export const fetchUserActivities = asyncAction(
  'fetchUserActivities',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchUserActivities'>>) => {
    const parsed = api.parseIncomingUserActivities(await readCached(api.fetchUserActivities, params));
    dispatch(onUserActivities(parsed, params));
    return parsed;
  },
);

export const onUserActivities = (
  {groups, groupIds, totalCnt}: ReturnType<typeof api.parseIncomingUserActivities>,
  params: ActionParams<{userId: string}>,
) =>
  batchActions([
    action('ADD_GROUP_INFOS', {groupInfos: groups}),
    action('FETCH_USER_ACTIVITIES', {
      groups,
      totalCnt,
      pagingMode: getPagingMode(params),
      groupIds,
      userId: params.userId,
    }),
  ]);

type Deletion = {groupId: string; feedId: string; userId?: string; deleteTimelineFlag?: boolean};

/** Deletes an activity and its announcement. The contributed articles stay with their authors. */
export const deleteActivity = asyncAction(
  'deleteActivity',
  {reportsBy: 'callbacks'},
  async ({dispatch, state, params}: ActionContext<Deletion>): Promise<void> => {
    const {groupId, feedId} = params;
    const userId = activeUserId(state)!;
    await deleteOnce(api.deleteActivity(params));
    dispatch(
      withCacheClear(
        action('DELETE_GROUP_INFOS', {groupIds: [groupId]}),
        action('DELETE_FROM_GROUP_ID_LIST', {
          groupIds: [groupId],
          listPropName: 'userGroups',
          middlePath: [getGroupById(state, groupId).creatorId ?? userId],
        }),
        // deletes the draft first: DELETE_FEEDS would turn unsaved changes to the announcement into a new draft
        action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId}),
        action('DELETE_FEEDS', {feedIds: [feedId], userId, creatorIds: [feedById(state, feedId).creatorId]}),
      ),
    );
  },
);

/** Deletes only the text of the announcement: the activity goes on and needs the title. */
export const deleteActivityRelatedFeed = asyncAction(
  'deleteActivityRelatedFeed',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<Omit<Deletion, 'groupId'> & {groupId?: string}>): Promise<void> => {
    await api.deleteActivityRelatedFeed({...params, active: 2});
    dispatch(withCacheClear(action('UPDATE_FEED_ATTRS_SUCCESS', {feedId: params.feedId, attrs: {active: 2}})));
  },
);
