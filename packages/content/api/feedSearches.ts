import {getObjectId} from '@/packages/common/objectIds';
import {Feed} from '../model/records/feed/Feed';
import {calling} from './calls';
import {distinctUsers, statusRow} from './parts';

export const searchWithFeed = calling('wexaSearchArticles');
export const searchWithGroup = calling('wexaSearchGroups');

/** A user's feeds with how each stands in a group. */
export const searchUserFeedsForContribution = calling('wexaSearchUserFeedsForContribution', ({datas, totalCnt}) => ({
  feedList: datas.map(({feed}) => ({feed: Feed.fromCloudFuncResult(feed)})),
  userList: datas.map(({creator}) => creator),
  applyStatusList: datas.map(({feed, applyStatus}) => ({feedId: getObjectId(feed)!, applyStatus})),
  totalCnt,
}));

export const searchFeedsForHomeworkSubmit = calling('wexaSearchFeedsForHomeworkSubmit', ({datas, totalCnt}) => ({
  datas: datas.map(feed => ({feed: Feed.fromCloudFuncResult(feed)})),
  totalCnt,
}));

export const searchFeedsWithinGroup = calling('wexaSearchFeedsWithinGroup', ({statuses, totalCnt}) => ({
  feedList: statuses.map(statusRow),
  userList: distinctUsers(statuses.map(({creator}) => creator)),
  statusIds: statuses.flatMap(({status}) => status?.objectId ?? []),
  totalCnt,
}));

// the article library
export const fetchFeedBankCategories = calling('wexaFetchFeedBankCategories');
export const fetchFeedBankCategoryTags = calling('wexaFetchFeedBankCategoryTags');
export const fetchBankCategoryFeeds = calling('wexaFetchBankCategoryFeeds');
