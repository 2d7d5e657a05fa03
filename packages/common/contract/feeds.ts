import type {DailyIssue} from './daily';
import type {
  FeedCategory,
  Gift,
  GiftCounts,
  Mention,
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
import type {EmptyResponse, RawUser, RawUserDetail} from './shapes';

/** The name and price (in points) of each gift. The article's `likeDegree` grows by the price. */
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

/** A group that contains the article. */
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
  /** In cents; sent to the author only. */
  amount?: number;
}

export interface ArticleReport {
  /** The report's id. */
  metadataId: string;
  approving: boolean;
  approverName?: string;
  type: string;
  typeLabel: string;
  reason: string;
  createdAt: string;
}

/** An article with its reviews, gifts and reports. Errors 101 and 10002: the article was deleted. */
export interface FeedReadingFunctions {
  wexaFetchFeedContentSimple: {params: OfFeed; answer: {feed: RawFeedLight; currArticle: RawArticle}};
  /** Adds 1 to the article's `readCount`. */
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
      /** The caller's own unpublished version. */
      draft?: RawArticle;
    };
  };
  wexaIncrFeedReadCount: {params: OfFeed; answer: {readCount: number}};
  /** All reviews at once, each with its three newest comments. */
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
    /** `userList`: the users who gave a gift or a tip, the latest first. */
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
  wexaFetchFeedRatout: {params: OfFeed; answer: {code: 0 | 1; ratouts: ArticleReport[]}};
}

/** The caller and the article, for the notice to its author. */
type NoticeData = {
  userId?: string;
  nickname?: string;
  avatar?: string;
  feedCreator?: string;
  title?: string;
  feedType?: string;
};

type LikeParams = NoticeData & {
  parentId: string;
  parentType: 'feed' | 'review' | 'comment' | 'dailyReport';
  feedId?: string;
  // The following fields describe the object to which a liked comment or review belongs.
  superParentType?: string;
  superParentId?: string;
  superParentAbs?: string;
  superParentSubType?: string;
  superParentName?: string;
};

/** `parent` is the liked object after the change. */
type LikeAnswer = {parent: RawFeed | RawReview | RawComment | DailyIssue; status?: RawStatus};

/** What readers do with an article. */
export interface FeedReactionFunctions {
  wexaPostLike: {params: LikeParams; answer: LikeAnswer};
  wexaPostUnlike: {params: LikeParams; answer: LikeAnswer};
  wexaPostDeluxeLike: {
    params: OfFeed & NoticeData & {gift: Gift};
    /** `cosumePoint` is negative: the client adds it to the user's points. */
    answer: {likeDetail: RawLikeDetail; userCount: number; giftCountDetail: GiftCounts; cosumePoint: number};
  };
  wexaAddFeedFav: {params: OfFeed & NoticeData; answer: {code: 0; point?: number}};
  wexaDeleteFeedFav: {params: OfFeed & NoticeData; answer: {code: 0}};
  wexaShareFeed: {params: OfFeed; answer: {point?: number}};
  wexaRepostFeed: {
    params: OfFeed & {
      message: string;
      syncToCommentFlag: boolean;
      atUsers: Mention[];
      groupId?: string;
      repostType?: 'activity';
    };
    answer: {code: 0; message?: string; status: TimelineEntry};
  };
}

/** Changing, restoring, deleting and locking an article. */
export interface FeedManagementFunctions {
  wexaUpdateFeed: {
    params: OfFeed & {privacy: false; tags: string[]; ctrbTags: string[]; pubTime: string | number | Date};
    answer: {point?: number; toastText?: string};
  };
  wexaUpdateFeedTags: {
    params: OfFeed & {ctrbTags: string[]; tags?: string[]; isGlobal?: boolean};
    answer: EmptyResponse;
  };
  wexaChangeFeedCategory: {params: OfFeed & {category: FeedCategory}; answer: {code: 0}};
  wexaDeleteFeed: {
    /** 0 (the default) removes the article, 2 only its text. */
    params: OfFeed & {active?: 0 | 2; deleteTimelineFlag?: boolean; groupId?: string; userId?: string};
    answer: {statusId?: string; isDestroy?: boolean; feed?: RawFeedLight};
  };
  wexaDestroyFeed: {params: OfFeed & {creatorId: string}; answer: EmptyResponse};
  wexaFetchFeedHisArticles: {params: OfFeed; answer: {article: RawArticle; creator: RawUser}[]};
  wexaFetchFeedArticleById: {params: OfFeed & {articleId: string}; answer: RawArticle};
  wexaRecoverFeedVersion: {params: OfFeed & {articleId: string}; answer: {feed: RawFeed}};
  wexaHandleFeedLock: {params: OfFeed & {lockType: 'lock' | 'unlock'}; answer: EmptyResponse};
  /** The users who are editing the article. */
  wexaGetFeedLock: {params: OfFeed; answer: {[userId: string]: true}};
}
