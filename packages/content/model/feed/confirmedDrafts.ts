import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {Draft} from '../records/feed/Draft';
import type {ArticleUpdate, FeedState, StatusUpdate} from '../records/feed/FeedState';
import {edit, remove, replace} from './changes';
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
}

/**
 * The backend has a draft now. Its text takes the place of the local one, unless the answer brought none or the writer
 * has gone on since: then the local text stays, and still waits to be saved.
 */
function confirmDraft(state: FeedState, saved: Saved): FeedState {
  const {draftType, localId, draftId, feedId, userId, operType, textId, sentAt, article, status} = saved;
  const local = draftOf(state.draftById, localId);
  const hasGoneOn = sentAt !== undefined && local !== undefined && local.updatedAt !== sentAt;
  const isTaken = !!article?.id && !hasGoneOn;
  const cleaned = isTaken ? remove(state, 'articleById', textId) : state;
  const draft = new Draft({
    draftId,
    draftType,
    parentOperType: operType,
    statusId: status?.id,
    feedId,
    articleId: isTaken ? article.id : (local?.articleId ?? textId),
    syncFlag: isTaken,
    isLocalFeed: false,
    updatedAt: hasGoneOn ? local?.updatedAt : Date.now(),
    userId,
  });
  const withDraft = storeDraft(cleaned, draft);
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

/** Drafts that the backend confirmed. */
export const confirmedDraftHandlers: Handlers<FeedState> = {
  POST_FEED_DRAFT_SUCCESS(state, answer) {
    const {operType, feedId, feed, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!feed?.id;
    const withFeed = isNew ? replace(remove(state, 'feedById', feedId), 'feedById', feed) : state;
    return saveFeedDraft(replace(withFeed, 'statusById', status), answer, isNew ? feed.id! : feedId, draftArticleId);
  },

  UPDATE_FEED_DRAFT_SUCCESS: (state, answer) =>
    saveFeedDraft(replace(state, 'feedById', answer.feed), answer, answer.feed?.id ?? answer.feedId, answer.articleId),

  POST_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {operType, reviewId, review, article, status, draftArticleId} = answer;
    const isNew = operType === 'create' && !!review?.id;
    const draftId = isNew ? review.id! : reviewId;
    const withReview = isNew ? replace(remove(state, 'reviewById', reviewId), 'reviewById', review) : state;
    const withText = article?.id
      ? edit(withReview, 'reviewById', draftId, stored => stored.set('draftArticleId', article.id))
      : withReview;
    return saveReviewDraft(replace(withText, 'statusById', status), answer, draftId, draftArticleId);
  },

  UPDATE_REVIEW_DRAFT_SUCCESS(state, answer) {
    const {reviewId, review, articleId} = answer;
    const withReview = review?.id ? replace(remove(state, 'reviewById', reviewId), 'reviewById', review) : state;
    return saveReviewDraft(withReview, answer, review?.id ?? reviewId, articleId);
  },
};
