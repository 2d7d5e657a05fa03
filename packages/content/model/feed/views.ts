import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, userDetailById, userInfoById} from '@/packages/user/selectors/session';
import type {Feed, FeedFields} from '../records/feed/Feed';
import type {StatusFields} from '../records/feed/Status';
import {formatMinute} from '../utils/dateFormat';
import type {PlainForm} from '../utils/plainForm';
import {remembered} from '../utils/remembered';
import {feedById, statusById, statusMetadataById} from './lookups';

export type PlainFeed = PlainForm<FeedFields>;

export const infoOf = (state: RootState, userId: string | undefined): UserInfoFields =>
  plain(userInfoById(state, userId));
export const detailOf = (state: RootState, userId: string | undefined): UserDetailFields =>
  plain(userDetailById(state, userId));

/** What a feed or review is to the active user. */
export const viewerFlags = (
  viewerId: string | undefined,
  {creatorId, likeUsers}: Pick<Feed, 'creatorId' | 'likeUsers'>,
) => ({
  activeUserId: viewerId,
  isCreator: Boolean(creatorId) && creatorId === viewerId,
  likeFlag: viewerId !== undefined && likeUsers.includes(viewerId),
});

/** The same for a feed, with its time as it is shown. */
export const feedFlags = (viewerId: string | undefined, feed: Feed) => ({
  formatPubTime: formatMinute(feed.pubTime || feed.createdAt),
  favFlag: viewerId !== undefined && feed.favUsers.includes(viewerId),
  ...viewerFlags(viewerId, feed),
});

const buildDisplay = (feed: Feed, creator: UserInfoFields, creatorDetail: UserDetailFields, viewerId?: string) => ({
  pubTime: feed.pubTime,
  ...feedFlags(viewerId, feed),
  feed: plain<PlainFeed>(feed),
  creator,
  creatorDetail,
});

const displays = remembered<ReturnType<typeof buildDisplay>>();

export type FeedDisplayInfo = ReturnType<typeof buildDisplay>;

/** What a row of a list shows of a feed. */
export function feedDisplayInfoById(state: RootState, feedId: string | undefined): FeedDisplayInfo {
  const feed = feedById(state, feedId);
  const from = [infoOf(state, feed.creatorId), detailOf(state, feed.creatorId), activeUserId(state)] as const;
  return displays(feed, from, () => buildDisplay(feed, ...from));
}

const buildBase = (feed: Feed, creator: UserInfoFields, creatorDetail: UserDetailFields, viewerId?: string) => ({
  avatar: creator.avatar,
  nickname: creator.nickname,
  creator,
  creatorDetail,
  ...plain<PlainFeed>(feed),
  ...feedFlags(viewerId, feed),
});

const bases = remembered<ReturnType<typeof buildBase>>();

export type FeedBaseInfo = ReturnType<typeof buildBase>;

/** The same in one object. */
export function feedBaseInfoById(state: RootState, feedId: string | undefined): FeedBaseInfo {
  const feed = feedById(state, feedId);
  const from = [infoOf(state, feed.creatorId), detailOf(state, feed.creatorId), activeUserId(state)] as const;
  return bases(feed, from, () => buildBase(feed, ...from));
}

interface StatusDetail extends StatusFields {
  formatPubTime: string;
  applyStatus?: string;
  applyRemark?: string;
  approverInfo: Partial<UserInfoFields>;
  feedInfo: Partial<FeedBaseInfo>;
  creator: UserInfoFields;
}

const statusDetails = remembered<StatusDetail>();
const nothing = {};

/** A contribution or application: how it stands, who decided, and about what. */
export function statusDetailById(state: RootState, statusId: string | undefined): StatusDetail {
  const status = statusById(state, statusId);
  const {applyStatus, applyRemark, approverId, contentType, contentId} = statusMetadataById(state, status.metadataId);
  const approverInfo = approverId ? infoOf(state, approverId) : nothing;
  const feedInfo = contentType === 'feed' ? feedBaseInfoById(state, contentId) : nothing;
  const creator = infoOf(state, status.source);
  return statusDetails(status, [applyStatus, applyRemark, approverInfo, feedInfo, creator], () => ({
    ...plain<StatusFields>(status),
    formatPubTime: formatMinute(status.createdAt),
    applyStatus,
    applyRemark,
    approverInfo,
    feedInfo,
    creator,
  }));
}
