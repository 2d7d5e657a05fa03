import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {generateUUID} from '@/packages/common/ids';
import type {ActionParams} from '@/packages/common/params';
import {deleteOnce} from '@/packages/common/sendOnce';
import type {RootState} from '@/packages/common/state';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId, activeUserInfo} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import type {ReviewDetail} from '../model/feed/detailViews';
import {findDraft} from '../model/feed/drafts';
import {getFeedReviewDraft, getUserFeedReview} from '../model/feed/draftViews';
import {articleById, draftById, reviewById} from '../model/feed/lookups';
import type {Draft, DraftFields} from '../model/records/feed/Draft';
import {deleteDraft} from './feedDrafts';
import {fetchFeedReviews} from './feedReading';
import {createArticle, createReview} from './localContents';
import type {TextIdentity} from './storedFeedTexts';
import {
  currentDraftId,
  draftOfWriter,
  enqueueCall,
  reviewQueueKey,
  storeResponse,
  textIfChangedSince,
} from './textQueue';
import {writingCountActions} from './writingCounts';

type OperType = 'create' | 'update';
type ReviewIds = Pick<ParamsOf<'wexaPostReview'>, 'reviewId' | 'articleId'>;
type ReviewText = Pick<ParamsOf<'wexaPostReview'>, 'feedId' | 'content' | 'abstract' | 'reviewScore' | 'atUsers'>;
/** Identifies the text that a page shows: see `TextIdentity`. */
type Identity = Pick<TextIdentity, 'textId' | 'writer'>;
type ReviewToStore = ReviewText & ReviewIds & Identity & Partial<Pick<DraftFields, 'knownWords'>>;
interface ReviewParams
  extends ReviewText,
    Identity,
    Pick<ParamsOf<'wexaPostReview'>, 'feedType' | 'title' | 'repostFlag'> {
  /**
   * The user has no published review, as far as the page knows. His stars replace those of an earlier try whose
   * response was lost.
   */
  isFirstReview?: boolean;
}
type PostParams = ReviewParams & ReviewIds & Pick<ParamsOf<'wexaPostReview'>, 'postType'>;

/** Moves another draft of the same review to a new id, because the text that is being saved needs the old one. */
function moveToNewId({draftId, articleId: id, atUsers, knownWords}: Draft, params: ReviewText, userId: string) {
  const {feedId} = params;
  const reviewId = generateUUID();
  const review = createReview(params, {reviewId, creatorId: userId});
  return batchActions([
    action('DELETE_LOCAL_DRAFT', {draftId, userId}),
    action('CREATE_LOCAL_REVIEW', {userId, feedId, review, article: {id}, operType: 'create', atUsers, knownWords}),
    action('CREATE_LOCAL_DRAFT', {draftId: reviewId, userId}),
  ]);
}

/** Finds the draft that stores the text of a review, or chooses the ids for a new draft. */
function findDraftFor(state: RootState, {feedId, textId, ...params}: ReviewToStore, userId: string) {
  const draftOf = (id?: string) => draftOfWriter(state, userId, id)?.draft;
  // a draft that was begun before the published review was loaded has another id than `reviewId`. Its text becomes the
  // review's next version
  const begun = textId ? draftOf(textId) : getFeedReviewDraft(state, feedId);
  const next = draftOf(params.reviewId ?? textId);
  const isTaken = begun && next && begun.draftId !== next.draftId;
  const held = isTaken ? undefined : next;
  return {
    begun,
    held,
    otherDraft: isTaken ? next : undefined,
    reviewId: held?.draftId ?? params.reviewId ?? textId ?? generateUUID(),
    articleId: held?.articleId ?? params.articleId ?? begun?.articleId ?? generateUUID(),
  };
}

/** The action that stores a text in the draft that `findDraftFor` has found. */
function writeReview(
  params: ReviewToStore,
  {begun, held, reviewId, articleId}: ReturnType<typeof findDraftFor>,
  {userId, operType}: {userId: string; operType: OperType},
) {
  const {feedId, atUsers} = params;
  const article = createArticle({...params, wordCount: params.content.length}, {articleId});
  const knownWords = {...(held ?? begun)?.knownWords, ...params.knownWords};
  const written = {userId, article, feedId, operType, atUsers, knownWords};
  const review = operType === 'create' ? createReview(params, {reviewId, creatorId: userId}) : undefined;
  if (held) return action('UPDATE_LOCAL_REVIEW_DRAFT', {...written, reviewId, review});
  return review
    ? action('CREATE_LOCAL_REVIEW', {...written, review})
    : action('UPDATE_LOCAL_REVIEW', {...written, reviewId});
}

/** Stores a review on the device before it is sent. */
function storeReviewText({dispatch, getState, params}: ActionContext<ReviewToStore>, operType: OperType) {
  const {writer: userId = activeUserId(getState())!} = params;
  const place = findDraftFor(getState(), params, userId);
  const {begun, otherDraft, reviewId} = place;
  const begunId = begun?.draftId;
  if (otherDraft) dispatch(moveToNewId(otherDraft, params, userId));
  dispatch(
    batchActions([
      ...(begunId && begunId !== reviewId ? [action('DELETE_LOCAL_DRAFT', {draftId: begunId, userId})] : []),
      writeReview(params, place, {userId, operType}),
      action('CREATE_LOCAL_DRAFT', {draftId: reviewId, userId}),
    ]),
  );
  return {userId, reviewId, sentAt: draftOfWriter(getState(), userId, reviewId)?.draft.updatedAt};
}

/** The active user's published review of a feed, and his draft. */
const ownReviews = (state: RootState, feedId: string) => ({
  review: getUserFeedReview(state, feedId, activeUserId(state)),
  draft: getFeedReviewDraft(state, feedId),
});

const textLength = (state: RootState, reviewId: string) =>
  (articleById(state, reviewById(state, reviewId).articleId).content ?? '').length;

async function publish(work: ActionContext<PostParams>, operType: OperType) {
  const {getState, state} = work;
  const {textId: _textId, writer: _writer, isFirstReview, ...params} = work.params;
  const {feedId, content, postType} = params;
  const articleId = postType === 'fromDraft' ? params.articleId : undefined;
  const kept = storeReviewText({...work, params: {...work.params, articleId, knownWords: {sent: content}}}, operType);

  return enqueueCall(work, reviewQueueKey(feedId), async () => {
    const {userId} = kept;
    const reviewId = currentDraftId(getState(), kept.reviewId);
    const {articleId: draftArticleId, textId, updatedAt} = draftById(getState(), reviewId);
    // another call may have stored the same text again and set a new `updatedAt`, although nothing has changed
    const sentAt = articleById(getState(), draftArticleId).content === content ? updatedAt : kept.sentAt;
    const {nickname, avatar} = activeUserInfo(getState());
    const sender = {userId, nickname, avatar};
    const ids = {reviewId, articleId: draftArticleId};
    // the backend ignores the stars of an update
    const replacesStars = isFirstReview && params.reviewScore !== reviewById(getState(), reviewId).score;
    const answer = await api.postReview({...params, ...sender, ...ids, operType: replacesStars ? 'create' : operType});

    const {review, point} = answer;
    const publishedId = review?.id ?? reviewId;
    // the review was deleted elsewhere, so the backend has published a new one
    const isRepublished = operType === 'update' && publishedId !== reviewId;
    const article = textIfChangedSince(work, userId, reviewId, sentAt);
    const {atUsers} = draftOfWriter(getState(), userId, reviewId)?.draft ?? {};
    const written = {userId, feedId, atUsers, knownWords: {published: content}};
    const {creatorId} = reviewById(state, reviewId);
    const counts =
      operType === 'create'
        ? writingCountActions(state, userId, {words: content.length, reviews: content ? 1 : 0})
        : writingCountActions(state, creatorId, {words: content.length - textLength(state, reviewId)});
    const answered = {...answer, draftArticleId, userId};
    const own = [
      ...(isRepublished ? [action('DELETE_REVIEW_SUCCESS', {reviewId, userId})] : []),
      (operType === 'create' || isRepublished) && review
        ? action('POST_REVIEW_SUCCESS', {...answered, review, draftReviewId: reviewId})
        : action('UPDATE_REVIEW_SUCCESS', answered),
      action('DELETE_LOCAL_DRAFT', {draftId: reviewId, userId}),
      ...(article
        ? [
            action('UPDATE_LOCAL_REVIEW', {...written, reviewId: publishedId, textId, article, operType: 'update'}),
            action('CREATE_LOCAL_DRAFT', {draftId: publishedId, userId}),
          ]
        : []),
    ];
    storeResponse(work, own, [...getUpdateActiveUserIntegralAction(state, point), ...counts]);
    return {point};
  });
}

export const postReview = asyncAction(
  'postReview',
  {reportsBy: 'callbacks', log: '发布点评失败：'},
  (work: ActionContext<PostParams>) => publish(work, 'create'),
);

export const updateReview = asyncAction(
  'updateReview',
  {reportsBy: 'callbacks', log: '更新点评失败：'},
  (work: ActionContext<PostParams>) => publish(work, 'update'),
);

/** Fetches the active user's published review of a feed, which he may have written on another device meanwhile. */
export const fetchOwnReview =
  ({feedId}: {feedId: string}): Thunk<Promise<ReviewDetail | undefined>> =>
  async (dispatch, getState) => {
    await dispatch(fetchFeedReviews({feedId, commentCount: 0, noCache: true}));
    return ownReviews(getState(), feedId).review;
  };

/** Publishes the active user's review of a feed, or a new version of it. */
export const publishReview =
  (params: ActionParams<ReviewParams>): Thunk<Promise<{point: number} | undefined>> =>
  (dispatch, getState) => {
    const {review, draft: begun} = ownReviews(getState(), params.feedId);
    const draft = params.textId ? findDraft(getState().feed.draftById, params.textId) : begun;
    const {articleId} = draft ?? {};
    const asked = {...params, articleId, postType: draft ? ('fromDraft' as const) : ('direct' as const)};
    return dispatch(
      review ? updateReview({...asked, reviewId: review.id}) : postReview({...asked, reviewId: draft?.draftId}),
    );
  };

/** Stores a review as a local draft, without a request to the backend. */
export const storeReviewDraft =
  (params: ReviewToStore & Required<Identity>): Thunk<void> =>
  (dispatch, getState) => {
    const {draft} = draftOfWriter(getState(), params.writer, params.reviewId ?? params.textId) ?? {};
    const operType = draft?.parentOperType ?? (params.reviewId ? 'update' : 'create');
    storeReviewText({dispatch, getState, params} as ActionContext<typeof params>, operType);
  };

/** Deletes a draft that its author has discarded, or whose text is published. */
export const deleteReviewDraft =
  ({feedId, textId, writer}: Required<Identity> & {feedId: string}): Thunk<void> =>
  (dispatch, getState) => {
    const {draft} = draftOfWriter(getState(), writer, textId) ?? {};
    if (!draft) return;
    const {draftId, statusId, articleId, savedAt} = draft;
    // the backend has this draft too, for example from another device
    if (savedAt && writer === activeUserId(getState())) {
      dispatch(deleteDraft({parentId: feedId, parentType: 'review', statusId, articleId}));
    } else {
      dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId: writer}));
    }
  };

export const deleteReview = asyncAction(
  'deleteReview',
  {reportsBy: 'callbacks', log: '删除点评失败：', singleFlight: true},
  async ({dispatch, params, state}: ActionContext<{reviewId: string}>) => {
    const {reviewId} = params;
    const {parent: feedId = '', creatorId} = reviewById(state, reviewId);
    const {score} = (await deleteOnce(api.deleteReview({...params, feedId}))) ?? {};
    dispatch(
      withCacheClear(
        action('DELETE_REVIEW_SUCCESS', {reviewId, userId: activeUserId(state)!, score}),
        ...writingCountActions(state, creatorId, {words: -textLength(state, reviewId), reviews: -1}),
      ),
    );
  },
);

type DraftParams = ReviewText & ReviewIds & {operType: OperType};

/** Saves the draft of a review at the backend. The ids in the response replace those that this device has chosen. */
async function saveDraft(work: ActionContext<DraftParams>, type: 'POST' | 'UPDATE') {
  const {getState, params} = work;
  const {feedId, content, abstract, reviewScore, atUsers} = params;
  const kept = storeReviewText(work, params.operType);

  return enqueueCall(work, reviewQueueKey(feedId), async isLast => {
    const {userId, sentAt} = kept;
    const reviewId = currentDraftId(getState(), kept.reviewId);
    const {articleId, draftId, parentOperType, statusId, syncFlag} = draftById(getState(), reviewId);
    // nothing to send: a later call has newer text, or the draft was deleted or saved meanwhile
    if (!isLast || !draftId || syncFlag) return {statusId, reviewId, articleId};

    const operType = parentOperType ?? params.operType;
    const written = {content, abstract, reviewScore, atUsers};
    const answer = await api.postReviewDraft({...written, feedId, reviewId, articleId, operType});
    const savedId = answer.review?.id ?? reviewId;
    const saved = {...answer, feedId, reviewId, userId, operType, sentAt};
    storeResponse(work, [
      type === 'POST'
        ? action('POST_REVIEW_DRAFT_SUCCESS', {...saved, draftArticleId: articleId})
        : action('UPDATE_REVIEW_DRAFT_SUCCESS', {...saved, articleId}),
      ...(savedId === reviewId ? [] : [action('DELETE_LOCAL_DRAFT', {draftId: reviewId, userId})]),
      action('CREATE_LOCAL_DRAFT', {draftId: savedId, userId}),
    ]);
    return {statusId: answer.status?.id, reviewId: savedId, articleId: answer.article?.id};
  });
}

export const postReviewDraft = asyncAction(
  'postReviewDraft',
  {reportsBy: 'callbacks', log: '保存点评草稿失败：'},
  (work: ActionContext<DraftParams>) => saveDraft(work, 'POST'),
);

export const updateReviewDraft = asyncAction(
  'updateReviewDraft',
  {reportsBy: 'callbacks', log: '更新文章草稿失败：'},
  async (work: ActionContext<DraftParams>) => {
    const {reviewId, articleId} = await saveDraft(work, 'UPDATE');
    return {review: reviewId, articleId};
  },
);

/** Saves a review as a draft at the backend. Publishes nothing. */
export const publishReviewDraft =
  (params: ActionParams<ReviewText>): Thunk<Promise<unknown>> =>
  (dispatch, getState) => {
    const {review, draft} = ownReviews(getState(), params.feedId);
    if (draft) {
      const {draftId: reviewId, articleId, parentOperType: operType = 'create'} = draft;
      return dispatch(updateReviewDraft({...params, reviewId, articleId, operType}));
    }
    return dispatch(
      postReviewDraft(review ? {...params, reviewId: review.id, operType: 'update'} : {...params, operType: 'create'}),
    );
  };

/** Fetches the active user's draft of a review, which may come from another device. */
export const fetchFeedReviewDraft = asyncAction(
  'fetchFeedReviewDraft',
  {reportsBy: 'callbacks', log: '拉取文章点评草稿失败：'},
  async ({dispatch, read, params, state}: ActionContext<{feedId: string}>) => {
    const {feedId} = params;
    const userId = activeUserId(state)!;
    const {review, article} = await read(api.fetchFeedReviewDraft, {...params, userId});
    if (review && article) dispatch(action('ADD_FEED_REVIEW_DRAFT', {feedId, userId, review, article}));
  },
);
