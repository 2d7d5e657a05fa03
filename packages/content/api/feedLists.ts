import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {RawFeed} from '@/packages/common/contract/feedShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import {count, id, parse, rowsOf} from '@/packages/common/schemas';
import {Feed} from '../model/records/feed/Feed';
import {distinctUsers, membersByGroup, parseParts, parseStatusRow} from './parts';

interface FeedPage {
  feedList: RawFeed[];
  /** The authors. Missing in lists of a user's own feeds. */
  userList?: RawUser[];
  totalCnt: number;
}

const feedPage = ({feedList, userList, totalCnt}: FeedPage) => ({
  feedList: rowsOf(feedList).map(Feed.fromCloudFuncResult),
  userList,
  totalCnt: parse(count, totalCnt),
});

export const fetchTagFeeds = createCacheableCall('wexaFetchTagFeeds', feedPage);
export const fetchUserFavFeeds = createCacheableCall('wexaGetUserFavFeeds', feedPage);
export const fetchUserHomeworkFeeds = createCacheableCall('wexaFetchUserHomeworkFeeds', feedPage);
export const fetchPrivacyFeeds = createCacheableCall('wexaGetPrivacyFeeds', ({datas, totalCnt}) =>
  feedPage({feedList: datas, totalCnt}),
);

export const fetchUserDrafts = createCacheableCall('wexaGetAllDrafts', ({datas, totalCnt}) => ({
  datas: rowsOf(datas).map(({type, status, parent, article}) => ({
    type,
    ...parseParts({status, feed: parent, article}, 'status', 'feed', 'article'),
  })),
  totalCnt: parse(count, totalCnt),
}));

export const fetchUserFeeds = createCacheableCall('wexaGetUserArticles');

export function parseIncomingUserFeeds({datas, totalCnt}: AnswerOf<'wexaGetUserArticles'>) {
  const rows = rowsOf(datas);
  return {
    feedList: rows.map(item => parseParts(item, 'status', 'feed')),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    totalCnt: parse(count, totalCnt),
  };
}

/** The entries of an inbox. `groupMembers` has the authors' memberships by group id. */
export const fetchUserSocialStatuses = createCloudCall('wexaGetUserSocialStatus', answer => {
  const items = rowsOf(answer);
  return {
    feedList: items.map(parseStatusRow),
    userList: distinctUsers(items.flatMap(({creator, contributor}) => [creator, contributor])),
    statusIds: items.flatMap(({status}) => id.read(status) ?? []),
    groupMembers: membersByGroup(items),
  };
});
