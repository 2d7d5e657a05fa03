import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {CacheableCall} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
import type {CommonParams, ParamsOf} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/contentLists';
import {
  getContentFollowFeedData,
  getFollowDataMinTime,
  getFolloweeStatusNextMaxId,
} from '../model/lists/contentList/selectors';
import {groupStickKey, joinKey} from '../model/lists/keys/joinKey';
import {getPagingMode} from '../model/utils/contentUtils';

/** Stores the authors of the rows. A row has a user and his detail in one object, which is split here. */
const addCreators = (rows: api.ParsedRow[]): PlainAction[] =>
  getAddUserListActions({
    userList: rows.flatMap(({creator}) => {
      if (!creator) return [];
      const {id, objectId, userId = id ?? objectId, detailId, nickname, avatar, type, gender, ...others} = creator;
      const user = {id: userId, detailId, nickname, avatar, type, gender};
      return [{user, ...(detailId && {detail: {...others, id: detailId, userId}})}];
    }),
  });

interface List {
  dataKey: string;
  type?: string;
  pagingMode?: CommonParams['pagingMode'];
}

type ListAction = 'ADD_RANK_DATAS' | 'ADD_RECOMMEND_DATAS' | 'ADD_CONTENT_FLOW_DATAS';

/** Stores the articles of the rows, and the rows under the list's `dataKey`. */
const makeStoreAction = (name: ListAction) => (given: readonly object[], list: List) => {
  const rows = api.parseListRows(given);
  const datas = rows
    .map(({feed, metadata}) => ({...(feed && {feed}), ...(metadata?.id && {statusMetadata: metadata})}))
    .filter(pair => Object.keys(pair).length);
  const articles = datas.length ? [action('ADD_STATUSLIST_DATAS', {datas})] : [];
  return batchActions([...articles, action(name, {...list, datas: rows})]);
};

export const onRankDatas = makeStoreAction('ADD_RANK_DATAS');
export const onRecommendDatas = makeStoreAction('ADD_RECOMMEND_DATAS');
export const onContentFlowDatas = makeStoreAction('ADD_CONTENT_FLOW_DATAS');

interface ListAnswer {
  datas?: object[];
  totalCnt: number;
}

/** Makes an action that fetches a page of a list and stores it under `dataKey`. */
const makeListFetch = <P extends {type: string}>(
  name: string,
  call: CacheableCall<P, ListAnswer>,
  store: ReturnType<typeof makeStoreAction>,
) =>
  asyncAction(
    name,
    {reportsBy: 'callbacks'},
    async ({dispatch, readCached, params}: ActionContext<P & {dataKey?: string}>) => {
      const {dataKey = '', ...asked} = params;
      const {datas, totalCnt} = await readCached(call, asked as unknown as P);
      const rows = api.parseListRows(datas);
      const list = {dataKey, type: params.type, pagingMode: getPagingMode(params)};
      dispatch(batchActions([...addCreators(rows), store(rows, list)]));
      return {length: rows.length, totalCnt};
    },
  );

export const fetchRankDatas = makeListFetch<ParamsOf<'wexaFetchRankDatas'>>(
  'fetchRankDatas',
  api.fetchRankDatas,
  onRankDatas,
);
export const fetchRecommendDatas = makeListFetch<ParamsOf<'wexaFetchRecommendDatas'>>(
  'fetchRecommendDatas',
  api.fetchRecommendDatas,
  onRecommendDatas,
);
export const fetchContentFlowDatas = makeListFetch<ParamsOf<'wexaFetchContentFlowDatas'>>(
  'fetchContentFlowDatas',
  api.fetchContentFlowDatas,
  onContentFlowDatas,
);

/** Fetches all articles that are pinned to the top of a group. */
export const fetchGroupStickFeeds = asyncAction(
  'fetchGroupStickArticles',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<{groupId: string}>) => {
    const {data} = await readCached(api.fetchGroupStickFeeds, params);
    const rows = api.parseListRows(data);
    const list = {dataKey: groupStickKey(params.groupId), pagingMode: 'pageLoad'} as const;
    dispatch(batchActions([...addCreators(rows), onContentFlowDatas(rows, list)]));
    return rows;
  },
);

interface OfGroup {
  feedId?: string;
  groupId?: string;
}

/**
 * Pins an article to the top of its group. `type` is the type of the list that shows the article: the pinned row is
 * copied from there.
 */
export const stickFeed = asyncAction(
  'stickFeed',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, state, params}: ActionContext<OfGroup & {type?: string}>) => {
    const {feedId, groupId, type} = params;
    if (!feedId || !groupId || !type) return;
    await api.stickFeed({...params, feedId, groupId});
    const row = getContentFollowFeedData(state, feedId, joinKey(type, groupId));
    const data = row && {...row, stickTime: new Date().toISOString()};
    const stuck = data ? [action('STICK_FEED', {groupId, feedId, data, activeUserId: activeUserId(state)})] : [];
    dispatch(withCacheClear(...stuck));
  },
);

export const unStickFeed = asyncAction(
  'unStickFeed',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<OfGroup & {stickUserId?: string}>) => {
    const {feedId, groupId} = params;
    if (!feedId || !groupId) return;
    await api.unStickFeed({...params, feedId, groupId});
    dispatch(withCacheClear(action('UN_STICK_FEED', {groupId, feedId})));
  },
);

interface FollowParams {
  count?: number;
}

/** The parameters for the page after the stored rows. In apps, page 0 begins with the newest row again. */
function followPage(state: RootState, userId: string, {page, count, platform}: FollowParams & CommonParams) {
  const goesOn = platform === 'web' || Boolean(page);
  return {
    userId,
    maxId: goesOn ? getFolloweeStatusNextMaxId(state, userId) : undefined,
    minTime: goesOn ? getFollowDataMinTime(state, userId) : undefined,
    count: count || 10,
    platform,
  };
}

/** Fetches the articles of the users whom the active user follows, and the columns that he follows. */
export const fetchFolloweeStatus = asyncAction(
  'fetchFolloweeStatus',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, state, params}: ActionContext<FollowParams>) => {
    const userId = activeUserId(state);
    if (!userId) return {length: 0};
    const {rows, nextMaxId, statusCount} = await read(api.fetchFolloweeStatus, followPage(state, userId, params));
    const feedList = rows.flatMap(({type, feed}) => (type === 'USER_ARTICLE' && feed) || []);
    const groupInfos = rows.flatMap(({type, group}) => (type === 'SPECIAL_COLUMN_ARTICLE' && group) || []);
    dispatch(
      batchActions([
        ...(feedList.length ? [action('ADD_FEED_INFOS', {feedList})] : []),
        action('ADD_FOLLOWEE_DATAS', {result: {nextMaxId, datas: rows}, page: params.page ?? 0, userId}),
        ...(groupInfos.length ? [action('ADD_GROUP_INFOS', {groupInfos})] : []),
      ]),
    );
    return {length: statusCount || feedList.length};
  },
);

/** Like `fetchFolloweeStatus`, without the columns. */
export const fetchUserTimeLineStatus = asyncAction(
  'fetchUserTimeLineStatus',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, state, params}: ActionContext<FollowParams>) => {
    const userId = activeUserId(state);
    if (!userId) return {length: 0};
    const {rows, nextMaxId, statusCount} = await read(api.fetchUserTimeLineStatus, followPage(state, userId, params));
    const feedList = rows.flatMap(({feed}) => feed ?? []);
    dispatch(
      batchActions([
        ...(feedList.length ? [action('ADD_FEED_INFOS', {feedList})] : []),
        action('ADD_FOLLOWEE_TIMELINE_DATAS', {result: {nextMaxId, feeds: rows}, page: params.page ?? 0, userId}),
      ]),
    );
    return {length: statusCount || rows.length};
  },
);
