import type {CommonParams} from '@/packages/common/contract';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import type {FeedGroupRecord} from '@/packages/common/contract/feeds';
import type {Plain} from '@/packages/common/plain';
import type {KeptText} from '../feed/keptTexts';
import type {TextVersion} from '../feed/localDrafts';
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

/** Lists may come as arrays. */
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
  /** Absent when the draft keeps its own. */
  textId?: string;
  atUsers?: AtUser[];
  knownWords?: DraftFields['knownWords'];
}

interface DraftAnswer {
  operType: OperType;
  feedId: string;
  userId: string;
  /** The draft's `updatedAt` when its text was sent: what was written since then stays. */
  sentAt?: number;
  article?: ArticleUpdate;
  status?: StatusUpdate;
  /** Pictures of this device are still to follow. */
  isPartial?: boolean;
}

interface DraftPayloads {
  CREATE_LOCAL_FEED: {userId: string; feed: FeedUpdate; article: ArticleUpdate; operType: OperType; textId?: string};
  UPDATE_LOCAL_FEED: LocalArticle & {textId?: string; basis?: TextVersion};
  UPDATE_LOCAL_FEED_DRAFT: LocalArticle & {
    isLocalFeed?: boolean;
    textId?: string;
    basis?: TextVersion;
    feed?: FeedUpdate;
  };
  /** What becomes known of a draft without its text. */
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
      >
    >;
  };
  /** An article was published that its draft here doesn't go on from. */
  ADD_PUBLISHED_RIVAL: {draftId: string; userId: string; feed: FeedUpdate; article: ArticleUpdate};
  /** Drafts that the device kept, with what belongs to them. */
  RESTORE_DRAFTS: {userId: string; texts: KeptText[]};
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
  /** `review` brings the stars that were chosen, of a review that isn't published yet. */
  UPDATE_LOCAL_REVIEW_DRAFT: LocalReview & {review?: ReviewUpdate};
  POST_FEED_DRAFT_SUCCESS: DraftAnswer & {draftArticleId?: string; feed?: FeedUpdate};
  /** `articleId` is the local text that the answer replaces. */
  UPDATE_FEED_DRAFT_SUCCESS: DraftAnswer & {articleId?: string; feed?: FeedUpdate};
  POST_REVIEW_DRAFT_SUCCESS: DraftAnswer & {reviewId: string; draftArticleId?: string; review?: ReviewUpdate};
  UPDATE_REVIEW_DRAFT_SUCCESS: DraftAnswer & {reviewId: string; articleId?: string; review?: ReviewUpdate};
  RESOLVE_CONFLICT_DRAFT: {draftId: string; isChooseLocal?: boolean};
}

interface Written {
  /** Whose text it is: an answer may come when he has signed out. */
  userId?: string;
}

interface PublishPayloads {
  UPDATE_FEED_SUCCESS: Written & {feed?: FeedUpdate; article?: ArticleUpdate; draftArticleId?: string};
  POST_REVIEW_SUCCESS: Written & {
    review: ReviewUpdate;
    feed?: FeedUpdate;
    article?: ArticleUpdate;
    status?: StatusUpdate;
    draftReviewId?: string;
    draftArticleId?: string;
  };
  UPDATE_REVIEW_SUCCESS: Written & {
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
    /** One review that was opened by itself: the others of the feed stay. */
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
  /** The metadata is named by its own id or by that of its status. */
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
  /** Without `ctrbTags` the feed loses those that it has. */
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
