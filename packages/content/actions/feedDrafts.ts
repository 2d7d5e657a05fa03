import {action, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeFailCallback, invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId} from '@/packages/user/selectors/session';
import {handleFeedLock as callFeedLock, getFeedLock as readFeedLock} from '../api/feedCare';
import * as api from '../api/feedPublishing';
import {draftOf, draftsIn, findDraft, isInDoubt, remoteCopyOf} from '../model/feed/drafts';
import {draftById} from '../model/feed/lookups';
import {PUBLISHED} from '../model/feed/serverDrafts';
import type {Draft} from '../model/records/feed/Draft';
import {type KeptBy, type KeptFeed, keepFeedText, sendFeedDraft} from './keptFeeds';
import {fetchNewestText, fetchTextThere} from './textQuestions';
import {currentId, inTurn, reviewTurn, storeAnswer, writersDraft} from './textTurns';

export type DraftParams = Omit<Parameters<typeof api.postFeedDraft>[0], 'draftOperType' | 'userId'> &
  KeptBy & {isPartial?: boolean};

const saveFeedText = (work: Work<DraftParams>, kept: KeptFeed, draftOperType: 'create' | 'update') =>
  inTurn(work, kept.textId, async isLast => {
    const feedId = currentId(work.getState(), kept.textId);
    const {draftId, statusId, articleId, isLocalFeed, syncFlag} = draftById(work.getState(), feedId);
    // what waits behind knows a newer text; and the writer may have taken the backend's copy meanwhile
    if (!isLast || !draftId || syncFlag) return {statusId, feedId, articleId, isLocalFeed};
    return sendFeedDraft(work, kept, draftOperType);
  });

/** The first time that a text is saved. When that fails, the page goes on with the draft of this device. */
export const postFeedDraft = asyncAction(
  'postFeedDraft',
  // `onFailed` is called below, with the draft
  {tells: {onSuccess: true}, log: '保存文章草稿失败：'},
  async (work: Work<DraftParams>) => {
    const kept = keepFeedText(work, work.params.operType);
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
  {tells: 'callbacks', log: '更新文章草稿失败：'},
  async (work: Work<DraftParams>) => saveFeedText(work, keepFeedText(work, work.params.operType), 'update'),
);

/** Makes a text a draft of this device, without asking the backend. */
export const keepFeedDraft =
  (params: ActionParams<DraftParams>): Thunk<KeptFeed> =>
  (dispatch, getState) =>
    keepFeedText({dispatch, getState, params} as Work<DraftParams>, params.operType);

/** The draft that a row stands for: a review's names the feed that it is about. */
function draftIdOf({getState, params}: Work<ParamsOf<'wexaDeleteDraft'>>): string {
  const parentId = currentId(getState(), params.parentId);
  if (params.parentType === 'feed') return parentId;
  const userId = activeUserId(getState());
  const reviews = draftsIn(getState().feed.draftById)
    .filter(draft => draft.draftType === 'review' && draft.feedId === parentId && draft.userId === userId)
    .toList();
  const meant = reviews.find(({articleId}) => articleId === params.articleId) ?? reviews.first();
  return meant?.draftId ?? parentId;
}

/** Whether there is a draft to delete, once the backend has said what it calls a text whose first answer was lost. */
async function isLeft({dispatch, getState}: Work<unknown>, textId: string): Promise<boolean> {
  const {draftById: before} = getState().feed;
  const draft = findDraft(before, textId);
  if (!draft || !isInDoubt(draft)) return true;
  await dispatch(fetchTextThere({textId}));
  const draftId = currentId(getState(), textId);
  // it may have ended in favour of another one, in which something new waits
  return draftId === draft.draftId || draftOf(before, draftId)?.syncFlag !== false;
}

export const deleteDraft = asyncAction(
  'deleteDraft',
  {tells: 'callbacks', log: '删除草稿失败：'},
  async (work: Work<ParamsOf<'wexaDeleteDraft'>>) => {
    const {getState, params} = work;
    const {parentType} = params;
    const userId = activeUserId(getState())!;
    const begunId = draftIdOf(work);
    const {draftId: begun, textId = begunId} = draftById(getState(), begunId);
    await inTurn(work, parentType === 'feed' ? textId : reviewTurn(params.parentId), async () => {
      if (parentType === 'feed' && !(await isLeft(work, textId))) return;
      const draftId = currentId(getState(), textId);
      const {statusId = params.statusId, articleId = params.articleId, updatedAt} = draftById(getState(), draftId);
      const parentId = parentType === 'feed' ? draftId : params.parentId;
      await api.deleteDraft({...params, parentId, statusId, articleId});
      const held = writersDraft(getState(), userId, draftId);
      // a page that is still open may have gone on writing, or have begun another text under the same id
      const isSame = begun && (!held || held.draft.updatedAt === updatedAt);
      storeAnswer(work, isSame ? [action('DELETE_LOCAL_DRAFT', {draftId, userId})] : []);
    });
  },
);

/** Deletes what the backend has of a text that was given up, but nothing that was begun since, here or on another device. */
const deleteGivenUp =
  (draftId: string, {statusId, savedAt}: Partial<Draft>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const writer = activeUserId(getState());
    await dispatch(fetchNewestText({feedId: draftId})).catch(() => undefined);
    const there = draftById(getState(), draftId);
    const isSame = there.syncFlag && timeOf(there.savedAt) <= timeOf(savedAt);
    if (isSame && activeUserId(getState()) === writer)
      await dispatch(deleteDraft({parentId: draftId, parentType: 'feed', statusId}));
  };

/** Of a text that was changed here and elsewhere, one stays. Answers when the other one has gone, if that takes a call. */
export const resolveConflictDraft =
  (params: ActionParams<{draftId: string; isChooseLocal?: boolean}>): Thunk<Promise<unknown> | undefined> =>
  (dispatch, getState) => {
    const {draftId, isChooseLocal} = params;
    const userId = activeUserId(getState())!;
    const draft = draftById(getState(), draftId);
    let deletion: Promise<unknown> | undefined;
    const {type, feed, article: currArticle} = remoteCopyOf(getState().feed.draftById, draftId)?.status ?? {};
    if (!isChooseLocal && type === PUBLISHED) {
      // the published article itself is what he goes on with
      const article = action('ADD_FEED_DETAIL', {feedId: feed?.id ?? draftId, feedDetail: {feed, currArticle}});
      dispatch(changed(action('DELETE_LOCAL_DRAFT', {draftId, userId}), article));
      if (draft.savedAt) deletion = dispatch(deleteGivenUp(draftId, draft));
    } else {
      dispatch(changed(action('RESOLVE_CONFLICT_DRAFT', {draftId, isChooseLocal})));
    }
    invokeSuccessCallback(params);
    return deletion;
  };

export const handleFeedLock = asyncAction(
  'handleFeedLock',
  {tells: 'valueOrRejection'},
  async ({params}: Work<ParamsOf<'wexaHandleFeedLock'>>) => callFeedLock(params),
);

export const getFeedLock = asyncAction(
  'getFeedLock',
  {tells: 'valueOrRejection'},
  async ({params}: Work<ParamsOf<'wexaGetFeedLock'>>) => readFeedLock(params),
);
