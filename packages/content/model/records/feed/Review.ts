import {List, Record} from 'immutable';
import {getObjectId, hasObjectId} from '@/packages/common/objectIds';
import {fieldsOf, idList, storedFields} from './fields';

const absent = undefined as string | undefined;

/** Somebody mentioned with "@". */
export interface AtUser {
  id: string;
  nickname?: string;
  [field: string]: any;
}

export const ReviewProps = {
  id: absent,
  abstract: absent,
  ref: absent,
  creatorId: absent,
  createdAt: absent,
  updatedAt: absent,
  pubTime: absent,
  /** The reviewed feed. */
  parent: absent,
  comments: List<string>(),
  rewards: List<string>(),
  likeUsers: List<string>(),
  articles: List<string>(),
  /** The article that holds the review's text. */
  articleId: absent,
  draftArticleId: absent,
  hasContent: false,
  likeCount: 0,
  commentCount: 0,
  rewardCount: 0,
  /** Stars. */
  score: 0,
  atUsers: List<AtUser>(),
};

export type ReviewFields = typeof ReviewProps;

export class Review extends Record(ReviewProps, 'ReviewRecord') {
  static fromCloudFuncResult(answer: any): Review {
    return new Review({
      ...fieldsOf(answer, ReviewProps),
      ...pointersOf(answer),
      id: hasObjectId(answer),
      draftArticleId: getObjectId(answer?.draft) ?? answer?.draftArticleId,
      comments: List(),
      rewards: List(),
      articles: List(),
      likeUsers: idList(answer?.likeUsers),
    });
  }

  static fromLeancloudObject(object: any): Review {
    const fields = storedFields(object);
    return new Review({...fieldsOf(fields, ReviewProps), ...pointersOf(fields)});
  }
}

const pointersOf = (answer: any) => ({
  parent: getObjectId(answer?.parent),
  creatorId: getObjectId(answer?.creator) ?? answer?.creatorId,
  articleId: getObjectId(answer?.article) ?? answer?.articleId,
});

export const ReviewRecord = Review;

export const RewardProps = {
  id: absent,
  creator: absent,
  createdAt: absent,
  money: 0,
};

export class Reward extends Record(RewardProps, 'RewardRecord') {
  static fromCloudFuncResult(answer: any): Reward {
    return new Reward({
      ...fieldsOf(answer, RewardProps),
      id: hasObjectId(answer),
      creator: getObjectId(answer?.creator),
    });
  }

  static fromLeancloudObject(object: any): Reward {
    return Reward.fromCloudFuncResult({...object?.attributes, objectId: object?.id});
  }
}

export const RewardRecord = Reward;
