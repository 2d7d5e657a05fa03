import type {ComponentType} from 'react';

/** Holds the place of a section whose page comes later: it takes its final props and draws nothing. */
const later =
  <P extends object>(): ComponentType<P> =>
  () =>
    null;

type Act = (...args: any[]) => unknown;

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
