import {List} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import {type FeedFields, FeedRecordProps} from '../records/feed/Feed';
import type {FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {mergeListAndArray} from '../utils/listHelpers';
import {
  changeRecord,
  compact,
  overwriteFields,
  patchRecord,
  setFields,
  withoutReviewsAndContributions,
} from './changes';

/** Handles the responses with the text, the reviews and the versions of a feed. */
export const detailHandlers: Handlers<FeedState> = {
  ADD_FEED_DETAIL(state, {feedId, feedDetail}) {
    const {feed, currArticle, likeUsers, favUsers, draft} = feedDetail ?? {};
    const {comprehensiveScore: _score, reviews, ...answered} = fieldsOf(feed, FeedRecordProps);
    const fields: Partial<FeedFields> = state.feedById.has(feedId) ? answered : {...answered, reviews};
    const withFeed = changeRecord(state, 'feedById', feedId, stored =>
      setFields(stored, {
        ...fields,
        likeUsers: mergeListAndArray('likeUsers' in fields ? fields.likeUsers : stored.likeUsers, likeUsers),
        ...(Array.isArray(favUsers) && {favUsers: List(favUsers)}),
        ...(currArticle?.id && {articleId: currArticle.id}),
        ...(draft?.id && {draftArticleId: draft.id}),
      }),
    );
    return overwriteFields(overwriteFields(withFeed, 'articleById', currArticle), 'articleById', draft);
  },

  ADD_FEED_REVIEWS(state, {feedId, reviews, isSingle}) {
    if (!reviews) return state;
    const given = compact(reviews).filter(({review}) => review?.id);
    const ids = given.map(({review}) => review.id!);
    const withReviews = given.reduce(
      (before, {review, article}) =>
        overwriteFields(overwriteFields(before, 'reviewById', review), 'articleById', article),
      state,
    );
    return changeRecord(withReviews, 'feedById', feedId, feed => {
      const kept = isSingle ? feed.reviews : feed.reviews.filter(id => ids.includes(id));
      return setFields(feed, {reviews: mergeListAndArray(kept, ids)});
    });
  },

  ADD_FEED_HIS_ARTICLES(state, {feedId, articles}) {
    const given = compact(articles).filter(article => article.id);
    const withArticles = given.reduce((before, article) => overwriteFields(before, 'articleById', article), state);
    return changeRecord(withArticles, 'feedById', feedId, feed =>
      setFields(feed, {
        articles: mergeListAndArray(
          feed.articles,
          given.map(article => article.id),
        ),
      }),
    );
  },

  ADD_FEED_ARTICLE_BY_ID: (state, {article}) => overwriteFields(state, 'articleById', article),

  RECOVER_FEED_VERSION: (state, {feed, articleIds}) =>
    changeRecord(patchRecord(state, 'feedById', withoutReviewsAndContributions(feed)), 'feedById', feed?.id, stored =>
      setFields(stored, {articles: List(compact(articleIds)), active: 1}),
    ),

  INCR_FEED_READ_COUNT: (state, {feedId, readCount}) =>
    changeRecord(state, 'feedById', feedId, feed => feed.set('readCount', readCount ?? feed.readCount)),
};
