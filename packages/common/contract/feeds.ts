import type {DailyIssue} from './daily';
import type {
  At,
  FeedCategory,
  Gift,
  GiftCounts,
  Paging,
  RawArticle,
  RawComment,
  RawFeed,
  RawFeedLight,
  RawLikeDetail,
  RawReview,
  RawStatus,
  TimelineEntry,
} from './feedShapes';
import type {RawUser, RawUserDetail, Unread} from './shapes';

/** What each gift is called, and what it costs in points; the article counts as liked by as much. */
export const GIFTS: Record<Gift, {name: string; point: number}> = {
  heart: {name: '小心心', point: 1},
  flower: {name: '小红花', point: 5},
  dog: {name: '柯基犬', point: 50},
};

/** Articles of these categories have no other tags. */
export const FIXED_TAGS: {[category in FeedCategory]?: string[]} = {noticeFeed: ['通知'], reprintFeed: ['转载']};

type OfFeed = {
  feedId: string;
};

export interface FeedGroupRecord {
  groupId: string;
  groupName: string;
  groupSubType: string;
  contributeTime: string;
  recommendMsg?: string;
}

interface RewardRow {
  id: string;
  user: RawUser;
  createdAt: string;
  /** In cents; only to the author. */
  amount?: number;
}

export interface Ratout {
  /** The report's id. */
  metadataId: string;
  approving: boolean;
  approverName?: string;
  type: string;
  typeLabel: string;
  reason: string;
  createdAt: string;
}

/** An article and what stands around it. Errors 101 and 10002 say that the feed is gone. */
export interface FeedReadingFunctions {
  wexaFetchFeedContentSimple: {params: OfFeed; answer: {feed: RawFeedLight; currArticle: RawArticle}};
  /** Counts a reading. */
  wexaFetchFeedContent: {
    params: OfFeed & {activeUser?: string; commentCount?: number; loadCommentFlag?: boolean};
    answer: {
      feed: RawFeed;
      currArticle: RawArticle;
      likeUsers: string[];
      favUsers: string[];
      creator: RawUser;
      creatorDetail: RawUserDetail;
      point?: number;
      /** The caller's own unpublished text of this feed. */
      draft?: RawArticle;
    };
  };
  wexaIncrFeedReadCount: {params: OfFeed; answer: {readCount: number}};
  /** All at once; `comments` are the three newest of each. */
  wexaFetchFeedReviews: {
    params: OfFeed & {articleRequired: true; commentCount?: number};
    answer: {datas: {review: RawReview; article: RawArticle; comments: RawComment[]}[]; userList: RawUser[]};
  };
  wexaGetAllReviews: {params: {}; answer: {reviewList: RawReview[]}};
  wexaFetchFeedContributeGroups: {
    params: OfFeed & {currentUserId?: string};
    answer: {datas: FeedGroupRecord[]; hasWriteReviewPerm: boolean; hasGroupRecordButtonPermission: boolean};
  };
  wexaFetchFeedDeluxeLikeCountDetail: {
    params: OfFeed;
    /** Givers, the latest first. */
    answer: {userList: RawUser[]; userCount: number; giftCountDetail: GiftCounts};
  };
  wexaFetchFeedDeluxeLikeDetails: {
    params: Paging & OfFeed;
    answer: {likeDetails: RawLikeDetail[]; userList: RawUser[]; totalCnt: number; rewardAmount: number};
  };
  wexaFetchFeedRewardList: {
    params: Paging & OfFeed;
    answer: {datas: RewardRow[]; totalCnt: number; rewardAmount: number};
  };
  /** `code` 1: the caller may handle reports. */
  wexaFetchFeedRatout: {params: OfFeed; answer: {code: 0 | 1; ratouts: Ratout[]}};
}

/** Who does it, and with what: for the notice that its author gets. */
type ForNotice = {
  userId?: string;
  nickname?: string;
  avatar?: string;
  feedCreator?: string;
  title?: string;
  feedType?: string;
};

type Liked = ForNotice & {
  parentId: string;
  parentType: 'feed' | 'review' | 'comment' | 'dailyReport';
  feedId?: string;
  // What a comment or review stands under.
  superParentType?: string;
  superParentId?: string;
  superParentAbs?: string;
  superParentSubType?: string;
  superParentName?: string;
};

/** What was liked, as it is now. */
type LikeAnswer = {parent: RawFeed | RawReview | RawComment | DailyIssue; status?: RawStatus};

/** What readers do with an article. */
export interface FeedReactionFunctions {
  wexaPostLike: {params: Liked; answer: LikeAnswer};
  wexaPostUnlike: {params: Liked; answer: LikeAnswer};
  wexaPostDeluxeLike: {
    params: OfFeed & ForNotice & {gift: Gift};
    /** `cosumePoint` is negative: it is added to the points held. */
    answer: {likeDetail: RawLikeDetail; userCount: number; giftCountDetail: GiftCounts; cosumePoint: number};
  };
  wexaAddFeedFav: {params: OfFeed & ForNotice; answer: {code: 0; point?: number}};
  wexaDeleteFeedFav: {params: OfFeed & ForNotice; answer: {code: 0}};
  wexaShareFeed: {params: OfFeed; answer: {point?: number}};
  wexaRepostFeed: {
    params: OfFeed & {
      message: string;
      syncToCommentFlag: boolean;
      atUsers: At[];
      groupId?: string;
      repostType?: 'activity';
    };
    answer: {code: 0; message?: string; status: TimelineEntry};
  };
}

/** Versions of an article, its place and its end. */
export interface FeedCareFunctions {
  wexaUpdateFeed: {
    params: OfFeed & {privacy: false; tags: string[]; ctrbTags: string[]; pubTime: string | number | Date};
    answer: {point?: number; toastText?: string};
  };
  wexaUpdateFeedTags: {params: OfFeed & {ctrbTags: string[]; tags?: string[]; isGlobal?: boolean}; answer: Unread};
  wexaChangeFeedCategory: {params: OfFeed & {category: FeedCategory}; answer: {code: 0}};
  wexaDeleteFeed: {
    /** 0, the default, removes the feed; 2 removes its text only. */
    params: OfFeed & {active?: 0 | 2; deleteTimelineFlag?: boolean; groupId?: string; userId?: string};
    answer: {statusId?: string; isDestroy?: boolean; feed?: RawFeedLight};
  };
  wexaDestroyFeed: {params: OfFeed & {creatorId: string}; answer: Unread};
  wexaFetchFeedHisArticles: {params: OfFeed; answer: {article: RawArticle; creator: RawUser}[]};
  wexaFetchFeedArticleById: {params: OfFeed & {articleId: string}; answer: RawArticle};
  wexaRecoverFeedVersion: {params: OfFeed & {articleId: string}; answer: {feed: RawFeed}};
  wexaHandleFeedLock: {params: OfFeed & {lockType: 'lock' | 'unlock'}; answer: Unread};
  /** Who is editing. */
  wexaGetFeedLock: {params: OfFeed; answer: {[userId: string]: true}};
}
