import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {ArticleProps} from '../records/feed/Article';
import {Draft} from '../records/feed/Draft';
import type {ArticleUpdate, FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {edit, patch, setFields} from './changes';
import {draftOf, storeDraft} from './drafts';

interface Written {
  draftId: string | undefined;
  draftType: 'feed' | 'review';
  feedId?: string;
  userId: string;
  operType: 'create' | 'update';
  article: ArticleUpdate;
  isLocalFeed?: boolean;
  savedAt?: string;
}

const WRITTEN = new Set(['title', 'abstract', 'content', 'cover', 'wordCount']);

/** Keeps the text as it was written: what the writer emptied is empty. Without its content nothing was written. */
function writeText(state: FeedState, article: ArticleUpdate): FeedState {
  const given = fieldsOf(article, ArticleProps);
  const mayEmpty = (key: string) => given.content !== undefined && WRITTEN.has(key);
  const fields = Object.fromEntries(
    Object.entries(given).filter(([key, value]) => value !== undefined || mayEmpty(key)),
  );
  return edit(state, 'articleById', article?.id, record => setFields(record, fields));
}

/** Every change has a time of its own, by which an answer tells whether the writer has gone on since. */
function timeOfChange({draftById}: FeedState, draftId: string | undefined): number {
  const held = draftOf(draftById, draftId);
  return held && !held.syncFlag ? Math.max(Date.now(), (held.updatedAt ?? 0) + 1) : Date.now();
}

/** Keeps a text on the device before the backend is asked, so that it is there whatever the backend answers. */
function writeDraft(state: FeedState, written: Written): FeedState {
  const {draftId, draftType, feedId, userId, operType, article, isLocalFeed} = written;
  const {savedAt = draftOf(state.draftById, draftId)?.savedAt} = written;
  const draft = new Draft({
    draftId,
    draftType,
    parentOperType: operType,
    feedId,
    articleId: article?.id,
    syncFlag: false,
    isLocalFeed,
    updatedAt: timeOfChange(state, draftId),
    savedAt,
    userId,
  });
  return storeDraft(writeText(state, article), draft);
}

const writeReview = (
  state: FeedState,
  {reviewId, feedId, userId, operType, article}: ActionPayloads['UPDATE_LOCAL_REVIEW'],
) => writeDraft(state, {draftId: reviewId, draftType: 'review', feedId, userId, operType, article});

/** What is written on this device. */
export const localDraftHandlers: Handlers<FeedState> = {
  CREATE_LOCAL_FEED: (state, {userId, feed, article, operType}) =>
    writeDraft(patch(state, 'feedById', feed), {
      draftId: feed.id,
      draftType: 'feed',
      feedId: feed.id,
      userId,
      operType,
      article,
      isLocalFeed: true,
    }),

  UPDATE_LOCAL_FEED: (state, {userId, feedId, article, operType}) =>
    writeDraft(state, {draftId: feedId, draftType: 'feed', feedId, userId, operType, article, isLocalFeed: false}),

  UPDATE_LOCAL_FEED_DRAFT: (state, {feedId, isLocalFeed = false, ...written}) =>
    writeDraft(state, {...written, draftId: feedId, draftType: 'feed', feedId, isLocalFeed}),

  CREATE_LOCAL_REVIEW: (state, {userId, feedId, review, article, operType}) =>
    writeDraft(patch(state, 'reviewById', review), {
      draftId: review.id,
      draftType: 'review',
      feedId,
      userId,
      operType,
      article,
    }),

  UPDATE_LOCAL_REVIEW: writeReview,
  UPDATE_LOCAL_REVIEW_DRAFT: (state, {review, ...written}) => writeReview(patch(state, 'reviewById', review), written),
};
