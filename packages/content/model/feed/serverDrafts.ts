import type {Handlers} from '@/packages/common/actions';
import {timeOf} from '@/packages/common/dateFormat';
import {Draft} from '../records/feed/Draft';
import type {DraftItem, FeedState} from '../records/feed/FeedState';
import {changeRecord, compact, mergeStatusItem, overwriteFields, removeRecord} from './changes';
import {mergeUnpublishedFeed} from './confirmedDrafts';
import {
  comparableText,
  deleteRemoteCopy,
  draftWithId,
  localVersionOf,
  remoteCopyOf,
  removeStoredDraft,
  storeDraft,
  storeRemoteCopy,
} from './drafts';
import {isConflict} from './nextStep';

/** Makes a `Draft` from an entry of the backend's list. */
function draftFrom({type, status, feed, review, article}: DraftItem, userId: string): Draft {
  const isFeed = type === 'postFeedDraft';
  const parent = isFeed ? feed : review;
  return new Draft({
    draftId: parent?.id,
    name: article?.name,
    draftType: isFeed ? 'feed' : 'review',
    parentOperType: parent?.articleId ? 'update' : 'create',
    statusId: status?.id,
    feedId: isFeed ? feed?.id : review?.parent,
    articleId: article?.id,
    syncFlag: true,
    isLocalFeed: false,
    updatedAt: timeOf(article?.updatedAt) || Date.now(),
    savedAt: article?.updatedAt,
    publishedId: isFeed ? feed?.articleId : undefined,
    userId,
  });
}

/** The type of a conflicting version that isn't a draft, but a published article. */
export const PUBLISHED_ARTICLE_TYPE = 'postFeed';

/**
 * Whether a response is older than the stored text, because it was requested before the text was saved. Both times are
 * from the backend's clock.
 */
function isOutdated({articleById}: FeedState, local: Draft | undefined, {article}: DraftItem): boolean {
  const stored = local?.syncFlag ? articleById.get(local.articleId ?? '') : undefined;
  return timeOf(stored?.updatedAt) > timeOf(article?.updatedAt);
}

/**
 * Stores a draft from the backend. If it conflicts with unsaved changes on this device, both versions are stored until
 * the author has chosen one.
 */
function storeBackendDraft(state: FeedState, draft: Draft, given: DraftItem): FeedState {
  const {feed} = given;
  const item = feed ? {...given, feed: mergeUnpublishedFeed(state, draft.draftId, feed)} : given;
  const local = draftWithId(state.draftById, draft.draftId);
  if (isOutdated(state, local, item)) return state;
  if (local && !local.syncFlag) {
    const {savedAt} = draft;
    const backend = {words: comparableText(item.article ?? {}), savedAt};
    if (isConflict(localVersionOf(state, local), backend))
      return storeRemoteCopy(state, draft.draftId!, {draft, status: item});
    // the local text is already based on this draft
    if (timeOf(savedAt) <= timeOf(local.savedAt)) return state;
    // the draft contains what this device has sent: the backend saved it, but the response was lost
    return deleteRemoteCopy(storeDraft(state, local.merge({savedAt, sent: undefined})), draft.draftId!);
  }
  return mergeStatusItem(storeDraft(state, draft.set('publishedId', local?.publishedId ?? draft.publishedId)), item);
}

/** Handles drafts that were fetched from the backend, and their conflicts with local changes. */
export const serverDraftHandlers: Handlers<FeedState> = {
  ADD_DRAFTLIST_DATAS: (state, {userId, drafts}) =>
    compact(drafts).reduce((before, item) => storeBackendDraft(before, draftFrom(item, userId), item), state),

  ADD_FEED_REVIEW_DRAFT(state, {feedId, userId, review, article}) {
    if (!review?.id || !article?.id) return state;
    const draft = draftFrom({review, article}, userId).set('feedId', feedId);
    const local = draftWithId(state.draftById, review.id);
    if (local && !local.syncFlag) return storeBackendDraft(state, draft, {review, article});
    if (isOutdated(state, local, {article})) return state;
    return overwriteFields(overwriteFields(storeDraft(state, draft), 'reviewById', review), 'articleById', article);
  },

  RESOLVE_CONFLICT_DRAFT(state, {draftId, isChooseLocal}) {
    const remote = remoteCopyOf(state.draftById, draftId);
    if (!remote) return state;
    const local = draftWithId(state.draftById, draftId);
    if (isChooseLocal) {
      const {savedAt, publishedId} = remote.draft;
      const chosen = local ? storeDraft(state, local.merge({savedAt, publishedId})) : state;
      return deleteRemoteCopy(chosen, draftId);
    }
    const withoutText = removeRecord(state, 'articleById', remote.status.article?.id);
    return mergeStatusItem(storeDraft(withoutText, remote.draft), remote.status);
  },

  ADD_PUBLISHED_CONFLICT(state, {draftId, feed, article}) {
    const local = draftWithId(state.draftById, draftId);
    if (!local) return state;
    const none = {draftId: undefined, articleId: undefined, sent: undefined};
    const draft = local.merge({...none, parentOperType: 'update', publishedId: article.id});
    return storeRemoteCopy(state, draftId, {draft, status: {type: PUBLISHED_ARTICLE_TYPE, feed, article}});
  },

  DELETE_LOCAL_DRAFT(state, {draftId}) {
    if (!draftId) return state;
    const withFeed = changeRecord(state, 'feedById', draftId, feed => feed.remove('draftArticleId'));
    return removeStoredDraft(deleteRemoteCopy(withFeed, draftId), draftId);
  },
};
