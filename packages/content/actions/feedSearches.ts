import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {getIdArray} from '@/packages/common/objectIds';
import {rowsOf} from '@/packages/common/schemas';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/feedSearches';
import {feedBankSearchKey} from '../model/lists/keys/joinKey';
import {Feed} from '../model/records/feed/Feed';
import {getPagingMode} from '../model/utils/contentUtils';
import {trackLatestRequest} from './latestRequest';
import {addUsers} from './support';

/** Search for articles and for groups. Plain functions that store nothing: the search pages keep the results. */
export const {searchWithFeed, searchWithGroup} = api;

type Asked = Pick<ParamsOf<'wexaSearchFeedsForHomeworkSubmit'>, 'searchKey' | 'pagingMode'>;

/**
 * Returns a function that tells whether a page of results may be stored. A first page replaces the list, so it must
 * belong to the latest search. Further pages do no harm: the list is filtered by the search text when it is shown.
 */
function searchIn(list: string, {searchKey, pagingMode}: Asked) {
  const isLatest = trackLatestRequest(list, [searchKey]);
  return () => pagingMode !== 'pageLoad' || isLatest();
}

/** Searches a user's articles, with their state in a group. A first page replaces his stored list of articles. */
export const searchUserFeedsForContribution = asyncAction(
  'searchUserFeedsForContribution',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchUserFeedsForContribution'>>) => {
    const {userId, groupId, pagingMode} = params;
    const isWanted = searchIn(`contribution_${userId}`, params);
    const answer = await read(api.searchUserFeedsForContribution, params);
    const {feedList: datas, userList, applyStatusList, totalCnt} = answer;
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_STATUSLIST_DATAS', {datas}),
        ...(isWanted() ? [action('ADD_USER_FEEDS', {datas, userId, feedType: 'article', pagingMode})] : []),
        action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList}),
      ]),
    );
    return {totalCnt, length: datas.length};
  },
);

export const searchFeedsForHomeworkSubmit = asyncAction(
  'searchFeedsForHomeworkSubmit',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchFeedsForHomeworkSubmit'>>) => {
    const {dataType, pagingMode} = params;
    const isWanted = searchIn(`homework_${dataType}`, params);
    const {datas, totalCnt} = await read(api.searchFeedsForHomeworkSubmit, params);
    const feedIds = getIdArray(datas.map(({feed}) => feed));
    dispatch(
      batchActions([
        action('ADD_STATUSLIST_DATAS', {datas}),
        ...(isWanted() ? [action('ADD_HOMEWORK_SEARCH_FEEDS', {feedIds, dataType, pagingMode})] : []),
      ]),
    );
    return {totalCnt, length: datas.length};
  },
);

/**
 * Searches the inbox of a user or group. With `searchCondition` the results are stored separately for each `groupId`.
 */
export const searchFeedsWithinGroup = asyncAction(
  'searchFeedsWithinGroup',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchFeedsWithinGroup'>>) => {
    const {userId, searchKey, searchCondition, groupId} = params;
    const {feedList: datas, userList, statusIds, totalCnt} = await read(api.searchFeedsWithinGroup, params);
    const inbox = {userId, inboxType: 'default', statusIds, searchKey, pagingMode: getPagingMode(params)};
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_STATUSLIST_DATAS', {datas}),
        action('ADD_USER_FEEDS', {datas, userId}),
        searchCondition
          ? action('ADD_SOCIAL_FILTER_GROUP_STATUS', {...inbox, groupId})
          : action('ADD_SOCIAL_STATUS', inbox),
      ]),
    );
    return {length: datas.length, totalCnt};
  },
);

// `FeedBank` is the article library
export const fetchFeedBankCategories = asyncAction(
  'fetchFeedBankCategories',
  {reportsBy: 'callbacks'},
  ({read, params}: ActionContext<{}>) => read(api.fetchFeedBankCategories, params),
);

export const fetchFeedBankCategoryTags = asyncAction(
  'fetchFeedBankCategoryTags',
  {reportsBy: 'callbacks'},
  ({read, params}: ActionContext<{}>) => read(api.fetchFeedBankCategoryTags, params),
);

/**
 * Each combination of category, sort order, tags and search text has its own list, which is cleared when its first page
 * is requested.
 */
export const fetchBankCategoryFeeds = asyncAction(
  'fetchBankCategoryFeeds',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, state, getState, params}: ActionContext<ParamsOf<'wexaFetchBankCategoryFeeds'>>) => {
    const {pagingMode} = params;
    const key = feedBankSearchKey(params);
    const held = (of: RootState) => of.feedList.feedBankSearchDatas.get(key);
    if (pagingMode === 'pageLoad') {
      dispatch(action('ADD_FEED_BANK_SEARCH_DATAS', {bankKey: key, pagingMode, feedIds: []}));
    }
    const {feedList, userList, totalCnt} = await read(api.fetchBankCategoryFeeds, params);
    // the list was cleared or changed since the request, so this page would leave a gap
    if (pagingMode !== 'pageLoad' && held(getState()) !== held(state)) return {totalCnt};
    const feeds = rowsOf(feedList).map(Feed.parseFeedPureObj);
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEEDLIST_DATAS', {feeds}),
        action('ADD_FEED_BANK_SEARCH_DATAS', {bankKey: key, pagingMode, feedIds: getIdArray(feeds)}),
      ]),
    );
    return {totalCnt};
  },
);
