import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import type {ActionContext} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {generateUUID} from '@/packages/common/ids';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import {comparableTargets, comparableText, findDraft, sharedNameOf} from '../model/feed/drafts';
import type {BaseVersion} from '../model/feed/localDrafts';
import {draftById, feedById} from '../model/feed/lookups';
import type {Draft} from '../model/records/feed/Draft';
import {type DraftItem, FeedState} from '../model/records/feed/FeedState';
import {createArticle, createFeed, updateArticle} from './localContents';
import {draftOfWriter, storeResponse} from './textQueue';

type Posted = ParamsOf<'wexaPostFeed'>;
type Written =
  'feedType' | 'title' | 'abstract' | 'content' | 'wordCount' | 'tags' | 'ctrbTags' | 'category' | 'images';
type Chosen = 'feedId' | 'articleId' | 'isLocalFeed' | 'privacy' | 'subCategory' | 'isGlobal';
type FeedText = Pick<Posted, Written> & Partial<Pick<Posted, Chosen>> & TextIdentity;

/** How a page identifies the text that it shows. */
export interface TextIdentity {
  /** The text's id on this device, which never changes. If missing, the text is found by `feedId`. */
  textId?: string;
  baseVersion?: BaseVersion;
  /** The author, needed if he may have signed out. The default is the signed-in user. */
  writer?: string;
}

/**
 * Stores an article on the device before it is sent. A page may choose the `textId` of a new text: its later calls then
 * belong to the same text, even before the first response.
 */
export function storeFeedText({dispatch, getState, params}: ActionContext<FeedText>, given: Posted['operType']) {
  const {feed: state} = getState();
  const {writer: userId = activeUserId(getState())!} = params;
  const isActiveUser = userId === state.writer;
  const texts = isActiveUser ? state : (state.unsent.get(userId) ?? new FeedState());
  const held = findDraft(texts.draftById, params.textId) ?? findDraft(texts.draftById, params.feedId);
  const feedId = held?.draftId ?? (params.feedId || params.textId || generateUUID());
  const textId = held?.textId ?? params.textId ?? feedId;
  const feed = texts.feedById.get(feedId);
  const operType = feed?.articleId ? 'update' : (held?.parentOperType ?? given);
  const articleId = held?.articleId ?? params.articleId ?? generateUUID();
  const {images, privacy, subCategory, isGlobal, tags, ctrbTags, category, baseVersion} = params;
  const text = {...params, cover: Array.isArray(images) ? images[0] : undefined};

  const actions: PlainAction[] = [];
  if (operType === 'create' && !feed && params.isLocalFeed !== false) {
    const article = createArticle(text, {articleId});
    const local = createFeed(text, {feedId, articleId, creatorId: userId});
    actions.push(action('CREATE_LOCAL_FEED', {userId, article, feed: local, operType, textId}));
  } else {
    const article = updateArticle(text, {articleId});
    const isLocalFeed = held?.isLocalFeed ?? params.isLocalFeed ?? true;
    const before = texts.articleById.get(held?.articleId ?? '');
    const own = {id: feedId, creatorId: userId, feedType: params.feedType};
    const known = {...own, privacy, subCategory, isGlobal, tags, ctrbTags, category};
    if (operType === 'create' && isActiveUser) actions.push(action('ADD_FEEDLIST_DATAS', {feeds: [known]}));
    const isKept =
      before &&
      comparableText(before) === comparableText(article) &&
      (before.cover || undefined) === (article.cover || undefined);
    const areNewTargets = comparableTargets(feed) !== comparableTargets({tags, ctrbTags});
    if (!isKept || (operType === 'create' && areNewTargets)) {
      // if the author has signed out, the store may lack the text's feed. The feed is then stored again, because it
      // contains the chosen tags and groups
      const lost = operType === 'create' && !isActiveUser && !feed ? known : undefined;
      const written = {userId, article, feedId, textId, operType, isLocalFeed, baseVersion, feed: lost};
      actions.push(action('UPDATE_LOCAL_FEED_DRAFT', written));
    }
  }
  dispatch(batchActions([...actions, action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId})]));
  return {userId, textId, feedId, articleId, sentAt: draftOfWriter(getState(), userId, textId)?.draft.updatedAt};
}

export type StoredFeedText = ReturnType<typeof storeFeedText>;

/** The ids under which the backend knows a draft; undefined before the first save. */
export function backendIdsOf(state: RootState, draftId: string) {
  const {isLocalFeed, articleId} = draftById(state, draftId);
  const isKnown = !isLocalFeed || Boolean(feedById(state, draftId).articleId);
  return {feedId: isKnown ? draftId : undefined, articleId: isLocalFeed ? undefined : articleId, isLocalFeed};
}

type DraftParams = Pick<Posted, Written> & {
  platform?: string;
  statusId?: string;
  /** Some pictures aren't uploaded yet, so the draft still counts as unsaved after this call. */
  isPartial?: boolean;
};

/** Saves a stored text as a draft at the backend. A new one gets its ids from the response. */
export async function sendFeedDraft(
  work: ActionContext<DraftParams>,
  kept: StoredFeedText,
  draftOperType: Posted['operType'],
) {
  const {getState, params} = work;
  const {userId, sentAt, textId} = kept;
  const held = findDraft(getState().feed.draftById, textId) ?? draftById(getState(), kept.feedId);
  const {
    draftId: feedId = kept.feedId,
    articleId,
    isLocalFeed,
    parentOperType: operType = 'create',
    statusId = params.statusId,
  } = held;
  const {feedType, title, abstract, content, wordCount, tags, ctrbTags, category, images, platform, isPartial} = params;
  const answer = await api.postFeedDraft({
    feedType,
    title,
    abstract,
    name: sharedNameOf(held),
    content,
    wordCount,
    tags,
    ctrbTags,
    category,
    images,
    platform,
    ...backendIdsOf(getState(), feedId),
    statusId,
    operType,
    userId,
    draftOperType: isLocalFeed ? draftOperType : 'update',
  });
  const {feed, article, status} = answer;
  if (isLocalFeed && operType === 'create' && !feed?.id) throw new Error('The response contains no draft');
  // a list of drafts that was fetched meanwhile may have given the draft another id
  const {draft = held} = draftOfWriter(getState(), userId, textId) ?? {};
  storeResponse(work, draftSavedActions({draft, answer, userId, sentAt, isPartial}));
  return {
    statusId: status?.id ?? statusId,
    feedId: feed?.id ?? feedId,
    articleId: article?.id ?? articleId,
    isLocalFeed: false,
  };
}

interface Saved extends Pick<StoredFeedText, 'userId' | 'sentAt'> {
  draft: Draft;
  answer: Pick<DraftItem, 'feed' | 'article' | 'status'>;
  isPartial?: boolean;
}

/** The actions after a successful save. The backend may have given the draft another id. */
export function draftSavedActions({draft, answer, ...sent}: Saved): PlainAction[] {
  const {draftId: feedId = '', articleId, isLocalFeed, parentOperType: operType = 'create'} = draft;
  const {userId} = sent;
  const savedId = answer.feed?.id ?? feedId;
  const saved = {...answer, ...sent, feedId, operType};
  return [
    isLocalFeed
      ? action('POST_FEED_DRAFT_SUCCESS', {...saved, draftArticleId: articleId})
      : action('UPDATE_FEED_DRAFT_SUCCESS', {...saved, articleId}),
    ...(savedId === feedId ? [] : [action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId})]),
    action('CREATE_LOCAL_DRAFT', {draftId: savedId, userId}),
  ];
}
