import {calling} from '@/packages/common/cloud/calls';
import {rowsOf} from '@/packages/common/kinds';
import {getIdArray} from '@/packages/common/objectIds';
import {Article} from '../model/records/feed/Article';
import type {Feed} from '../model/records/feed/Feed';
import {partsOf} from './parts';

export const updateFeedTags = calling('wexaUpdateFeedTags');
export const changeFeedCategory = calling('wexaChangeFeedCategory');
export const deleteFeed = calling('wexaDeleteFeed');
export const destroyFeed = calling('wexaDestroyFeed');
export const handleFeedLock = calling('wexaHandleFeedLock');
export const getFeedLock = calling('wexaGetFeedLock');

/** The versions of a text, with those who wrote them. */
export const fetchFeedHisArticles = calling('wexaFetchFeedHisArticles', answer => {
  const versions = rowsOf(answer);
  return {
    articles: versions.flatMap(({article}) => (article ? Article.fromCloudFuncResult(article) : [])),
    userList: versions.flatMap(({creator}) => creator ?? []),
  };
});
export const fetchFeedArticleById = calling('wexaFetchFeedArticleById');
export const recoverFeedVersion = calling('wexaRecoverFeedVersion', (answer): {feed?: Feed; articleIds?: string[]} =>
  answer.feed ? {...partsOf(answer, 'feed'), articleIds: getIdArray(answer.feed.articles)} : {},
);
