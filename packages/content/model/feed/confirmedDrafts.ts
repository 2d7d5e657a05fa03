import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {Draft} from '../records/feed/Draft';
import type {ArticleUpdate, FeedState, FeedUpdate, ReviewUpdate, StatusUpdate} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {ReviewProps} from '../records/feed/Review';
import {edit, remove, replace, stripped} from './changes';
import {draftOf, storeDraft} from './drafts';

interface Saved {
  draftType: 'feed' | 'review';
  /** What the draft is stored under here. */
  localId: string;
  /** What the backend stored it under. */
  draftId: string;
  feedId: string;
  userId: string;
  operType: 'create' | 'update';
  /** The local text that was sent. */
  textId?: string;
  /** When that text was written. */
  sentAt?: number;
  article?: ArticleUpdate;
  status?: StatusUpdate;
  /** Pictures of this device are still to follow. */
  isPartial?: boolean;
}

/**
 * A feed that only its writer knows, as the backend tells it. Who may read it once it is published is what he chose
 * here: the backend hears of that with the publication. Where it is to go it hears with the text that still waits.
 */
export function unpublishedFeed(
  state: FeedState,
  heldId: string | undefined,
  feed: FeedUpdate,
  isWaiting = false,
): FeedUpdate {
  const held = state.feedById.get(heldId ?? '');
  const fields: FeedUpdate = stripped(feed)!;
  if (!held || held.articleId || fields.articleId) return fields;
  const {privacy, subCategory, isGlobal, tags, ctrbTags, category} = held;
  return {...fields, privacy, subCategory, isGlobal, ...(isWaiting && {tags, ctrbTags, category})};
}

/** Whether the writer has changed a draft since it was sent. */
function hasGoneOn({draftById}: FeedState, draftId: string, sentAt?: number): boolean {
  const local = draftOf(draftById, draftId);
  return sentAt !== undefined && local !== undefined && local.updatedAt !== sentAt;
}

/** A text that waits here takes the id of the one that it will replace at the backend. */
function moveText(state: FeedState, from: string | undefined, to: string): FeedState {
  const text = state.articleById.get(from ?? '');
  return text && from !== to
    ? state.set('articleById', state.articleById.delete(from!).set(to, text.set('id', to)))
    : state;
}

/**
 * The backend has a draft now. Its text takes the place of the local one, unless the answer brought none or the writer
 * has gone on since: then the local text stays, and still waits to be saved.
 */
function confirmDraft(state: FeedState, saved: Saved): FeedState {
  const {draftType, localId, draftId, feedId, userId, operType, textId, sentAt, article, status, isPartial} = saved;
  const local = draftOf(state.draftById, localId);
  const isNewer = hasGoneOn(state, localId, sentAt);
  // a text that has gone from here since waits for nothing
  const isTaken = !!article?.id && !isNewer && !(isPartial && local);
  const localTextId = local?.articleId ?? textId;
  const cleaned = isTaken ? remove(state, 'articleById', textId) : state;
  const withText = !isTaken && article?.id ? moveText(cleaned, localTextId, article.id) : cleaned;
  const draft = new Draft({
    draftId,
    textId: local?.textId,
    name: local?.name,
    publishedId: local?.publishedId,
    awaits: local?.awaits,
    knownTags: local?.knownTags,
    atUsers: local?.atUsers,
    knownWords: local?.knownWords,
    draftType,
    parentOperType: operType,
    statusId: status?.id,
    feedId,
    articleId: article?.id ?? localTextId,
    syncFlag: isTaken,
    isLocalFeed: false,
    updatedAt: isNewer ? local?.updatedAt : Date.now(),
    savedAt: article?.updatedAt,
    userId,
  });
  const withDraft = storeDraft(withText, draft);
  return isTaken ? replace(withDraft, 'articleById', article) : withDraft;
}

type FeedAnswer = ActionPayloads['POST_FEED_DRAFT_SUCCESS'];
type ReviewAnswer = ActionPayloads['POST_REVIEW_DRAFT_SUCCESS'];

function saveFeedDraft(state: FeedState, answer: FeedAnswer, draftId: string, textId?: string): FeedState {
  return confirmDraft(state, {...answer, draftType: 'feed', localId: answer.feedId, draftId, feedId: draftId, textId});
}

function saveReviewDraft(state: FeedState, answer: ReviewAnswer, draftId: string, textId?: string): FeedState {
  return confirmDraft(state, {...answer, draftType: 'review', localId: answer.reviewId, draftId, textId});
}

/** A review that isn't published, as the backend tells it; stars and names that its writer chose since then stay. */
function unpublishedReview(state: FeedState, {reviewId, review, sentAt}: ReviewAnswer): ReviewUpdate | undefined {
  const held = state.reviewById.get(reviewId);
  if (!review || !held || held.articleId || !hasGoneOn(state, reviewId, sentAt)) return review;
  const {score, atUsers} = held;
  return {...fieldsOf(review, ReviewProps), score, atUsers};
}

const isStillWaiting = (
  state: FeedState,
  {feedId, sentAt, isPartial}: Pick<FeedAnswer, 'feedId' | 'sentAt' | 'isPartial'>,
) => isPartial || hasGoneOn(state, feedId, sentAt);

/** Drafts that the backend confirmed. */
export const confirmedDraftHandlers: Handlers<FeedState> = {
  POST_FEED_DRAFT_SUCCESS(state, answer) {
    const {operType, feedId, feed, article, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!feed?.id;
    const known = feed && unpublishedFeed(state, feedId, feed, isStillWaiting(state, answer));
    const withFeed = isNew
      ? replace(remove(state, 'feedById', feedId), 'feedById', known)
      : edit(state, 'feedById', feedId, stored => stored.set('draftArticleId', article?.id ?? stored.draftArticleId));
    return saveFeedDraft(replace(withFeed, 'statusById', status), answer, isNew ? feed.id! : feedId, draftArticleId);
  },

  UPDATE_FEED_DRAFT_SUCCESS(state, answer) {
    const {feed, feedId, articleId} = answer;
    const withFeed = feed
      ? replace(state, 'feedById', unpublishedFeed(state, feedId, feed, isStillWaiting(state, answer)))
      : state;
    return saveFeedDraft(withFeed, answer, feed?.id ?? feedId, articleId);
  },

  POST_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {operType, reviewId, review, article, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!review?.id;
    const draftId = isNew ? review.id! : reviewId;
    const known = unpublishedReview(state, answer);
    const withReview = isNew ? replace(remove(state, 'reviewById', reviewId), 'reviewById', known) : state;
    const withText = article?.id
      ? edit(withReview, 'reviewById', draftId, stored => stored.set('draftArticleId', article.id))
      : withReview;
    return saveReviewDraft(replace(withText, 'statusById', status), answer, draftId, draftArticleId);
  },

  UPDATE_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {reviewId, review, articleId} = answer;
    const known = unpublishedReview(state, answer);
    const withReview = review?.id ? replace(remove(state, 'reviewById', reviewId), 'reviewById', known) : state;
    return saveReviewDraft(withReview, answer, review?.id ?? reviewId, articleId);
  },
};
