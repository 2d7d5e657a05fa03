import {createCloudCall} from '@/packages/common/cloud/calls';
import {getIdArray} from '@/packages/common/objectIds';
import {rowsOf} from '@/packages/common/schemas';
import {Article} from '../model/records/feed/Article';
import type {Feed} from '../model/records/feed/Feed';
import {parseParts} from './parts';

export const updateFeedTags = createCloudCall('wexaUpdateFeedTags');
export const changeFeedCategory = createCloudCall('wexaChangeFeedCategory');
export const deleteFeed = createCloudCall('wexaDeleteFeed');
export const destroyFeed = createCloudCall('wexaDestroyFeed');
export const handleFeedLock = createCloudCall('wexaHandleFeedLock');
export const getFeedLock = createCloudCall('wexaGetFeedLock');

/** All versions of a text, with their authors. */
export const fetchFeedHisArticles = createCloudCall('wexaFetchFeedHisArticles', answer => {
  const versions = rowsOf(answer);
  return {
    articles: versions.flatMap(({article}) => (article ? Article.fromCloudFuncResult(article) : [])),
    userList: versions.flatMap(({creator}) => creator ?? []),
  };
});
export const fetchFeedArticleById = createCloudCall('wexaFetchFeedArticleById');
export const recoverFeedVersion = createCloudCall(
  'wexaRecoverFeedVersion',
  (answer): {feed?: Feed; articleIds?: string[]} =>
    answer.feed ? {...parseParts(answer, 'feed'), articleIds: getIdArray(answer.feed.articles)} : {},
);
