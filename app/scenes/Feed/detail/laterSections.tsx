import type {ComponentType, Ref} from 'react';

/** Holds the place of a section whose page comes later: it takes its final props and draws nothing. */
const later =
  <P extends object>(): ComponentType<P> =>
  () =>
    null;

type Act = (...args: any[]) => unknown;

interface FeedActs {
  feedId: string;
  title?: string;
  activeUserId?: string;
  like?: Act;
  unlike?: Act;
  deleteComment?: Act;
  onOpenComment: Act;
  onOpenOperation: Act;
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

export const FeedReviews = later<
  FeedActs & {
    showReview: boolean;
    feedType?: string;
    reviews?: readonly object[];
    isCreator?: boolean;
    starDesc?: Iterable<object>;
    haveDeleteReviewPerm?: boolean;
    haveWriteReviewPerm?: boolean;
    isFeedRelaGroupEditor?: boolean;
    haveDeleteCommentPerm?: boolean;
    publishReview?: Act;
    deleteReview?: Act;
  }
>();

export interface CommentListHandle {
  onLoadMoreDatas(): void;
}

export const FeedComments = later<
  FeedActs & {
    showComment: boolean;
    commentCount?: number;
    feedType?: string;
    creatorId?: string;
    nickname?: string;
    isLoading: boolean;
    getListRef: (list: CommentListHandle | null) => void;
  }
>();

export interface CommentInputHandle {
  handleOpenCommentInput(parent: object): void;
}

export const CommentInputForm = later<{
  atGuideType: string;
  hideAtGuide?: boolean;
  publishComment?: Act;
  ref?: Ref<CommentInputHandle>;
}>();
