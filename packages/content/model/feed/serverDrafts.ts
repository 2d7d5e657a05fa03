import type {Handlers} from '@/packages/common/actions';
import {timeOf} from '@/packages/common/dateFormat';
import {Draft} from '../records/feed/Draft';
import type {DraftItem, FeedState} from '../records/feed/FeedState';
import {edit, mergeItem, present, remove, replace} from './changes';
import {unpublishedFeed} from './confirmedDrafts';
import {
  deleteDraft,
  draftOf,
  dropRemoteCopy,
  hereOf,
  keepRemoteCopy,
  remoteCopyOf,
  storeDraft,
  wordsOf,
} from './drafts';
import {isRival} from './nextStep';

/** The draft that an entry of the backend's list stands for. */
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

/** Among the copies beside drafts, an article that was published elsewhere. */
export const PUBLISHED = 'postFeed';

/** Whether an answer was on its way while a later text was saved. Both times are the backend's. */
function isOutdated({articleById}: FeedState, local: Draft | undefined, {article}: DraftItem): boolean {
  const held = local?.syncFlag ? articleById.get(local.articleId ?? '') : undefined;
  return timeOf(held?.updatedAt) > timeOf(article?.updatedAt);
}

/** Takes a draft of the backend; one that also has changes of this device keeps them until the user has chosen. */
function takeDraft(state: FeedState, draft: Draft, given: DraftItem): FeedState {
  const {feed} = given;
  const item = feed ? {...given, feed: unpublishedFeed(state, draft.draftId, feed)} : given;
  const local = draftOf(state.draftById, draft.draftId);
  if (isOutdated(state, local, item)) return state;
  if (local && !local.syncFlag) {
    const {savedAt} = draft;
    const there = {words: wordsOf(item.article ?? {}), savedAt};
    if (isRival(hereOf(state, local), there)) return keepRemoteCopy(state, draft.draftId!, {draft, status: item});
    // from this one he went on writing here
    if (timeOf(savedAt) <= timeOf(local.savedAt)) return state;
    // it was saved from here, but the answer didn't come
    return dropRemoteCopy(storeDraft(state, local.merge({savedAt, sent: undefined})), draft.draftId!);
  }
  return mergeItem(storeDraft(state, draft.set('publishedId', local?.publishedId ?? draft.publishedId)), item);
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
      const {savedAt, publishedId} = remote.draft;
      const chosen = local ? storeDraft(state, local.merge({savedAt, publishedId})) : state;
      return dropRemoteCopy(chosen, draftId);
    }
    const withoutText = remove(state, 'articleById', remote.status.article?.id);
    return mergeItem(storeDraft(withoutText, remote.draft), remote.status);
  },

  ADD_PUBLISHED_RIVAL(state, {draftId, feed, article}) {
    const local = draftOf(state.draftById, draftId);
    if (!local) return state;
    const none = {draftId: undefined, articleId: undefined, sent: undefined};
    const draft = local.merge({...none, parentOperType: 'update', publishedId: article.id});
    return keepRemoteCopy(state, draftId, {draft, status: {type: PUBLISHED, feed, article}});
  },

  DELETE_LOCAL_DRAFT(state, {draftId}) {
    if (!draftId) return state;
    const withFeed = edit(state, 'feedById', draftId, feed => feed.remove('draftArticleId'));
    return deleteDraft(dropRemoteCopy(withFeed, draftId), draftId);
  },
};
