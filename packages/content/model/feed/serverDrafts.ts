import type {Handlers} from '@/packages/common/actions';
import {timeOf} from '@/packages/common/dateFormat';
import {Draft} from '../records/feed/Draft';
import type {DraftItem, FeedState} from '../records/feed/FeedState';
import {edit, mergeItem, present, remove, replace} from './changes';
import {unpublishedFeed} from './confirmedDrafts';
import {deleteDraft, draftOf, dropRemoteCopy, keepRemoteCopy, remoteCopyOf, storeDraft, wordsOf} from './drafts';

/** The draft that an entry of the backend's list stands for. */
function draftFrom({type, status, feed, review, article}: DraftItem, userId: string): Draft {
  const isFeed = type === 'postFeedDraft';
  const parent = isFeed ? feed : review;
  return new Draft({
    draftId: parent?.id,
    draftType: isFeed ? 'feed' : 'review',
    parentOperType: parent?.articleId ? 'update' : 'create',
    statusId: status?.id,
    feedId: isFeed ? feed?.id : review?.parent,
    articleId: article?.id,
    syncFlag: true,
    isLocalFeed: false,
    updatedAt: timeOf(article?.updatedAt) || Date.now(),
    savedAt: article?.updatedAt,
    userId,
  });
}

/** Whether an answer was on its way while a later text was saved. Both times are the backend's. */
function isOutdated({articleById}: FeedState, local: Draft | undefined, {article}: DraftItem): boolean {
  const held = local?.syncFlag ? articleById.get(local.articleId ?? '') : undefined;
  return timeOf(held?.updatedAt) > timeOf(article?.updatedAt);
}

/** Whether a text of this device says the same as the backend's: it was saved, but the answer didn't come. */
const isSaved = ({articleById}: FeedState, {articleId}: Draft, {article}: DraftItem): boolean =>
  wordsOf(articleById.get(articleId ?? '') ?? {}) === wordsOf(article ?? {});

/** Takes a draft of the backend; one that also has changes of this device keeps them until the user has chosen. */
function takeDraft(state: FeedState, draft: Draft, given: DraftItem): FeedState {
  const {feed} = given;
  const item = feed ? {...given, feed: unpublishedFeed(state, draft.draftId, feed)} : given;
  const local = draftOf(state.draftById, draft.draftId);
  if (isOutdated(state, local, item)) return state;
  if (local && !local.syncFlag) {
    // from this one he went on writing here
    if (timeOf(draft.savedAt) <= timeOf(local.savedAt)) return state;
    if (!isSaved(state, local, item)) return keepRemoteCopy(state, draft.draftId!, {draft, status: item});
    return dropRemoteCopy(storeDraft(state, local.set('savedAt', draft.savedAt)), draft.draftId!);
  }
  return mergeItem(storeDraft(state, draft), item);
}

/** Drafts that the backend holds, and their conflicts with what was written here. */
export const serverDraftHandlers: Handlers<FeedState> = {
  ADD_DRAFTLIST_DATAS: (state, {userId, drafts}) =>
    present(drafts).reduce((before, item) => takeDraft(before, draftFrom(item, userId), item), state),

  ADD_FEED_REVIEW_DRAFT(state, {feedId, userId, review, article}) {
    if (!review?.id || !article?.id) return state;
    const draft = draftFrom({review, article}, userId).set('feedId', feedId);
    const local = draftOf(state.draftById, review.id);
    if (local && !local.syncFlag) return takeDraft(state, draft, {review, article});
    if (isOutdated(state, local, {article})) return state;
    return replace(replace(storeDraft(state, draft), 'reviewById', review), 'articleById', article);
  },

  RESOLVE_CONFLICT_DRAFT(state, {draftId, isChooseLocal}) {
    const remote = remoteCopyOf(state.draftById, draftId);
    if (!remote) return state;
    const local = draftOf(state.draftById, draftId);
    if (isChooseLocal) {
      const chosen = local ? storeDraft(state, local.set('savedAt', remote.draft.savedAt)) : state;
      return dropRemoteCopy(chosen, draftId);
    }
    const withoutText = remove(state, 'articleById', remote.status.article?.id);
    return mergeItem(storeDraft(withoutText, remote.draft), remote.status);
  },

  DELETE_LOCAL_DRAFT(state, {draftId}) {
    if (!draftId) return state;
    const withFeed = edit(state, 'feedById', draftId, feed => feed.remove('draftArticleId'));
    return deleteDraft(dropRemoteCopy(withFeed, draftId), draftId);
  },
};
