import type {Handlers} from '@/packages/common/actions';
import type {FeedState} from '../records/feed/FeedState';
import {processList, withoutValues} from '../utils/listHelpers';
import {changeRecord, overwriteFields, patchRecord, removeRecord, withoutReviewsAndContributions} from './changes';
import {deleteRemoteCopy, removeStoredDraft} from './drafts';

/** Handles published feeds and reviews, and deleted reviews. Removes the local copies of their texts. */
export const publishingHandlers: Handlers<FeedState> = {
  POST_FEED_SUCCESS(state, {feed, article, status, draftFeedId, draftArticleId}) {
    const cleaned =
      feed?.feedType === 'article'
        ? removeRecord(removeRecord(state, 'feedById', draftFeedId), 'articleById', draftArticleId)
        : state;
    const withFeed = overwriteFields(cleaned, 'feedById', withoutReviewsAndContributions(feed));
    return overwriteFields(overwriteFields(withFeed, 'articleById', article), 'statusById', status);
  },

  UPDATE_FEED_SUCCESS(state, {feed, article, draftArticleId}) {
    if (!feed?.id) return patchRecord(state, 'articleById', article);
    const cleaned = feed.feedType === 'article' ? removeRecord(state, 'articleById', draftArticleId) : state;
    const withFeed = patchRecord(cleaned, 'feedById', withoutReviewsAndContributions(feed));
    // a published feed has no `draftArticleId` any more, but `patchRecord` ignores undefined values
    const published = changeRecord(withFeed, 'feedById', feed.id, stored =>
      stored.set('draftArticleId', feed.draftArticleId),
    );
    return patchRecord(published, 'articleById', article);
  },

  POST_REVIEW_SUCCESS(state, {review, feed, article, status, draftReviewId, draftArticleId}) {
    if (!review?.id) return state;
    const {id} = review;
    const cleaned = removeRecord(removeRecord(state, 'reviewById', draftReviewId), 'articleById', draftArticleId);
    const withoutDraft = draftReviewId
      ? removeStoredDraft(deleteRemoteCopy(cleaned, draftReviewId), draftReviewId)
      : cleaned;
    const withReview = overwriteFields(withoutDraft, 'reviewById', review);
    const withFeed = changeRecord(withReview, 'feedById', feed?.id, stored =>
      stored
        .set('reviewCount', feed?.reviewCount ?? stored.reviewCount)
        .set('totalSocialCount', feed?.totalSocialCount ?? stored.totalSocialCount)
        .set('score', feed?.score ?? stored.score)
        .set('reviews', processList(stored.reviews, id)),
    );
    return overwriteFields(overwriteFields(withFeed, 'articleById', article), 'statusById', status);
  },

  UPDATE_REVIEW_SUCCESS(state, {review, feed, article, draftArticleId}) {
    const cleaned = review?.id ? removeRecord(state, 'articleById', draftArticleId) : state;
    const withFeed = changeRecord(cleaned, 'feedById', feed?.id, stored =>
      stored.set('score', feed?.score ?? stored.score),
    );
    return patchRecord(patchRecord(withFeed, 'reviewById', review), 'articleById', article);
  },

  DELETE_REVIEW_SUCCESS(state, {reviewId, score}) {
    const review = state.reviewById.get(reviewId);
    if (!review) return state;
    const {parent, commentCount} = review;
    const withFeed = changeRecord(state, 'feedById', parent, feed =>
      feed.merge({
        reviews: withoutValues(feed.reviews, [reviewId]),
        score: score ?? feed.score,
        reviewCount: Math.max(0, feed.reviewCount - 1),
        commentCount: Math.max(0, feed.commentCount - commentCount),
        totalCommentCount: Math.max(0, feed.totalCommentCount - commentCount),
        totalSocialCount: Math.max(0, feed.totalSocialCount - 1 - commentCount),
      }),
    );
    return removeStoredDraft(removeRecord(deleteRemoteCopy(withFeed, reviewId), 'reviewById', reviewId), reviewId);
  },
};
