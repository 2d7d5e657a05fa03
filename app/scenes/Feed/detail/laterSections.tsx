import type {ComponentType} from 'react';

/** Holds the place of a section whose page comes later: it takes its final props and draws nothing. */
const later =
  <P extends object>(): ComponentType<P> =>
  () =>
    null;

type Act = (...args: any[]) => unknown;

/** Actions that the container gives once they are there. */
export interface LaterActions {
  approveApply?: Act;
}

export const FeedGifts = later<{
  feedId: string;
  title?: string;
  abstract?: string;
  likeDegree?: number;
  activeUserInfo?: object;
  activeUserDetail?: object;
  activeUserId?: string;
  creatorId?: string;
  giftCountDetail?: object;
  likeUserCount?: number;
  likeUserList?: readonly object[];
  postDeluxeLike?: Act;
  fetchFeedDeluxeLikeCountDetail?: Act;
}>();

export const FeedAuditBar = later<{
  isShow: boolean;
  groupType?: string;
  groupId?: string;
  groupName?: string;
  approveApply?: Act;
  statusId?: string;
  applyType?: string;
  hideAudit: () => void;
}>();
