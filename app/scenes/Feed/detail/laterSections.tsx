import type {ComponentType, Ref} from 'react';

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

export interface CommentInputHandle {
  handleOpenCommentInput(parent: object): void;
}

export const CommentInputForm = later<{
  atGuideType: string;
  hideAtGuide?: boolean;
  publishComment?: Act;
  ref?: Ref<CommentInputHandle>;
}>();
