import type {RawUser, UserType} from './shapes';

// A feed is an article or a one-line post; a `RawArticle` is one version of its text. Most objects come in two forms:
// the raw one (`RawFeed`) has `objectId` and pointers; the other (`FeedRecordData`) has `id` and plain ids, like the
// client's records.

/** A pointer to another object. */
export interface Ptr {
  objectId: string;
}

/** The first page is 0. A page has 20 rows unless another size is requested. */
export type Paging = {
  page?: number;
  pagingMode?: 'pageLoad' | 'pullLoad';
  limit?: number;
  count?: number;
};

/** A user mentioned in a text. */
export interface Mention {
  id: string;
  nickname: string;
}

export type FeedType = 'article' | 'sentence';
export type FeedCategory = 'originalFeed' | 'reprintFeed' | 'noticeFeed' | 'activityFeed';
/** 1: normal; 2: only the text was deleted; 0: the whole article was deleted. */
export type FeedActive = 0 | 1 | 2;
export type Gift = 'heart' | 'flower' | 'dog';

export interface FeedCounts {
  wordCount: number;
  readCount: number;
  likeCount: number;
  likeDegree: number;
  favCount: number;
  repostCount: number;
  reviewCount: number;
  /** The average of the stars; `totalScore` is their sum. */
  score: number;
  totalScore: number;
  commentCount: number;
  directCommentCount: number;
  totalCommentCount: number;
  totalSocialCount: number;
  rewardCount: number;
  /** In cents. */
  rewardAmount: number;
  comprehensiveScore: number;
}

interface FeedFields extends FeedCounts {
  feedType: FeedType;
  title: string;
  abstract: string;
  cover: string;
  category: FeedCategory;
  subCategory?: string;
  tags: string[];
  /**
   * The groups chosen for the article, as `kind_id_flag_name`. A public article is contributed to those with flag 1.
   */
  ctrbTags: string[];
  privacy: boolean;
  isGlobal: boolean;
  anonymousFlag?: boolean;
  active: FeedActive;
  createdAt: string;
  pubTime: string;
  replyTime?: string;
}

interface RawFeedFields extends FeedFields {
  objectId: string;
  updatedAt: string;
  creator: Ptr;
  /** Missing before the first publication. */
  article?: Ptr;
  /** All versions of the text. */
  articles: Ptr[];
  likeUsers: Ptr[];
  postedGroups: {id: string}[];
}

/** Always complete: it replaces the client's record, and a missing count would become 0. */
export interface RawFeed extends RawFeedFields {
  /** Sent to the author only. */
  draft?: Ptr;
  relatedActivity?: Ptr;
  homeworkOwners: {id: string}[];
}

/** Like `RawFeed`, but the draft, the activity and the classes are plain ids. */
export interface RawFeedLight extends RawFeedFields {
  draftArticleId?: string;
  relatedActivityId?: string;
  homeworkOwners: string[];
}

export interface FeedRecordData extends FeedFields {
  id: string;
  creatorId: string;
  articleId: string;
  relatedActivityId?: string;
  postedGroups: string[];
  homeworkOwners: string[];
}

/** One version of a text. */
export interface RawArticle {
  objectId: string;
  title: string;
  abstract: string;
  /** HTML. */
  content: string;
  cover: string;
  wordCount: number;
  creator: Ptr;
  tags: string[];
  atUsers: Mention[];
  /** 0: this version records a deletion. */
  active: 0 | 1;
  createdAt: string;
  updatedAt: string;
}

export interface RawReview {
  objectId: string;
  parent: Ptr;
  creator: Ptr;
  /** Missing before the first publication. */
  article?: Ptr;
  draft?: Ptr;
  abstract: string;
  score: number;
  hasContent: boolean;
  atUsers: Mention[];
  likeUsers: Ptr[];
  likeCount: number;
  commentCount: number;
  pubTime: string;
  createdAt: string;
  updatedAt: string;
}

export type CommentParentType = 'feed' | 'review' | 'comment' | 'group' | 'user' | 'dailyReport' | 'status';

export interface RawComment {
  objectId: string;
  text: string;
  abstract: string;
  parent: Ptr;
  parentType: CommentParentType;
  creator: Ptr;
  replyTo?: Ptr;
  atUsers: Mention[];
  likeUsers: Ptr[];
  likeCount: number;
  commentCount: number;
  createdAt: string;
}

/** A gift that an article received. */
export interface RawLikeDetail {
  objectId: string;
  gift: Gift;
  likeDegree: number;
  feed: Ptr;
  sender: Ptr;
  receiver: Ptr;
  createdAt: string;
  updatedAt: string;
}

/** How many of each gift were received; `reward` is the number of tips. */
export type GiftCounts = Record<Gift | 'reward', number>;

/** An entry in the inbox of a user or group, for instance a contribution, a request or a draft. */
export interface RawStatus {
  objectId: string;
  type: string;
  inboxType: string;
  content: Ptr;
  source: Ptr;
  contributor?: Ptr;
  group?: Ptr;
  metadata?: Ptr;
  messageId?: number;
  createdAt: string;
  updatedAt: string;
}

export type ApplyStatus = 'approving' | 'approved' | 'rejected';

/** The state of an article in a group. */
export interface RawStatusMetadata {
  objectId: string;
  /** The `type` of each `RawStatus` that the article has in the group, joined by ",". */
  statusType: string;
  groupId: string;
  userIds: string[];
  inboxTypes: string[];
  contentType: 'feed' | 'group';
  contentId: string;
  score: number;
  markup?: number;
  customMarkup?: string[];
  applyStatus?: ApplyStatus;
  applyRemark?: string;
  approver?: Ptr;
  approveTime?: string;
  recommendMsg?: string;
  sourceGroup?: Ptr;
  createdAt: string;
  updatedAt: string;
}

/** The fields of a user and of his `RawUserDetail` in one object. */
export interface AuthorSummary {
  id: string;
  detailId: string;
  nickname: string;
  avatar?: string;
  type: UserType;
  gender?: 0 | 1;
  school?: string;
  grade?: string;
  classNo?: string;
}

export interface FeedRow {
  feedId: string;
  feed: FeedRecordData;
  creator: AuthorSummary;
  creatorId: string;
  // The following fields are set only in lists of a group's articles.
  penName?: string;
  contributeTime?: string;
  statusId?: string;
  metadataId?: string;
  metadata?: RawStatusMetadata;
}

/** Why an article is in the timeline. */
export type TimelineEntryType =
  | 'postFeed'
  | 'repostFeed'
  | 'reviewAndRepostFeed'
  | 'commentAndRepostFeed'
  | 'recommendAndRepostFeed'
  | 'contributeAndRepostFeed';

/** A published or forwarded article, as followers see it. */
export interface TimelineEntry {
  id: string;
  type: TimelineEntryType;
  feedId: string;
  sourceId: string;
  groupId?: string;
  message: string;
  atUsers: Mention[];
  timelineTypeText: string;
  messageId: number;
  likeFlag: boolean;
  likeCount: number;
  commentCount: number;
  totalCommentCount: number;
  createdAt: string;
}

/** A page of feeds with their authors. */
export interface FeedPage {
  feedList: RawFeed[];
  userList: RawUser[];
  totalCnt: number;
}
