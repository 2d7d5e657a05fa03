import {List, Record} from 'immutable';
import {getObjectId, removeNullTags} from '@/packages/common/objectIds';
import {fieldsOf, idList, storedFields} from './fields';

const absent = undefined as string | undefined;

/** A post: an article or a one-line post. */
export const FeedRecordProps = {
  id: absent,
  /** "article" or "sentence". */
  feedType: absent,
  abstract: absent,
  title: absent,
  cover: absent,
  creatorId: absent,
  createdAt: absent,
  updatedAt: absent,
  replyTime: absent,
  pubTime: absent,
  reviewCount: 0,
  likeCount: 0,
  /** What the gifts received add up to. */
  likeDegree: 0,
  /** Comments on the feed and replies to them. */
  commentCount: 0,
  directCommentCount: 0,
  /** All comments, those on reviews included. */
  totalCommentCount: 0,
  totalSocialCount: 0,
  rewardCount: 0,
  readCount: 0,
  wordCount: 0,
  favCount: 0,
  anonymousFlag: false,
  privacy: false,
  tags: [] as string[],
  innerTags: [] as string[],
  reviews: List<string>(),
  rewards: List<string>(),
  likeUsers: List<string>(),
  favUsers: List<string>(),
  /** All versions of the text. */
  articles: List<string>(),
  articleId: absent,
  draftArticleId: absent,
  score: 0,
  totalScore: 0,
  rankCount: 0,
  postedGroups: List<string>(),
  homeworkOwners: List<string>(),
  contributeRecords: List<ContributeRecord>(),
  /** 1 normal, 2 body deleted, 0 deleted. */
  active: 1,
  /** Where it goes: kind, id, flag and name joined by "_". */
  ctrbTags: [] as string[],
  comprehensiveScore: 0,
  repostCount: 0,
  /** In cents. */
  rewardAmount: 0,
  isGlobal: undefined as boolean | undefined,
  /** "originalFeed", "reprintFeed", "noticeFeed" or "activityFeed". */
  category: absent,
  subCategory: absent,
  relatedActivityId: absent,
};

export interface ContributeRecord {
  groupId?: string;
  [field: string]: any;
}

export type FeedFields = typeof FeedRecordProps;

export class Feed extends Record(FeedRecordProps, 'FeedRecord') {
  static fromCloudFuncResult(answer: any): Feed {
    return new Feed({
      ...fieldsOf(answer, FeedRecordProps),
      ...pointersOf(answer),
      id: getObjectId(answer),
      rewards: List(),
      reviews: List(),
      likeUsers: idList(answer?.likeUsers),
      articles: idList(answer?.articles),
      postedGroups: idList(answer?.postedGroups),
      homeworkOwners: idList(answer?.homeworkOwners),
    });
  }

  static fromLeancloudObject(object: any): Feed {
    const fields = storedFields(object);
    return new Feed({
      ...fieldsOf(fields, FeedRecordProps),
      ...pointersOf(fields),
      innerTags: removeNullTags(fields.innerTags),
      likeUsers: idList(fields.likeUsers),
      articles: idList(fields.articles),
    });
  }

  /** Only the fields that the answer holds, to be merged into a feed. */
  static parseFeedPureObj(object: any = {}): Partial<FeedFields> {
    const fields: {[field: string]: unknown} = {};
    for (const [key, value] of Object.entries<any>(object?.toJSON?.() ?? object ?? {})) {
      if (key === 'objectId') fields.id = value;
      else if (key === 'creator') fields.creatorId = getObjectId(value);
      else if (key === 'article') fields.articleId = getObjectId(value);
      else if (POINTERS.has(key)) fields[key] = getObjectId(value);
      else if (TAGS.has(key)) fields[key] = removeNullTags(value);
      else if (ID_LISTS.has(key)) fields[key] = idList(value);
      else if (HELD_HERE.has(key)) fields[key] = List();
      else fields[key] = value;
    }
    return fieldsOf(fields, FeedRecordProps);
  }
}

const POINTERS = new Set(['draftArticleId', 'relatedActivityId']);
const TAGS = new Set(['tags', 'innerTags']);
const ID_LISTS = new Set(['likeUsers', 'articles', 'postedGroups', 'homeworkOwners']);
const HELD_HERE = new Set(['rewards', 'reviews']);

/** Answers in record form carry the ids themselves. */
const pointersOf = (answer: any) => ({
  creatorId: getObjectId(answer?.creator) ?? answer?.creatorId,
  articleId: getObjectId(answer?.article) ?? answer?.articleId,
  draftArticleId: getObjectId(answer?.draft) ?? answer?.draftArticleId,
  relatedActivityId: getObjectId(answer?.relatedActivity) ?? answer?.relatedActivityId,
  tags: removeNullTags(answer?.tags),
});

export const FeedRecord = Feed;
