import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {generateUUID} from '@/packages/common/ids';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import {findDraft, isMoved, nameOf, wordsOf} from '../model/feed/drafts';
import type {TextVersion} from '../model/feed/localDrafts';
import {draftById, feedById} from '../model/feed/lookups';
import type {Draft} from '../model/records/feed/Draft';
import {type DraftItem, FeedState} from '../model/records/feed/FeedState';
import {createArticle, createFeed, updateArticle} from './localContents';
import {storeAnswer, writersDraft} from './textTurns';

type Posted = ParamsOf<'wexaPostFeed'>;
type Written =
  'feedType' | 'title' | 'abstract' | 'content' | 'wordCount' | 'tags' | 'ctrbTags' | 'category' | 'images';
type Chosen = 'feedId' | 'articleId' | 'isLocalFeed' | 'privacy' | 'subCategory' | 'isGlobal';
type FeedText = Pick<Posted, Written> & Partial<Pick<Posted, Chosen>> & KeptBy;

/** What a page tells of the text that it shows. */
export interface KeptBy {
  /** Names the text for life; without it the text is found by its `feedId`. */
  textId?: string;
  basis?: TextVersion;
  /** Whose text it is, when he may have left; otherwise whoever is signed in. */
  writer?: string;
}

/**
 * Keeps an article on the device before the backend is asked. A page may give a new text a name of its own: then
 * whatever it sends afterwards is known as the same text, also before the first answer.
 */
export function keepFeedText({dispatch, getState, params}: Work<FeedText>, given: Posted['operType']) {
  const {feed: state} = getState();
  const {writer: userId = activeUserId(getState())!} = params;
  const isHere = userId === state.writer;
  const texts = isHere ? state : (state.unsent.get(userId) ?? new FeedState());
  const held = findDraft(texts.draftById, params.textId) ?? findDraft(texts.draftById, params.feedId);
  const feedId = held?.draftId ?? (params.feedId || params.textId || generateUUID());
  const textId = held?.textId ?? params.textId ?? feedId;
  const feed = texts.feedById.get(feedId);
  const operType = feed?.articleId ? 'update' : (held?.parentOperType ?? given);
  const articleId = held?.articleId ?? params.articleId ?? generateUUID();
  const {images, privacy, subCategory, isGlobal, tags, ctrbTags, category, basis} = params;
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
    if (operType === 'create' && isHere) actions.push(action('ADD_FEEDLIST_DATAS', {feeds: [known]}));
    const isKept =
      before && wordsOf(before) === wordsOf(article) && (before.cover || undefined) === (article.cover || undefined);
    if (!isKept || (operType === 'create' && isMoved(feed, {tags, ctrbTags}))) {
      // of who has left nothing stands here but what he has unsent, and without its places no text goes out
      const lost = operType === 'create' && !isHere && !feed ? known : undefined;
      const written = {userId, article, feedId, textId, operType, isLocalFeed, basis, feed: lost};
      actions.push(action('UPDATE_LOCAL_FEED_DRAFT', written));
    }
  }
  dispatch(batchActions([...actions, action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId})]));
  return {userId, textId, feedId, articleId, sentAt: writersDraft(getState(), userId, textId)?.draft.updatedAt};
}

export type KeptFeed = ReturnType<typeof keepFeedText>;

/** The ids that the backend knows a draft by. */
export function savedIds(state: RootState, draftId: string) {
  const {isLocalFeed, articleId} = draftById(state, draftId);
  const isKnown = !isLocalFeed || Boolean(feedById(state, draftId).articleId);
  return {feedId: isKnown ? draftId : undefined, articleId: isLocalFeed ? undefined : articleId, isLocalFeed};
}

type DraftParams = Pick<Posted, Written> & {
  platform?: string;
  statusId?: string;
  /** Pictures of this device are still to follow: with these words the text isn't done. */
  isPartial?: boolean;
};

/** Saves a kept text as a draft at the backend, which gives a new one its ids. */
export async function sendFeedDraft(work: Work<DraftParams>, kept: KeptFeed, draftOperType: Posted['operType']) {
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
    name: nameOf(held),
    content,
    wordCount,
    tags,
    ctrbTags,
    category,
    images,
    platform,
    ...savedIds(getState(), feedId),
    statusId,
    operType,
    userId,
    draftOperType: isLocalFeed ? draftOperType : 'update',
  });
  const {feed, article, status} = answer;
  if (isLocalFeed && operType === 'create' && !feed?.id) throw new Error('The answer names no draft');
  // a list may have named it meanwhile
  const {draft = held} = writersDraft(getState(), userId, textId) ?? {};
  storeAnswer(work, savedActions({draft, answer, userId, sentAt, isPartial}));
  return {
    statusId: status?.id ?? statusId,
    feedId: feed?.id ?? feedId,
    articleId: article?.id ?? articleId,
    isLocalFeed: false,
  };
}

interface Saved extends Pick<KeptFeed, 'userId' | 'sentAt'> {
  draft: Draft;
  answer: Pick<DraftItem, 'feed' | 'article' | 'status'>;
  isPartial?: boolean;
}

/** The backend has a draft now, which may have got another id. */
export function savedActions({draft, answer, ...sent}: Saved): PlainAction[] {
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
