import {Record} from 'immutable';
import {fieldsOf} from './fields';

const absent = undefined as string | undefined;

const ReviewRankProps = {
  feedId: absent,
  reviewId: absent,
  abstract: absent,
  feedTitle: absent,
  feedCreator: absent,
  reviewCreator: absent,
  feedCreatorName: absent,
  reviewCreatorName: absent,
  reviewCreatorAvatar: absent,
  rankCount: 0,
};

/** A row of a ranking of reviews. */
export class ReviewRank extends Record(ReviewRankProps, 'ReviewRankRecord') {
  static assignObj(object: unknown): ReviewRank {
    return new ReviewRank(fieldsOf(object, ReviewRankProps));
  }
}

export const ReviewRankRecord = ReviewRank;

const CommentRankProps = {
  feedId: absent,
  commentId: absent,
  abstract: absent,
  feedTitle: absent,
  feedCreator: absent,
  commentCreator: absent,
  feedCreatorName: absent,
  commentCreatorName: absent,
  commentCreatorAvatar: absent,
  rankCount: 0,
};

/** A row of a ranking of comments. */
export class CommentRank extends Record(CommentRankProps, 'CommentRankRecord') {
  static assignObj(object: unknown): CommentRank {
    return new CommentRank(fieldsOf(object, CommentRankProps));
  }
}

export const CommentRankRecord = CommentRank;
