import type {CommentFields} from '../records/comment';
import type {
  ArticleUpdate,
  FeedUpdate,
  ReviewUpdate,
  StatusMetadataUpdate,
  StatusUpdate,
} from '../records/feed/FeedState';

/** The response to a like or unlike: the liked object with its new `likeCount`. */
export interface LikeResult {
  parentId: string;
  parentType: string;
  activeUser: string;
  status?: StatusUpdate;
  feed?: FeedUpdate;
  review?: ReviewUpdate;
  comment?: Partial<CommentFields>;
}

// Actions that several content slices handle.
declare module '@/packages/common/actions' {
  interface ActionPayloads {
    DELETE_FEEDS: {feedIds: string[]; creatorIds?: (string | undefined)[]; userId?: string};
    /**
     * Deletes a draft on this device. After a save, dispatch it after `POST_FEED_DRAFT_SUCCESS`, which still reads the
     * draft.
     */
    DELETE_LOCAL_DRAFT: {draftId?: string; userId: string};
    POST_FEED_SUCCESS: {
      feed?: FeedUpdate;
      article?: ArticleUpdate;
      status?: StatusUpdate;
      userId?: string;
      draftFeedId?: string;
      draftArticleId?: string;
    };
    ADD_FEED_REVIEW_DRAFT: {feedId: string; userId: string; review: ReviewUpdate; article: ArticleUpdate};
    DELETE_REVIEW_SUCCESS: {reviewId: string; userId: string; score?: number; feedId?: string};
    ADD_FEED_FAV: {userId: string; feedId: string};
    DELETE_FEED_FAV: {userId: string; feedId: string};
    POST_LIKE_SUCCESS: LikeResult;
    POST_UNLIKE_SUCCESS: LikeResult;
    ADD_USER_GROUP_HOMEWORK_FEED: {
      userId: string;
      groupId: string;
      statusId: string;
      feedId: string;
      dataType: string;
      statusMetadata?: StatusMetadataUpdate;
    };
    APPROVE_APPLY: {statusId: string; operType: 'APPROVE' | 'REJECT'; groupId?: string; statusType?: string};
  }
}
