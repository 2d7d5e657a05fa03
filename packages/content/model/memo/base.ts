import {List} from 'immutable';
import type {RootState} from '@/packages/common/state';
import {type Memo, memoizeHasUserChanged} from '@/packages/user/selectors/session';
import {Comment} from '../records/comment';
import {Article} from '../records/feed/Article';
import {Feed} from '../records/feed/Feed';
import {Review} from '../records/feed/Review';

const noFeed = new Feed();
const noArticle = new Article();
const noReview = new Review();
const noComment = new Comment();
const noIds = List<string>();

interface Comparison<T> {
  /** Whether the value or a related one has changed since the last call with this memo. */
  hasChanged: boolean;
  result: T;
}

/**
 * Compares a stored value with the one that the memo has from the last call. `hasRelatedChange` compares related
 * values, such as the author; it is called only if the value itself is unchanged.
 */
function compareWithMemo<T>(
  memo: Memo,
  key: string,
  stored: T | undefined,
  fallback: T,
  hasRelatedChange: (value: T) => boolean,
): Comparison<T> {
  if (stored === undefined) return {hasChanged: false, result: fallback};
  const hasChanged = memo.get(key) !== stored || hasRelatedChange(stored);
  if (hasChanged) memo.set(key, stored);
  return {hasChanged, result: stored};
}

const withoutRelatedValues = () => false;

/** Returns the stored article as `result`, and in `hasChanged` whether it has changed since the last call. */
export const memoizeArticleById = (state: RootState, memo: Memo, id = '') =>
  compareWithMemo(memo, `memoizeArticleById:${id}`, state.feed.articleById.get(id), noArticle, article =>
    memoizeHasUserChanged(state, memo, article.creatorId),
  );

const hasTextChanged = (state: RootState, memo: Memo, {articleId, creatorId}: Feed | Review) =>
  memoizeArticleById(state, memo, articleId).hasChanged || memoizeHasUserChanged(state, memo, creatorId);

export const memoizeFeedById = (state: RootState, memo: Memo, id = '') =>
  compareWithMemo(memo, `memoizeFeedById:${id}`, state.feed.feedById.get(id), noFeed, feed =>
    hasTextChanged(state, memo, feed),
  );

export const memoizeReviewById = (state: RootState, memo: Memo, id = '') =>
  compareWithMemo(memo, `memoizeReviewById:${id}`, state.feed.reviewById.get(id), noReview, review =>
    hasTextChanged(state, memo, review),
  );

export const memoizeFeedReviewIds = (state: RootState, memo: Memo, feedId = '') =>
  compareWithMemo(
    memo,
    `memoizeFeedReviewIds:${feedId}`,
    state.feed.feedById.get(feedId)?.reviews,
    noIds,
    withoutRelatedValues,
  );

export const memoizeCommentById = (state: RootState, memo: Memo, id = '') =>
  compareWithMemo(memo, `memoizeCommentById:${id}`, state.comment.commentById.get(id), noComment, comment =>
    memoizeHasUserChanged(state, memo, comment.creatorId),
  );

export const memoizeCommentIdsByParentId = (state: RootState, memo: Memo, parentId = '') =>
  compareWithMemo(
    memo,
    `memoizeCommentIdsByParentId:${parentId}`,
    state.comment.commentIdsByParentId.get(parentId),
    noIds,
    withoutRelatedValues,
  );

export function memoizeHasSubCommentsChanged(state: RootState, memo: Memo, parentId?: string): boolean {
  const {hasChanged, result} = memoizeCommentIdsByParentId(state, memo, parentId);
  return hasChanged || result.some(id => memoizeCommentById(state, memo, id).hasChanged);
}

export const memoizeHasFeedReviewsChanged = (state: RootState, memo: Memo, reviewIds: Iterable<string>): boolean => {
  const ids = [...reviewIds];
  return (
    ids.some(id => memoizeReviewById(state, memo, id).hasChanged) ||
    ids.some(id => memoizeHasSubCommentsChanged(state, memo, id))
  );
};
