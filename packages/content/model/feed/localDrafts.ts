import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {ArticleProps} from '../records/feed/Article';
import {Draft, type DraftFields} from '../records/feed/Draft';
import type {ArticleUpdate, FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import type {AtUser} from '../records/feed/Review';
import {changeRecord, patchRecord, setFields} from './changes';
import {comparableText, draftWithId, localVersionOf, storeDraft, storeRemoteCopy} from './drafts';
import {isConflict} from './nextStep';

/** The version on which a text is based: the backend's draft and the published article. */
export interface BaseVersion {
  savedAt?: string;
  publishedId?: string;
}

interface Written {
  draftId: string | undefined;
  textId?: string;
  draftType: 'feed' | 'review';
  feedId?: string;
  userId: string;
  operType: 'create' | 'update';
  article: ArticleUpdate;
  isLocalFeed?: boolean;
  /** If missing, the base version of the stored draft stays. */
  baseVersion?: BaseVersion;
  atUsers?: AtUser[];
  knownWords?: DraftFields['knownWords'];
}

const WRITTEN_FIELDS = new Set(['title', 'abstract', 'content', 'cover', 'wordCount']);

/**
 * Stores a text. Undefined fields change nothing, but if `content` is given, undefined `WRITTEN_FIELDS` are emptied.
 */
function writeText(state: FeedState, article: ArticleUpdate): FeedState {
  const given = fieldsOf(article, ArticleProps);
  const mayEmpty = (key: string) => given.content !== undefined && WRITTEN_FIELDS.has(key);
  const fields = Object.fromEntries(
    Object.entries(given).filter(([key, value]) => value !== undefined || mayEmpty(key)),
  );
  return changeRecord(state, 'articleById', article?.id, record => setFields(record, fields));
}

/**
 * Returns a different time for each change. When a response arrives, the draft's time shows whether the author has
 * continued writing since the request.
 */
function timeOfChange({draftById}: FeedState, draftId: string | undefined): number {
  const stored = draftWithId(draftById, draftId);
  return stored && !stored.syncFlag ? Math.max(Date.now(), (stored.updatedAt ?? 0) + 1) : Date.now();
}

/** Stores a text on the device before it is sent, so that a failed request doesn't lose it. */
function writeDraft(state: FeedState, written: Written): FeedState {
  const {draftId, textId, draftType, feedId, userId, operType, article, isLocalFeed, atUsers, knownWords} = written;
  const stored = draftWithId(state.draftById, draftId);
  const {savedAt, publishedId} = written.baseVersion ?? stored ?? {};
  const published = state.articleById.get(publishedId ?? '');
  const draft = new Draft({
    draftId,
    textId,
    name: stored?.name ?? published?.name,
    draftType,
    parentOperType: operType,
    feedId,
    articleId: article?.id,
    syncFlag: false,
    isLocalFeed,
    updatedAt: timeOfChange(state, draftId),
    savedAt,
    publishedId,
    sent: stored?.sent,
    atUsers,
    knownWords,
    userId,
  });
  return storeDraft(writeText(storeConflict(state, stored, written), article), draft);
}

/**
 * Another device may have saved a newer draft than the one on which the author's text is based. The newer draft is then
 * stored separately, as a conflict, until the author has chosen a version.
 */
export function storeConflict(
  state: FeedState,
  stored: Draft | undefined,
  {baseVersion, article}: Pick<Written, 'baseVersion' | 'article'>,
): FeedState {
  if (!baseVersion || !stored?.syncFlag || !stored.savedAt) return state;
  const text = state.articleById.get(stored.articleId ?? '');
  const local = {...localVersionOf(state, stored), ...baseVersion, words: comparableText(article ?? {})};
  const backend = {words: comparableText(text ?? {}), savedAt: stored.savedAt};
  if (!isConflict(local, backend)) return state;
  const feed = state.feedById.get(stored.feedId ?? '');
  return storeRemoteCopy(state, stored.draftId!, {draft: stored, status: {type: 'postFeedDraft', feed, article: text}});
}

const writeReview = (state: FeedState, {reviewId, ...written}: ActionPayloads['UPDATE_LOCAL_REVIEW']) =>
  writeDraft(state, {...written, draftId: reviewId, draftType: 'review'});

export const localDraftHandlers: Handlers<FeedState> = {
  UPDATE_DRAFT(state, {draftId, fields}) {
    const draft = draftWithId(state.draftById, draftId);
    return draft ? state.set('draftById', state.draftById.set(draftId, draft.merge(fields))) : state;
  },

  CREATE_LOCAL_FEED: (state, {userId, feed, article, operType, textId}) =>
    writeDraft(patchRecord(state, 'feedById', feed), {
      draftId: feed.id,
      textId,
      draftType: 'feed',
      feedId: feed.id,
      userId,
      operType,
      article,
      isLocalFeed: true,
    }),

  UPDATE_LOCAL_FEED: (state, {feedId, ...written}) =>
    writeDraft(state, {...written, draftId: feedId, draftType: 'feed', feedId, isLocalFeed: false}),

  UPDATE_LOCAL_FEED_DRAFT: (state, {feedId, isLocalFeed = false, feed, ...written}) =>
    writeDraft(patchRecord(state, 'feedById', feed), {
      ...written,
      draftId: feedId,
      draftType: 'feed',
      feedId,
      isLocalFeed,
    }),

  CREATE_LOCAL_REVIEW: (state, {userId, feedId, review, article, operType, atUsers, knownWords}) =>
    writeDraft(patchRecord(state, 'reviewById', review), {
      draftId: review.id,
      draftType: 'review',
      feedId,
      userId,
      operType,
      article,
      atUsers,
      knownWords,
    }),

  UPDATE_LOCAL_REVIEW: writeReview,
  UPDATE_LOCAL_REVIEW_DRAFT: (state, {review, ...written}) =>
    writeReview(patchRecord(state, 'reviewById', review), written),
};
