import type {CommonParams} from '@/packages/common/contract';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import type {FeedGroupRecord} from '@/packages/common/contract/feeds';
import type {Plain} from '@/packages/common/plain';
import type {BaseVersion} from '../feed/localDrafts';
import type {StoredDraft} from '../feed/storedDrafts';
import type {DraftFields} from '../records/feed/Draft';
import type {FeedFields} from '../records/feed/Feed';
import type {
  ArticleUpdate,
  DraftItem,
  FeedUpdate,
  ReviewUpdate,
  RewardEntry,
  StatusItem,
  StatusUpdate,
} from '../records/feed/FeedState';
import type {LikeDetail} from '../records/feed/LikeDetail';
import type {AtUser} from '../records/feed/Review';
import type {StatusMetadataFields} from '../records/feed/Status';

type PagingMode = CommonParams['pagingMode'];
type OperType = 'create' | 'update';

/** Lists may be immutable lists or arrays. */
type FeedAttributes = {[F in keyof FeedFields]?: FeedFields[F] | Plain<FeedFields>[F]};

interface ListPayloads {
  ADD_STATUSLIST_DATAS: {datas: StatusItem[]};
  ADD_FEEDLIST_DATAS: {feeds: (FeedUpdate | undefined)[]};
  ADD_FEED_INFOS: {feedList?: FeedUpdate[]};
  ADD_DRAFTLIST_DATAS: {userId: string; drafts: DraftItem[]};
}

interface LocalArticle {
  userId: string;
  feedId: string;
  article: ArticleUpdate;
  operType: OperType;
}

interface LocalReview extends LocalArticle {
  reviewId: string;
  /** If missing, the draft keeps its `textId`. */
  textId?: string;
  atUsers?: AtUser[];
  knownWords?: DraftFields['knownWords'];
}

interface DraftAnswer {
  operType: OperType;
  feedId: string;
  userId: string;
  /** The draft's `updatedAt` when its text was sent. If the draft has changed since, the newer text stays. */
  sentAt?: number;
  article?: ArticleUpdate;
  status?: StatusUpdate;
  /** The saved text still lacks pictures that are only on this device. */
  isPartial?: boolean;
}

interface DraftPayloads {
  CREATE_LOCAL_FEED: {userId: string; feed: FeedUpdate; article: ArticleUpdate; operType: OperType; textId?: string};
  UPDATE_LOCAL_FEED: LocalArticle & {textId?: string; baseVersion?: BaseVersion};
  UPDATE_LOCAL_FEED_DRAFT: LocalArticle & {
    isLocalFeed?: boolean;
    textId?: string;
    baseVersion?: BaseVersion;
    feed?: FeedUpdate;
  };
  /** Changes fields of a draft, but not its text. */
  UPDATE_DRAFT: {
    draftId: string;
    userId: string;
    fields: Partial<
      Pick<
        DraftFields,
        | 'textId'
        | 'savedAt'
        | 'publishedId'
        | 'sent'
        | 'syncFlag'
        | 'isLocalFeed'
        | 'parentOperType'
        | 'awaits'
        | 'knownTags'
        | 'knownTargets'
      >
    >;
  };
  /** The draft is based on an older version than the published article, so its author must choose one of the two. */
  ADD_PUBLISHED_CONFLICT: {draftId: string; userId: string; feed: FeedUpdate; article: ArticleUpdate};
  /** Restores drafts that were stored on the device. */
  RESTORE_DRAFTS: {userId: string; texts: StoredDraft[]};
  CREATE_LOCAL_REVIEW: {
    userId: string;
    feedId: string;
    review: ReviewUpdate;
    article: ArticleUpdate;
    operType: OperType;
    atUsers?: AtUser[];
    knownWords?: DraftFields['knownWords'];
  };
  UPDATE_LOCAL_REVIEW: LocalReview;
  /** `review` contains the chosen stars. It is missing if the review is already published. */
  UPDATE_LOCAL_REVIEW_DRAFT: LocalReview & {review?: ReviewUpdate};
  POST_FEED_DRAFT_SUCCESS: DraftAnswer & {draftArticleId?: string; feed?: FeedUpdate};
  /** `articleId` identifies the local article that the response replaces. */
  UPDATE_FEED_DRAFT_SUCCESS: DraftAnswer & {articleId?: string; feed?: FeedUpdate};
  POST_REVIEW_DRAFT_SUCCESS: DraftAnswer & {reviewId: string; draftArticleId?: string; review?: ReviewUpdate};
  UPDATE_REVIEW_DRAFT_SUCCESS: DraftAnswer & {reviewId: string; articleId?: string; review?: ReviewUpdate};
  RESOLVE_CONFLICT_DRAFT: {draftId: string; isChooseLocal?: boolean};
}

interface WithAuthor {
  /** The author. The response may arrive after he has signed out. */
  userId?: string;
}

interface PublishPayloads {
  UPDATE_FEED_SUCCESS: WithAuthor & {feed?: FeedUpdate; article?: ArticleUpdate; draftArticleId?: string};
  POST_REVIEW_SUCCESS: WithAuthor & {
    review: ReviewUpdate;
    feed?: FeedUpdate;
    article?: ArticleUpdate;
    status?: StatusUpdate;
    draftReviewId?: string;
    draftArticleId?: string;
  };
  UPDATE_REVIEW_SUCCESS: WithAuthor & {
    review?: ReviewUpdate;
    feed?: FeedUpdate;
    article?: ArticleUpdate;
    draftArticleId?: string;
  };
}

interface DetailPayloads {
  ADD_FEED_DETAIL: {
    feedId: string;
    feedDetail: {
      feed?: FeedUpdate;
      currArticle?: ArticleUpdate;
      likeUsers?: string[];
      favUsers?: string[];
      draft?: ArticleUpdate;
    };
  };
  ADD_FEED_REVIEWS: {
    feedId: string;
    reviews?: {review: ReviewUpdate; article?: ArticleUpdate}[];
    /** There is only one review in `reviews`; the other reviews of the feed stay. */
    isSingle?: boolean;
  };
  ADD_FEED_HIS_ARTICLES: {feedId: string; articles: ArticleUpdate[]};
  ADD_FEED_ARTICLE_BY_ID: {article: ArticleUpdate};
  RECOVER_FEED_VERSION: {feed?: FeedUpdate; articleIds: string[]};
  INCR_FEED_READ_COUNT: {feedId: string; readCount: number};
}

interface ContributionPayloads {
  ADD_FEED_CONTRIBUTE_GROUPS: {feedId: string; contributeRecords: Partial<FeedGroupRecord>[]};
  REMOVE_FEED_CONTRIBUTE_RECORD: {feedId: string; groupId: string};
  ADD_POSTED_GROUPS: {feedId: string; groupIds: string[]};
  REMOVE_POSTED_GROUPS: {feedId: string; groupIds: string[]};
  UPDATE_FEED_RELA_GROUP_EDITORS: {feedId?: string; userId?: string; hasWriteReviewPerm?: boolean};
  UPDATE_FEED_RELA_GROUP_RECORDS: {feedId?: string; userId?: string; hasGroupRecordPermission?: boolean};
  /** The metadata is found by its own id, or by the id of its status. */
  UPDATE_SOCIAL_STATUS_METADATA: {metadataId?: string; statusId?: string; props: Partial<StatusMetadataFields>};
  UPDATE_SOCIAL_STATUS_METADATA_TYPE: {
    metadataId?: string;
    type?: 'recommend' | 'unRecommend';
    recommendMsg?: string;
  };
}

interface SocialPayloads {
  POST_DELUXE_LIKE_SUCCESS: {feedId: string; likeDetail: LikeDetail};
  ADD_FEED_DELUXE_LIKE_COUNT_DETAIL: {
    feedId: string;
    userIds?: string[];
    userCount?: number;
    giftCountDetail?: GiftCounts;
  };
  ADD_FEED_DELUXE_LIKE_DETAILS: {
    feedId: string;
    likeDetails: LikeDetail[];
    pagingMode?: PagingMode;
    userId?: string;
    userCount?: number;
    giftCountDetail?: GiftCounts;
  };
  ADD_FEED_REWARD_RECORD: {feedId: string; datas: RewardEntry[]; pagingMode?: PagingMode; totalCnt?: number};
  UPDATE_FEED_ATTRS_SUCCESS: {feedId: string; attrs: FeedAttributes};
  /** Without `tags` the feed keeps its tags. Without `ctrbTags` its `ctrbTags` become empty. */
  UPDATE_FEED_TAGS: {feedId: string; tags?: string[]; ctrbTags?: string[]};
}

declare module '@/packages/common/actions' {
  interface ActionPayloads
    extends ListPayloads,
      DraftPayloads,
      PublishPayloads,
      DetailPayloads,
      ContributionPayloads,
      SocialPayloads {}
}
