import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {RawFeed} from '@/packages/common/contract/feedShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import {count, id, rowsOf, take} from '@/packages/common/kinds';
import {Feed} from '../model/records/feed/Feed';
import {distinctUsers, membersByGroup, partsOf, statusRow} from './parts';

interface FeedPage {
  feedList: RawFeed[];
  /** The authors; a user's own lists come without. */
  userList?: RawUser[];
  totalCnt: number;
}

const feedPage = ({feedList, userList, totalCnt}: FeedPage) => ({
  feedList: rowsOf(feedList).map(Feed.fromCloudFuncResult),
  userList,
  totalCnt: take(count, totalCnt),
});

export const fetchTagFeeds = reading('wexaFetchTagFeeds', feedPage);
export const fetchUserFavFeeds = reading('wexaGetUserFavFeeds', feedPage);
export const fetchUserHomeworkFeeds = reading('wexaFetchUserHomeworkFeeds', feedPage);
export const fetchPrivacyFeeds = reading('wexaGetPrivacyFeeds', ({datas, totalCnt}) =>
  feedPage({feedList: datas, totalCnt}),
);

export const fetchUserDrafts = reading('wexaGetAllDrafts', ({datas, totalCnt}) => ({
  datas: rowsOf(datas).map(({type, status, parent, article}) => ({
    type,
    ...partsOf({status, feed: parent, article}, 'status', 'feed', 'article'),
  })),
  totalCnt: take(count, totalCnt),
}));

export const fetchUserFeeds = reading('wexaGetUserArticles');

export function parseIncomingUserFeeds({datas, totalCnt}: AnswerOf<'wexaGetUserArticles'>) {
  const rows = rowsOf(datas);
  return {
    feedList: rows.map(item => partsOf(item, 'status', 'feed')),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    totalCnt: take(count, totalCnt),
  };
}

/** What lies in an inbox, with the memberships of those who contributed to groups. */
export const fetchUserSocialStatuses = calling('wexaGetUserSocialStatus', answer => {
  const items = rowsOf(answer);
  return {
    feedList: items.map(statusRow),
    userList: distinctUsers(items.flatMap(({creator, contributor}) => [creator, contributor])),
    statusIds: items.flatMap(({status}) => id.read(status) ?? []),
    groupMembers: membersByGroup(items),
  };
});
