import type {FeedCategory, FeedType, Mention, RawArticle, RawFeed, RawReview, RawStatus} from './feedShapes';
import type {EmptyResponse} from './shapes';

type OperType = 'create' | 'update';
type PostType = 'direct' | 'fromDraft';

type FeedText = {
  feedType: FeedType;
  title: string;
  abstract: string;
  content: string;
  wordCount: number;
  cover: string;
  tags: string[];
  ctrbTags: string[];
  /** '' stands for "originalFeed". */
  category: FeedCategory | '';
  feedId?: string;
  articleId?: string;
  isLocalFeed?: boolean;
  images?: unknown;
};

type ReviewText = {
  feedId: string;
  reviewId?: string;
  articleId?: string;
  operType: OperType;
  content: string;
  abstract: string;
  /** 1 to 5. */
  reviewScore: number;
  atUsers: Mention[];
};

/** Articles, reviews and their drafts. */
export interface PublishingFunctions {
  wexaPostFeed: {
    params: FeedText & {
      operType: OperType;
      postType: PostType;
      isDraft: boolean;
      subCategory?: string;
      isGlobal: boolean;
      privacy?: boolean;
    };
    /** `toastText` replaces the client's own success message. */
    answer: {feed: RawFeed; article: RawArticle; status?: RawStatus; point?: number; toastText?: string};
  };
  wexaPostFeedDraft: {
    params: FeedText & {draftOperType: OperType; operType: OperType; statusId?: string; userId?: string};
    answer: {feed: RawFeed; article: RawArticle; status: RawStatus};
  };
  wexaDeleteDraft: {
    /** `parentId` is the feed's id, also for the draft of a review. */
    params: {parentId: string; parentType: 'feed' | 'review'; statusId?: string; articleId?: string};
    answer: EmptyResponse;
  };
  wexaPostReview: {
    params: ReviewText & {
      postType: PostType;
      feedType: FeedType;
      title: string;
      repostFlag: boolean;
      // The reviewer, for the notice to the article's author.
      userId?: string;
      nickname?: string;
      avatar?: string;
    };
    answer: {review: RawReview; article: RawArticle; feed: RawFeed; status?: RawStatus; point?: number};
  };
  wexaDeleteReview: {
    params: {reviewId: string; feedId: string};
    /** The article's average stars without this review. */
    answer: {score: number};
  };
  wexaPostReviewDraft: {params: ReviewText; answer: {review: RawReview; article: RawArticle; status?: RawStatus}};
  wexaFetchFeedReviewDraft: {
    params: {feedId: string; userId?: string};
    answer: {review?: RawReview; article?: RawArticle};
  };
}
