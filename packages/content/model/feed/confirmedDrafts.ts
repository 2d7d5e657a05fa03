import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {Draft} from '../records/feed/Draft';
import type {ArticleUpdate, FeedState, FeedUpdate, ReviewUpdate, StatusUpdate} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {ReviewProps} from '../records/feed/Review';
import {changeRecord, overwriteFields, removeRecord, withoutReviewsAndContributions} from './changes';
import {draftWithId, storeDraft} from './drafts';

interface Saved {
  draftType: 'feed' | 'review';
  /** The id under which the draft is stored on this device. */
  localId: string;
  /** The draft's id at the backend. */
  draftId: string;
  feedId: string;
  userId: string;
  operType: 'create' | 'update';
  /** The id of the local article that was sent. */
  textId?: string;
  /** The draft's `updatedAt` when its text was sent. */
  sentAt?: number;
  article?: ArticleUpdate;
  status?: StatusUpdate;
  /** The saved text still lacks pictures that are only on this device. */
  isPartial?: boolean;
}

/**
 * Merges an unpublished feed from a response. `privacy`, `subCategory` and `isGlobal` stay as chosen by the author,
 * because the backend receives them only when the feed is published.
 */
export function mergeUnpublishedFeed(
  state: FeedState,
  storedId: string | undefined,
  feed: FeedUpdate,
  /** True while some of the author's changes aren't sent yet: his tags, target groups and category then stay, too. */
  isWaiting = false,
): FeedUpdate {
  const stored = state.feedById.get(storedId ?? '');
  const fields: FeedUpdate = withoutReviewsAndContributions(feed)!;
  if (!stored || stored.articleId || fields.articleId) return fields;
  const {privacy, subCategory, isGlobal, tags, ctrbTags, category} = stored;
  return {...fields, privacy, subCategory, isGlobal, ...(isWaiting && {tags, ctrbTags, category})};
}

/** Whether the author has changed a draft since it was sent. */
function hasChangedSince({draftById}: FeedState, draftId: string, sentAt?: number): boolean {
  const local = draftWithId(draftById, draftId);
  return sentAt !== undefined && local !== undefined && local.updatedAt !== sentAt;
}

/** Moves an unsaved text to the id of the backend's article, so that the next save updates that article. */
function changeTextId(state: FeedState, from: string | undefined, to: string): FeedState {
  const text = state.articleById.get(from ?? '');
  return text && from !== to
    ? state.set('articleById', state.articleById.delete(from!).set(to, text.set('id', to)))
    : state;
}

/**
 * Stores a draft that the backend has saved, with the text of the response. The local text stays, and still counts as
 * unsaved, if the response has no text, if `isPartial` is set, or if the author has continued writing.
 */
function confirmDraft(state: FeedState, saved: Saved): FeedState {
  const {draftType, localId, draftId, feedId, userId, operType, textId, sentAt, article, status, isPartial} = saved;
  const local = draftWithId(state.draftById, localId);
  const isNewer = hasChangedSince(state, localId, sentAt);
  // a partly saved draft must be sent again, unless it was deleted meanwhile
  const isConfirmed = !!article?.id && !isNewer && !(isPartial && local);
  const localTextId = local?.articleId ?? textId;
  const cleaned = isConfirmed ? removeRecord(state, 'articleById', textId) : state;
  const withText = !isConfirmed && article?.id ? changeTextId(cleaned, localTextId, article.id) : cleaned;
  const draft = (local ?? new Draft()).merge({
    draftId,
    draftType,
    parentOperType: operType,
    statusId: status?.id,
    feedId,
    articleId: article?.id ?? localTextId,
    syncFlag: isConfirmed,
    isLocalFeed: false,
    updatedAt: isNewer ? local?.updatedAt : Date.now(),
    savedAt: article?.updatedAt,
    sent: undefined,
    userId,
  });
  const withDraft = storeDraft(withText, draft);
  return isConfirmed ? overwriteFields(withDraft, 'articleById', article) : withDraft;
}

type FeedAnswer = ActionPayloads['POST_FEED_DRAFT_SUCCESS'];
type ReviewAnswer = ActionPayloads['POST_REVIEW_DRAFT_SUCCESS'];

function saveFeedDraft(state: FeedState, answer: FeedAnswer, draftId: string, textId?: string): FeedState {
  return confirmDraft(state, {...answer, draftType: 'feed', localId: answer.feedId, draftId, feedId: draftId, textId});
}

function saveReviewDraft(state: FeedState, answer: ReviewAnswer, draftId: string, textId?: string): FeedState {
  return confirmDraft(state, {...answer, draftType: 'review', localId: answer.reviewId, draftId, textId});
}

/** Merges an unpublished review from a response. Stars and mentions stay if the draft was changed since it was sent. */
function mergeUnpublishedReview(state: FeedState, {reviewId, review, sentAt}: ReviewAnswer): ReviewUpdate | undefined {
  const stored = state.reviewById.get(reviewId);
  if (!review || !stored || stored.articleId || !hasChangedSince(state, reviewId, sentAt)) return review;
  const {score, atUsers} = stored;
  return {...fieldsOf(review, ReviewProps), score, atUsers};
}

const isStillWaiting = (
  state: FeedState,
  {feedId, sentAt, isPartial}: Pick<FeedAnswer, 'feedId' | 'sentAt' | 'isPartial'>,
) => isPartial || hasChangedSince(state, feedId, sentAt);

/** Handles the responses to saving a draft. */
export const confirmedDraftHandlers: Handlers<FeedState> = {
  POST_FEED_DRAFT_SUCCESS(state, answer) {
    const {operType, feedId, feed, article, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!feed?.id;
    const known = feed && mergeUnpublishedFeed(state, feedId, feed, isStillWaiting(state, answer));
    const withFeed = isNew
      ? overwriteFields(removeRecord(state, 'feedById', feedId), 'feedById', known)
      : changeRecord(state, 'feedById', feedId, stored =>
          stored.set('draftArticleId', article?.id ?? stored.draftArticleId),
        );
    return saveFeedDraft(
      overwriteFields(withFeed, 'statusById', status),
      answer,
      isNew ? feed.id! : feedId,
      draftArticleId,
    );
  },

  UPDATE_FEED_DRAFT_SUCCESS(state, answer) {
    const {feed, feedId, articleId} = answer;
    const withFeed = feed
      ? overwriteFields(state, 'feedById', mergeUnpublishedFeed(state, feedId, feed, isStillWaiting(state, answer)))
      : state;
    return saveFeedDraft(withFeed, answer, feed?.id ?? feedId, articleId);
  },

  POST_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {operType, reviewId, review, article, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!review?.id;
    const draftId = isNew ? review.id! : reviewId;
    const known = mergeUnpublishedReview(state, answer);
    const withReview = isNew
      ? overwriteFields(removeRecord(state, 'reviewById', reviewId), 'reviewById', known)
      : state;
    const withText = article?.id
      ? changeRecord(withReview, 'reviewById', draftId, stored => stored.set('draftArticleId', article.id))
      : withReview;
    return saveReviewDraft(overwriteFields(withText, 'statusById', status), answer, draftId, draftArticleId);
  },

  UPDATE_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {reviewId, review, articleId} = answer;
    const known = mergeUnpublishedReview(state, answer);
    const withReview = review?.id
      ? overwriteFields(removeRecord(state, 'reviewById', reviewId), 'reviewById', known)
      : state;
    return saveReviewDraft(withReview, answer, review?.id ?? reviewId, articleId);
  },
};
