import {Record} from 'immutable';
import type {Mention, Ptr, RawReview} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {count, flag, id, ids, text, time} from '@/packages/common/schemas';
import {backendObjectFields, mentions} from './fields';

/** A user mentioned with "@". */
export type AtUser = Mention;

export const ReviewProps = props({
  id,
  abstract: text,
  ref: text,
  creatorId: id,
  createdAt: time,
  updatedAt: time,
  pubTime: time,
  /** The id of the reviewed feed. */
  parent: id,
  comments: ids,
  rewards: ids,
  likeUsers: ids,
  articles: ids,
  /** The id of the article with the review's text. */
  articleId: id,
  draftArticleId: id,
  hasContent: flag,
  likeCount: count,
  commentCount: count,
  rewardCount: count,
  /** 1 to 5 stars. */
  score: count,
  atUsers: mentions,
});

export type ReviewFields = typeof ReviewProps;

export class Review extends Record(ReviewProps, 'ReviewRecord') {
  static fromCloudFuncResult(answer: PartialResponse<RawReview>): Review {
    return recordFrom(Review, answer, ReviewProps, {
      objectId: 'id',
      creator: 'creatorId',
      article: 'articleId',
      draft: 'draftArticleId',
    });
  }

  static fromLeancloudObject(object: any): Review {
    return Review.fromCloudFuncResult(backendObjectFields(object));
  }
}

export const ReviewRecord = Review;

export const RewardProps = props({
  id,
  creator: id,
  createdAt: time,
  money: count,
});

export class Reward extends Record(RewardProps, 'RewardRecord') {
  static fromCloudFuncResult(answer: {objectId?: string; creator?: Ptr; createdAt?: string; money?: number}): Reward {
    return recordFrom(Reward, answer, RewardProps, {objectId: 'id'});
  }

  static fromLeancloudObject(object: any): Reward {
    return Reward.fromCloudFuncResult(backendObjectFields(object));
  }
}

export const RewardRecord = Reward;
