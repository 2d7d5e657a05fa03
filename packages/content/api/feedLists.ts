import type {AnswerOf} from '@/packages/common/contract';
import type {RawFeed} from '@/packages/common/contract/feedShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import {Feed} from '../model/records/feed/Feed';
import {GroupMember} from '../model/records/group/GroupMember';
import {calling, reading} from './calls';
import {distinctUsers, partsOf, statusRow} from './parts';

interface FeedPage {
  feedList: RawFeed[];
  /** The authors; a user's own lists come without. */
  userList?: RawUser[];
  totalCnt: number;
}

const feedPage = ({feedList, userList, totalCnt}: FeedPage) => ({
  feedList: feedList.map(Feed.fromCloudFuncResult),
  userList,
  totalCnt,
});

export const fetchTagFeeds = reading('wexaFetchTagFeeds', feedPage);
export const fetchUserFavFeeds = reading('wexaGetUserFavFeeds', feedPage);
export const fetchUserHomeworkFeeds = reading('wexaFetchUserHomeworkFeeds', feedPage);
export const fetchPrivacyFeeds = reading('wexaGetPrivacyFeeds', ({datas, totalCnt}) =>
  feedPage({feedList: datas, totalCnt}),
);

export const fetchUserDrafts = reading('wexaGetAllDrafts', ({datas, totalCnt}) => ({
  datas: datas.map(({type, status, parent, article}) => ({
    type,
    ...partsOf({status, feed: parent, article}, 'status', 'feed', 'article'),
  })),
  totalCnt,
}));

export const fetchUserFeeds = reading('wexaGetUserArticles');

export const parseIncomingUserFeeds = ({datas, totalCnt}: AnswerOf<'wexaGetUserArticles'>) => ({
  feedList: datas.map(item => partsOf(item, 'status', 'feed')),
  userList: distinctUsers(datas.map(({creator}) => creator)),
  totalCnt,
});

/** What lies in an inbox, with the memberships of those who contributed to groups. */
export const fetchUserSocialStatuses = calling('wexaGetUserSocialStatus', items => {
  const groupMembers: {[groupId: string]: GroupMember[]} = {};
  for (const {group, groupMember} of items) {
    if (!group || !groupMember) continue;
    groupMembers[group.objectId] ??= [];
    groupMembers[group.objectId].push(GroupMember.fromCloudFuncResult(groupMember));
  }
  return {
    feedList: items.map(statusRow),
    userList: distinctUsers(items.flatMap(({creator, contributor}) => [creator, contributor])),
    statusIds: items.flatMap(({status}) => status?.objectId ?? []),
    groupMembers,
  };
});
