import {cloudCall} from '@/packages/common/cloud/calls';
import {getIdArray} from '@/packages/common/objectIds';
import {rowsOf} from '@/packages/common/schemas';
import {Article} from '../model/records/feed/Article';
import type {Feed} from '../model/records/feed/Feed';
import {parseParts} from './parts';

export const updateFeedTags = cloudCall('wexaUpdateFeedTags');
export const changeFeedCategory = cloudCall('wexaChangeFeedCategory');
export const deleteFeed = cloudCall('wexaDeleteFeed');
export const destroyFeed = cloudCall('wexaDestroyFeed');
export const handleFeedLock = cloudCall('wexaHandleFeedLock');
export const getFeedLock = cloudCall('wexaGetFeedLock');

/** All versions of a text, with their authors. */
export const fetchFeedHisArticles = cloudCall('wexaFetchFeedHisArticles', answer => {
  const versions = rowsOf(answer);
  return {
    articles: versions.flatMap(({article}) => (article ? Article.fromCloudFuncResult(article) : [])),
    userList: versions.flatMap(({creator}) => creator ?? []),
  };
});
export const fetchFeedArticleById = cloudCall('wexaFetchFeedArticleById');
export const recoverFeedVersion = cloudCall('wexaRecoverFeedVersion', (answer): {feed?: Feed; articleIds?: string[]} =>
  answer.feed ? {...parseParts(answer, 'feed'), articleIds: getIdArray(answer.feed.articles)} : {},
);
