import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import type {FetchWrapper} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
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

/** Stores who wrote the rows. What isn't said of the user himself belongs to his detail. */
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

/** Stores the articles that rows carry, and the rows under the key of their list. */
const storing = (name: ListAction) => (given: readonly object[], list: List) => {
  const rows = api.parseListRows(given);
  const datas = rows
    .map(({feed, metadata}) => ({...(feed && {feed}), ...(metadata?.id && {statusMetadata: metadata})}))
    .filter(pair => Object.keys(pair).length);
  const articles = datas.length ? [action('ADD_STATUSLIST_DATAS', {datas})] : [];
  return batchActions([...articles, action(name, {...list, datas: rows})]);
};

export const onRankDatas = storing('ADD_RANK_DATAS');
export const onRecommendDatas = storing('ADD_RECOMMEND_DATAS');
export const onContentFlowDatas = storing('ADD_CONTENT_FLOW_DATAS');

interface ListAnswer {
  datas?: object[];
  totalCnt: number;
}

/** A page of the list that stands under `dataKey`. */
const listFetch = <P extends {type: string}>(
  name: string,
  call: FetchWrapper<P, ListAnswer>,
  store: ReturnType<typeof storing>,
) =>
  asyncAction(name, {tells: 'callbacks'}, async ({dispatch, readCached, params}: Work<P & {dataKey?: string}>) => {
    const {dataKey = '', ...asked} = params;
    const {datas, totalCnt} = await readCached(call, asked as unknown as P);
    const rows = api.parseListRows(datas);
    const list = {dataKey, type: params.type, pagingMode: getPagingMode(params)};
    dispatch(batchActions([...addCreators(rows), store(rows, list)]));
    return {length: rows.length, totalCnt};
  });

export const fetchRankDatas = listFetch<ParamsOf<'wexaFetchRankDatas'>>(
  'fetchRankDatas',
  api.fetchRankDatas,
  onRankDatas,
);
export const fetchRecommendDatas = listFetch<ParamsOf<'wexaFetchRecommendDatas'>>(
  'fetchRecommendDatas',
  api.fetchRecommendDatas,
  onRecommendDatas,
);
export const fetchContentFlowDatas = listFetch<ParamsOf<'wexaFetchContentFlowDatas'>>(
  'fetchContentFlowDatas',
  api.fetchContentFlowDatas,
  onContentFlowDatas,
);

/** What is stuck to the top of a group, all at once. */
export const fetchGroupStickFeeds = asyncAction(
  'fetchGroupStickArticles',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<{groupId: string}>) => {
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

/** `type` is that of the list in which the article was pressed. */
export const stickFeed = asyncAction(
  'stickFeed',
  {tells: 'valueOrRejection'},
  async ({dispatch, state, params}: Work<OfGroup & {type?: string}>) => {
    const {feedId, groupId, type} = params;
    if (!feedId || !groupId || !type) return;
    await api.stickFeed({...params, feedId, groupId});
    const row = getContentFollowFeedData(state, feedId, joinKey(type, groupId));
    const data = row && {...row, stickTime: new Date().toISOString()};
    const stuck = data ? [action('STICK_FEED', {groupId, feedId, data, activeUserId: activeUserId(state)})] : [];
    dispatch(changed(...stuck));
  },
);

export const unStickFeed = asyncAction(
  'unStickFeed',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<OfGroup & {stickUserId?: string}>) => {
    const {feedId, groupId} = params;
    if (!feedId || !groupId) return;
    await api.unStickFeed({...params, feedId, groupId});
    dispatch(changed(action('UN_STICK_FEED', {groupId, feedId})));
  },
);

interface FollowParams {
  count?: number;
}

/** On a phone the first page begins anew; all others go on from what is stored. */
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

/** The articles of those whom the active user follows, and the columns. */
export const fetchFolloweeStatus = asyncAction(
  'fetchFolloweeStatus',
  {tells: 'callbacks'},
  async ({dispatch, read, state, params}: Work<FollowParams>) => {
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

export const fetchUserTimeLineStatus = asyncAction(
  'fetchUserTimeLineStatus',
  {tells: 'callbacks'},
  async ({dispatch, read, state, params}: Work<FollowParams>) => {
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
