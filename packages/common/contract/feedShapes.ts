import type {RawUser, UserType} from './shapes';

// Of each thing there are two forms: the raw one has `objectId` and pointers, the record form `id` and plain ids.

/** What points to another object. */
export interface Ptr {
  objectId: string;
}

/** Pages count from 0 and hold 20 rows unless another size is asked. */
export type Paging = {
  page?: number;
  pagingMode?: 'pageLoad' | 'pullLoad';
  limit?: number;
  count?: number;
};

/** Somebody who is named in a text. */
export interface At {
  id: string;
  nickname: string;
}

export type FeedType = 'article' | 'sentence';
export type FeedCategory = 'originalFeed' | 'reprintFeed' | 'noticeFeed' | 'activityFeed';
/** 1 normal, 2 with a deleted body, 0 removed. */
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
  /** Average and sum of the stars. */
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
  /** Where it was contributed: `kind_id_flag_name`. */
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
  /** Absent before the first publication. */
  article?: Ptr;
  /** All versions. */
  articles: Ptr[];
  likeUsers: Ptr[];
  postedGroups: {id: string}[];
}

/** Always whole: it replaces what the client holds, and a missing count becomes 0. */
export interface RawFeed extends RawFeedFields {
  /** To its author only. */
  draft?: Ptr;
  relatedActivity?: Ptr;
  homeworkOwners: {id: string}[];
}

export interface RawFeedLight extends RawFeedFields {
  draftArticleId?: string;
  relatedActivityId?: string;
  homeworkOwners: string[];
}

export interface FeedRecordForm extends FeedFields {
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
  atUsers: At[];
  /** 0: this version records a deletion. */
  active: 0 | 1;
  createdAt: string;
  updatedAt: string;
}

export interface RawReview {
  objectId: string;
  parent: Ptr;
  creator: Ptr;
  /** Absent before the first publication. */
  article?: Ptr;
  draft?: Ptr;
  abstract: string;
  score: number;
  hasContent: boolean;
  atUsers: At[];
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
  atUsers: At[];
  likeUsers: Ptr[];
  likeCount: number;
  commentCount: number;
  createdAt: string;
}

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

/** How many were received; `reward` counts the tips. */
export type GiftCounts = Record<Gift | 'reward', number>;

/** An entry in an inbox. */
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

/** How a contribution stands in a group. */
export interface RawStatusMetadata {
  objectId: string;
  /** Words joined by ",". */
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

/** User and detail in one. */
export interface RowCreator {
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
  feed: FeedRecordForm;
  creator: RowCreator;
  creatorId: string;
  // In the lists of groups.
  penName?: string;
  contributeTime?: string;
  statusId?: string;
  metadataId?: string;
  metadata?: RawStatusMetadata;
}

/** How an article came to the timeline. */
export type TimelineType =
  | 'postFeed'
  | 'repostFeed'
  | 'reviewAndRepostFeed'
  | 'commentAndRepostFeed'
  | 'recommendAndRepostFeed'
  | 'contributeAndRepostFeed';

/** A forward or a publication, as followers see it. */
export interface TimelineEntry {
  id: string;
  type: TimelineType;
  feedId: string;
  sourceId: string;
  groupId?: string;
  message: string;
  atUsers: At[];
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
