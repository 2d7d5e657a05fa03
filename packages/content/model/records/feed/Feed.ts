import {Record} from 'immutable';
import type {FeedRecordData, RawFeed, RawFeedLight} from '@/packages/common/contract/feedShapes';
import type {FeedGroupRecord} from '@/packages/common/contract/feeds';
import {fieldsFrom, type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {
  count,
  flag,
  id,
  ids,
  list,
  number,
  object,
  optional,
  text,
  textOrEmpty,
  texts,
  time,
  timeOrEmpty,
  withDefault,
} from '@/packages/common/schemas';
import {backendObjectFields} from './fields';

/** Schema of a group that has accepted the feed. */
export const feedGroupRecord = object<FeedGroupRecord>({
  groupId: textOrEmpty,
  groupName: textOrEmpty,
  groupSubType: textOrEmpty,
  contributeTime: timeOrEmpty,
  recommendMsg: text,
});

/** An article or a one-line post. */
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
  /** The total value of the gifts that the feed has received. */
  likeDegree: count,
  /** Comments on the feed and replies to them. */
  commentCount: count,
  directCommentCount: count,
  /** All comments, including those on reviews. */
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
  contributeRecords: list(feedGroupRecord),
  /** 1 normal, 2 body deleted, 0 deleted. */
  active: withDefault(number, 1),
  /** The target groups, as `kind_id_flag_name`. Flag 1 is public, 0 not yet. */
  ctrbTags: texts,
  comprehensiveScore: count,
  repostCount: count,
  /** In cents. */
  rewardAmount: count,
  isGlobal: optional(flag),
  /** "originalFeed", "reprintFeed", "noticeFeed" or "activityFeed". */
  category: text,
  subCategory: text,
  relatedActivityId: id,
});

export type FeedFields = typeof FeedRecordProps;

type Answer = PartialResponse<RawFeed | RawFeedLight | FeedRecordData>;

const renames = {
  objectId: 'id',
  creator: 'creatorId',
  article: 'articleId',
  draft: 'draftArticleId',
  relatedActivity: 'relatedActivityId',
  // `reviews` and `rewards` come with other responses
  reviews: null,
  rewards: null,
} as const;

export class Feed extends Record(FeedRecordProps, 'FeedRecord') {
  static fromCloudFuncResult(answer: Answer): Feed {
    return recordFrom(Feed, answer, FeedRecordProps, renames);
  }

  static fromLeancloudObject(object: any): Feed {
    return Feed.fromCloudFuncResult(backendObjectFields(object));
  }

  /** Only the fields that the response contains, to be merged into a stored feed. */
  static parseFeedPureObj(answer?: Answer): Partial<FeedFields> {
    return fieldsFrom(answer, FeedRecordProps, renames);
  }
}

export const FeedRecord = Feed;
