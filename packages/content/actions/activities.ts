import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeSuccessCallback} from '@/packages/common/callbacks';
import {getClient} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {count, take} from '@/packages/common/kinds';
import type {ActionParams} from '@/packages/common/params';
import {deleteOnce} from '@/packages/common/sayOnce';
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
  {tells: 'valueOrOnFailed'},
  async ({dispatch, readCached, params}: Work<{}>) => {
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
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<ListParams>) => {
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

/** A phone adds page to page; in the browser the caller says what becomes of the list. */
function listMode({page, pagingMode}: ActionParams): Paged['pagingMode'] {
  const {platform} = getClient();
  if (!platform || platform === 'web') return pagingMode;
  return page ? 'pullLoad' : 'pageLoad';
}

export const fetchActivityList = asyncAction(
  'fetchActivityList',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: Work<ListParams & {count?: number}>) => {
    const answer = await readCached(api.fetchActivityList, {...params, includeNewProps0924: true});
    const datas = api.parseIncomingPlatesOrActivities(answer);
    dispatch(onPlateOrActivityDatas(datas, {...params, pagingMode: listMode(params)}, 'activity'));
    invokeSuccessCallback(params);
    return {totalCnt: take(count, answer.totalCnt), length: datas.plateList.length, datas};
  },
);

export const fetchActivityInfo = asyncAction(
  'fetchActivityInfo',
  {tells: 'ownCallbacks', onError: dropGoneGroup},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchActivityInfo'>>) => {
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
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchActivityFeeds'>>) => {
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

/** What the user contributed to an activity; with another `queryType` than "list" only how much that is. */
export const fetchMyContribute = asyncAction(
  'fetchMyContribute',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchMyContributeList'>>) => {
    const answer = await readCached(api.fetchMyContribute, params);
    if ((params.queryType ?? 'list') !== 'list') {
      dispatch(onUpdateActivityInfo({totalCnt: take(count, answer.totalCnt)}, params));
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
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchUserActivities'>>) => {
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

/** The activity with its announcement; what was contributed stays with its authors. */
export const deleteActivity = asyncAction(
  'deleteActivity',
  {tells: 'callbacks'},
  async ({dispatch, state, params}: Work<Deletion>): Promise<void> => {
    const {groupId, feedId} = params;
    const userId = activeUserId(state)!;
    await deleteOnce(api.deleteActivity(params));
    dispatch(
      changed(
        action('DELETE_GROUP_INFOS', {groupIds: [groupId]}),
        action('DELETE_FROM_GROUP_ID_LIST', {
          groupIds: [groupId],
          listPropName: 'userGroups',
          middlePath: [getGroupById(state, groupId).creatorId ?? userId],
        }),
        // first, or what it holds would go on as a text of its own
        action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId}),
        action('DELETE_FEEDS', {feedIds: [feedId], userId, creatorIds: [feedById(state, feedId).creatorId]}),
      ),
    );
  },
);

/** The announcement loses its text only: the activity goes on, and needs its title. */
export const deleteActivityRelatedFeed = asyncAction(
  'deleteActivityRelatedFeed',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<Omit<Deletion, 'groupId'> & {groupId?: string}>): Promise<void> => {
    await api.deleteActivityRelatedFeed({...params, active: 2});
    dispatch(changed(action('UPDATE_FEED_ATTRS_SUCCESS', {feedId: params.feedId, attrs: {active: 2}})));
  },
);
