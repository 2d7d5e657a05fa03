import {memoized} from '@/packages/common/memoized';
import {type Plain, plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, userDetailById, userInfoById} from '@/packages/user/selectors/session';
import type {Feed, FeedFields} from '../records/feed/Feed';
import type {StatusFields} from '../records/feed/Status';
import {formatDateTime} from '../utils/dateFormat';
import {feedById, statusById, statusMetadataById} from './lookups';

export type PlainFeed = Plain<FeedFields>;

export const userInfoOf = (state: RootState, userId: string | undefined): UserInfoFields =>
  plain(userInfoById(state, userId));
export const userDetailOf = (state: RootState, userId: string | undefined): UserDetailFields =>
  plain(userDetailById(state, userId));

/** Whether the current user (`viewerId`) is the author of a feed or review, and whether he likes it. */
export const viewerFlags = (
  viewerId: string | undefined,
  {creatorId, likeUsers}: Pick<Feed, 'creatorId' | 'likeUsers'>,
) => ({
  activeUserId: viewerId,
  isCreator: Boolean(creatorId) && creatorId === viewerId,
  likeFlag: viewerId !== undefined && likeUsers.includes(viewerId),
});

/** Like `viewerFlags`, with the formatted time and `favFlag`. */
export const feedFlags = (viewerId: string | undefined, feed: Feed) => ({
  formatPubTime: formatDateTime(feed.pubTime || feed.createdAt),
  favFlag: viewerId !== undefined && feed.favUsers.includes(viewerId),
  ...viewerFlags(viewerId, feed),
});

/** A feed as the rows of lists show it. */
export const feedDisplayInfoById = memoized((state, feedId?: string) => {
  const feed = feedById(state, feedId);
  return {
    pubTime: feed.pubTime,
    ...feedFlags(activeUserId(state), feed),
    feed: plain<PlainFeed>(feed),
    creator: userInfoOf(state, feed.creatorId),
    creatorDetail: userDetailOf(state, feed.creatorId),
  };
});

/** Like `feedDisplayInfoById`, but with the fields of the feed at the top level. */
export const feedBaseInfoById = memoized((state, feedId?: string) => {
  const feed = feedById(state, feedId);
  const creator = userInfoOf(state, feed.creatorId);
  return {
    avatar: creator.avatar,
    nickname: creator.nickname,
    creator,
    creatorDetail: userDetailOf(state, feed.creatorId),
    ...plain<PlainFeed>(feed),
    ...feedFlags(activeUserId(state), feed),
  };
});

export type FeedBaseInfo = ReturnType<typeof feedBaseInfoById>;

interface StatusDetail extends StatusFields {
  formatPubTime: string;
  applyStatus?: string;
  applyRemark?: string;
  approverInfo: Partial<UserInfoFields>;
  feedInfo: Partial<FeedBaseInfo>;
  creator: UserInfoFields;
}

/** A contribution or request with its state, its article and the user who decided on it. */
export const statusDetailById = memoized((state, statusId?: string): StatusDetail => {
  const status = statusById(state, statusId);
  const {applyStatus, applyRemark, approverId, contentType, contentId} = statusMetadataById(state, status.metadataId);
  return {
    ...plain<StatusFields>(status),
    formatPubTime: formatDateTime(status.createdAt),
    applyStatus,
    applyRemark,
    approverInfo: approverId ? userInfoOf(state, approverId) : {},
    feedInfo: contentType === 'feed' ? feedBaseInfoById(state, contentId) : {},
    creator: userInfoOf(state, status.source),
  };
});
