import {action, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeFailCallback, invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId} from '@/packages/user/selectors/session';
import {handleFeedLock as callFeedLock, getFeedLock as readFeedLock} from '../api/feedManagement';
import * as api from '../api/feedPublishing';
import {draftsIn, draftWithId, findDraft, mayHaveReachedBackend, remoteCopyOf} from '../model/feed/drafts';
import {draftById} from '../model/feed/lookups';
import {PUBLISHED_ARTICLE_TYPE} from '../model/feed/serverDrafts';
import type {Draft} from '../model/records/feed/Draft';
import {fetchBackendVersion, fetchNewestText} from './backendVersions';
import {type StoredFeedText, sendFeedDraft, storeFeedText, type TextIdentity} from './storedFeedTexts';
import {currentDraftId, draftOfWriter, enqueueCall, reviewQueueKey, storeResponse} from './textQueue';

export type DraftParams = Omit<Parameters<typeof api.postFeedDraft>[0], 'draftOperType' | 'userId'> &
  TextIdentity & {isPartial?: boolean};

const saveFeedText = (work: ActionContext<DraftParams>, kept: StoredFeedText, draftOperType: 'create' | 'update') =>
  enqueueCall(work, kept.textId, async isLast => {
    const feedId = currentDraftId(work.getState(), kept.textId);
    const {draftId, statusId, articleId, isLocalFeed, syncFlag} = draftById(work.getState(), feedId);
    // nothing to send: a later call has newer text, or the author has deleted the draft or chosen the backend's version
    if (!isLast || !draftId || syncFlag) return {statusId, feedId, articleId, isLocalFeed};
    return sendFeedDraft(work, kept, draftOperType);
  });

/**
 * Saves a text for the first time. If that fails, `onFailed` gets the ids of the local draft, which the page needs for
 * its next save.
 */
export const postFeedDraft = asyncAction(
  'postFeedDraft',
  // `onFailed` is called below, with the ids of the local draft
  {reportsBy: {onSuccess: true}, log: '保存文章草稿失败：'},
  async (work: ActionContext<DraftParams>) => {
    const kept = storeFeedText(work, work.params.operType);
    try {
      return await saveFeedText(work, kept, 'create');
    } catch (error) {
      const {feedId, articleId} = kept;
      invokeFailCallback(work.params, {feedId, articleId, isLocalFeed: true, error});
      throw error;
    }
  },
);

export const updateFeedDraft = asyncAction(
  'updateFeedDraft',
  {reportsBy: 'callbacks', log: '更新文章草稿失败：'},
  async (work: ActionContext<DraftParams>) => saveFeedText(work, storeFeedText(work, work.params.operType), 'update'),
);

/** Stores a text as a local draft, without a request to the backend. */
export const storeFeedDraft =
  (params: ActionParams<DraftParams>): Thunk<StoredFeedText> =>
  (dispatch, getState) =>
    storeFeedText({dispatch, getState, params} as ActionContext<DraftParams>, params.operType);

/** Finds the id of the draft to delete. For a review `parentId` is the reviewed feed. */
function draftIdOf({getState, params}: ActionContext<ParamsOf<'wexaDeleteDraft'>>): string {
  const parentId = currentDraftId(getState(), params.parentId);
  if (params.parentType === 'feed') return parentId;
  const userId = activeUserId(getState());
  const reviews = draftsIn(getState().feed.draftById)
    .filter(draft => draft.draftType === 'review' && draft.feedId === parentId && draft.userId === userId)
    .toList();
  const meant = reviews.find(({articleId}) => articleId === params.articleId) ?? reviews.first();
  return meant?.draftId ?? parentId;
}

/**
 * Whether the draft must still be deleted at the backend. If the response to its first save was lost, the backend is
 * asked for the draft's id first.
 */
async function needsDeletion({dispatch, getState}: ActionContext<unknown>, textId: string): Promise<boolean> {
  const {draftById: before} = getState().feed;
  const draft = findDraft(before, textId);
  if (!draft || !mayHaveReachedBackend(draft)) return true;
  await dispatch(fetchBackendVersion({textId}));
  const draftId = currentDraftId(getState(), textId);
  // `fetchBackendVersion` may have merged the text into another local draft. If that draft has unsaved changes, it must
  // not be deleted
  return draftId === draft.draftId || draftWithId(before, draftId)?.syncFlag !== false;
}

export const deleteDraft = asyncAction(
  'deleteDraft',
  {reportsBy: 'callbacks', log: '删除草稿失败：'},
  async (work: ActionContext<ParamsOf<'wexaDeleteDraft'>>) => {
    const {getState, params} = work;
    const {parentType} = params;
    const userId = activeUserId(getState())!;
    const wantedId = draftIdOf(work);
    const {draftId: storedId, textId = wantedId} = draftById(getState(), wantedId);
    await enqueueCall(work, parentType === 'feed' ? textId : reviewQueueKey(params.parentId), async () => {
      if (parentType === 'feed' && !(await needsDeletion(work, textId))) return;
      const draftId = currentDraftId(getState(), textId);
      const {statusId = params.statusId, articleId = params.articleId, updatedAt} = draftById(getState(), draftId);
      const parentId = parentType === 'feed' ? draftId : params.parentId;
      await api.deleteDraft({...params, parentId, statusId, articleId});
      const held = draftOfWriter(getState(), userId, draftId);
      // keep the local draft if a page has changed it during the request, or has begun another text under the same id
      const isSame = storedId && (!held || held.draft.updatedAt === updatedAt);
      storeResponse(work, isSame ? [action('DELETE_LOCAL_DRAFT', {draftId, userId})] : []);
    });
  },
);

/**
 * Deletes the backend's draft of a text that its author has discarded, unless it was changed since, here or on another
 * device.
 */
const deleteDiscardedDraft =
  (draftId: string, {statusId, savedAt}: Partial<Draft>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const writer = activeUserId(getState());
    await dispatch(fetchNewestText({feedId: draftId})).catch(() => undefined);
    const there = draftById(getState(), draftId);
    const isSame = there.syncFlag && timeOf(there.savedAt) <= timeOf(savedAt);
    if (isSame && activeUserId(getState()) === writer)
      await dispatch(deleteDraft({parentId: draftId, parentType: 'feed', statusId}));
  };

/**
 * Resolves a conflict between the local and the backend's version of a text as its author has chosen. Returns a promise
 * if a draft must also be deleted at the backend.
 */
export const resolveConflictDraft =
  (params: ActionParams<{draftId: string; isChooseLocal?: boolean}>): Thunk<Promise<unknown> | undefined> =>
  (dispatch, getState) => {
    const {draftId, isChooseLocal} = params;
    const userId = activeUserId(getState())!;
    const draft = draftById(getState(), draftId);
    let deletion: Promise<unknown> | undefined;
    const {type, feed, article: currArticle} = remoteCopyOf(getState().feed.draftById, draftId)?.status ?? {};
    if (!isChooseLocal && type === PUBLISHED_ARTICLE_TYPE) {
      // the author has chosen the published article, so the local draft is deleted
      const article = action('ADD_FEED_DETAIL', {feedId: feed?.id ?? draftId, feedDetail: {feed, currArticle}});
      dispatch(withCacheClear(action('DELETE_LOCAL_DRAFT', {draftId, userId}), article));
      if (draft.savedAt) deletion = dispatch(deleteDiscardedDraft(draftId, draft));
    } else {
      dispatch(withCacheClear(action('RESOLVE_CONFLICT_DRAFT', {draftId, isChooseLocal})));
    }
    invokeSuccessCallback(params);
    return deletion;
  };

/** Tells the backend that the user begins or ends editing an article. The lock only warns others. */
export const handleFeedLock = asyncAction(
  'handleFeedLock',
  {reportsBy: 'valueOrRejection'},
  async ({params}: ActionContext<ParamsOf<'wexaHandleFeedLock'>>) => callFeedLock(params),
);

/** Fetches who is editing an article now. Locks nothing. */
export const getFeedLock = asyncAction(
  'getFeedLock',
  {reportsBy: 'valueOrRejection'},
  async ({params}: ActionContext<ParamsOf<'wexaGetFeedLock'>>) => readFeedLock(params),
);
