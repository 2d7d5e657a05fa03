import {openArticleWithPreview} from '@/app/cells/article/openArticleWithPreview';
import type {Attribution} from '@/app/constants/attribution';
import {open} from '@/app/router';
import type {StoredRow} from '@/packages/content/model/actionTypes/lists';

/** Reads the id and the writer from a ranked review or comment, whose fields have different names. */
export function getReviewOrComment(row: StoredRow, rankType?: string) {
  const isReview = rankType === 'RANK_REVIEW';
  return isReview
    ? {
        isReview,
        id: row.reviewId,
        gender: row.reviewCreatorGender,
        writer: {
          id: row.reviewCreator,
          nickname: row.reviewCreatorName,
          type: row.reviewCreatorType,
          avatar: row.reviewCreatorAvatar,
        },
      }
    : {
        isReview,
        id: row.commentId,
        gender: row.commentCreatorGender,
        writer: {
          id: row.commentCreator,
          nickname: row.commentCreatorName,
          type: row.commentCreatorType,
          avatar: row.commentCreatorAvatar,
        },
      };
}

export function openReviewOrComment(
  {feedId}: StoredRow,
  {isReview, id = '', writer}: ReturnType<typeof getReviewOrComment>,
) {
  const {avatar, nickname} = writer;
  open('COMMENT_DETAIL', {
    id,
    commentType: isReview ? 'review' : 'comment',
    avatar,
    nickname,
    creator: writer,
    parentInfo: feedId ? {type: 'feed', id: feedId} : {},
  });
}

/** Opens the article to which the review or comment belongs. */
export const openParentArticle = ({feedId, feedTitle, feedCreator, feedCreatorName}: StoredRow, from?: Attribution) =>
  openArticleWithPreview({
    feed: {id: feedId, title: feedTitle},
    creator: {id: feedCreator, nickname: feedCreatorName},
    passedProps: {from},
  });
