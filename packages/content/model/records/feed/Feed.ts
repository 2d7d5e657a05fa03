import {Record} from 'immutable';
import type {FeedRecordForm, RawFeed, RawFeedLight} from '@/packages/common/contract/feedShapes';
import type {FeedGroupRecord} from '@/packages/common/contract/feeds';
import {fieldsFrom, type Incoming, props, recordFrom} from '@/packages/common/fields';
import {
  count,
  date,
  flag,
  id,
  ids,
  list,
  maybe,
  number,
  object,
  or,
  text,
  texts,
  time,
  words,
} from '@/packages/common/kinds';
import {storedFields} from './fields';

/** That a group took the feed in. */
export const groupRecord = object<FeedGroupRecord>({
  groupId: words,
  groupName: words,
  groupSubType: words,
  contributeTime: date,
  recommendMsg: text,
});

/** A post: an article or a one-line post. */
export const FeedRecordProps = props({
  id,
  /** "article" or "sentence". */
  feedType: text,
  abstract: text,
  title: text,
  cover: text,
  creatorId: id,
  createdAt: time,
  updatedAt: time,
  replyTime: time,
  pubTime: time,
  reviewCount: count,
  likeCount: count,
  /** What the gifts received add up to. */
  likeDegree: count,
  /** Comments on the feed and replies to them. */
  commentCount: count,
  directCommentCount: count,
  /** All comments, those on reviews included. */
  totalCommentCount: count,
  totalSocialCount: count,
  rewardCount: count,
  readCount: count,
  wordCount: count,
  favCount: count,
  anonymousFlag: flag,
  privacy: flag,
  tags: texts,
  innerTags: texts,
  reviews: ids,
  rewards: ids,
  likeUsers: ids,
  favUsers: ids,
  /** All versions of the text. */
  articles: ids,
  articleId: id,
  draftArticleId: id,
  score: count,
  totalScore: count,
  rankCount: count,
  postedGroups: ids,
  homeworkOwners: ids,
  contributeRecords: list(groupRecord),
  /** 1 normal, 2 body deleted, 0 deleted. */
  active: or(number, 1),
  /** Where it goes: kind, id, flag and name joined by "_". */
  ctrbTags: texts,
  comprehensiveScore: count,
  repostCount: count,
  /** In cents. */
  rewardAmount: count,
  isGlobal: maybe(flag),
  /** "originalFeed", "reprintFeed", "noticeFeed" or "activityFeed". */
  category: text,
  subCategory: text,
  relatedActivityId: id,
});

export type FeedFields = typeof FeedRecordProps;

type Answer = Incoming<RawFeed | RawFeedLight | FeedRecordForm>;

const renames = {
  objectId: 'id',
  creator: 'creatorId',
  article: 'articleId',
  draft: 'draftArticleId',
  relatedActivity: 'relatedActivityId',
  // these have answers of their own
  reviews: null,
  rewards: null,
} as const;

export class Feed extends Record(FeedRecordProps, 'FeedRecord') {
  static fromCloudFuncResult(answer: Answer): Feed {
    return recordFrom(Feed, answer, FeedRecordProps, renames);
  }

  static fromLeancloudObject(object: any): Feed {
    return Feed.fromCloudFuncResult(storedFields(object));
  }

  /** Only the fields that the answer holds, to be merged into a feed. */
  static parseFeedPureObj(answer?: Answer): Partial<FeedFields> {
    return fieldsFrom(answer, FeedRecordProps, renames);
  }
}

export const FeedRecord = Feed;
