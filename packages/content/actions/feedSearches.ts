import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {rowsOf} from '@/packages/common/kinds';
import {getIdArray} from '@/packages/common/objectIds';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/feedSearches';
import {bankKey} from '../model/lists/keys/joinKey';
import {Feed} from '../model/records/feed/Feed';
import {getPagingMode} from '../model/utils/contentUtils';
import {askFor} from './askedLast';
import {addUsers} from './support';

/** These store nothing: their pages keep what was found. */
export const {searchWithFeed, searchWithGroup} = api;

type Asked = Pick<ParamsOf<'wexaSearchFeedsForHomeworkSubmit'>, 'searchKey' | 'pagingMode'>;

/** These lists narrow by themselves to what was typed: only a first page, which begins them anew, can come too late. */
function searchIn(list: string, {searchKey, pagingMode}: Asked) {
  const isLatest = askFor(list, [searchKey]);
  return () => pagingMode !== 'pageLoad' || isLatest();
}

/** A user's articles, with how each stands in a group; they take the place of his list of articles. */
export const searchUserFeedsForContribution = asyncAction(
  'searchUserFeedsForContribution',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchUserFeedsForContribution'>>) => {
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
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchFeedsForHomeworkSubmit'>>) => {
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

/** In the inbox of a person or group; with a condition only what stands in one group. */
export const searchFeedsWithinGroup = asyncAction(
  'searchFeedsWithinGroup',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchFeedsWithinGroup'>>) => {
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

// the article library
export const fetchFeedBankCategories = asyncAction(
  'fetchFeedBankCategories',
  {tells: 'callbacks'},
  ({read, params}: Work<{}>) => read(api.fetchFeedBankCategories, params),
);

export const fetchFeedBankCategoryTags = asyncAction(
  'fetchFeedBankCategoryTags',
  {tells: 'callbacks'},
  ({read, params}: Work<{}>) => read(api.fetchFeedBankCategoryTags, params),
);

/** Each question has a list of its own, which a first page begins anew. */
export const fetchBankCategoryFeeds = asyncAction(
  'fetchBankCategoryFeeds',
  {tells: 'callbacks'},
  async ({dispatch, read, state, getState, params}: Work<ParamsOf<'wexaFetchBankCategoryFeeds'>>) => {
    const {pagingMode} = params;
    const key = bankKey(params);
    const held = (of: RootState) => of.feedList.feedBankSearchDatas.get(key);
    if (pagingMode === 'pageLoad') {
      dispatch(action('ADD_FEED_BANK_SEARCH_DATAS', {bankKey: key, pagingMode, feedIds: []}));
    }
    const {feedList, userList, totalCnt} = await read(api.fetchBankCategoryFeeds, params);
    // the list was begun anew, and its second page would follow on what it held before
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
