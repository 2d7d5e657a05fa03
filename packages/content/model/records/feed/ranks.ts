import {Record} from 'immutable';
import type {RankedComment, RankedReview} from '@/packages/common/contract/discovery';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {count, id, text} from '@/packages/common/schemas';

const ReviewRankProps = props({
  feedId: id,
  reviewId: id,
  abstract: text,
  feedTitle: text,
  feedCreator: id,
  reviewCreator: id,
  feedCreatorName: text,
  reviewCreatorName: text,
  reviewCreatorAvatar: text,
  rankCount: count,
});

/** A row in the ranking of reviews. `rankCount` is the review's number of likes. */
export class ReviewRank extends Record(ReviewRankProps, 'ReviewRankRecord') {
  static assignObj(row: PartialResponse<RankedReview>): ReviewRank {
    return recordFrom(ReviewRank, row, ReviewRankProps, {reviewCreatorGender: null, reviewCreatorType: null});
  }
}

export const ReviewRankRecord = ReviewRank;

const CommentRankProps = props({
  feedId: id,
  commentId: id,
  abstract: text,
  feedTitle: text,
  feedCreator: id,
  commentCreator: id,
  feedCreatorName: text,
  commentCreatorName: text,
  commentCreatorAvatar: text,
  rankCount: count,
});

/** A row in the ranking of comments. `rankCount` is the comment's number of likes. */
export class CommentRank extends Record(CommentRankProps, 'CommentRankRecord') {
  static assignObj(row: PartialResponse<RankedComment>): CommentRank {
    return recordFrom(CommentRank, row, CommentRankProps, {commentCreatorGender: null, commentCreatorType: null});
  }
}

export const CommentRankRecord = CommentRank;
