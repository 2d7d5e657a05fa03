import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {generateUUID} from '@/packages/common/ids';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import {draftById, feedById} from '../model/feed/lookups';
import {createArticle, createFeed, updateArticle} from './localContents';
import {currentId, rename, storeAnswer} from './textTurns';

type Posted = ParamsOf<'wexaPostFeed'>;
type Written =
  'feedType' | 'title' | 'abstract' | 'content' | 'wordCount' | 'tags' | 'ctrbTags' | 'category' | 'images';
type Chosen = 'feedId' | 'articleId' | 'isLocalFeed' | 'privacy' | 'subCategory' | 'isGlobal';
type FeedText = Pick<Posted, Written> & Partial<Pick<Posted, Chosen>> & {savedAt?: string};

/**
 * Keeps an article on the device before the backend is asked. A page may give a new text a `feedId` of its own: then
 * whatever it sends afterwards is known as the same text, also before the first answer.
 */
export function keepFeedText({dispatch, getState, params}: Work<FeedText>, given: Posted['operType']) {
  const userId = activeUserId(getState())!;
  const feedId = currentId(params.feedId) || generateUUID();
  const feed = feedById(getState(), feedId);
  const held = draftById(getState(), feedId);
  const operType = feed.articleId ? 'update' : (held.parentOperType ?? given);
  const articleId = held.articleId ?? params.articleId ?? generateUUID();
  const {images, privacy, subCategory, isGlobal, tags, ctrbTags, category, savedAt} = params;
  const text = {...params, cover: Array.isArray(images) ? images[0] : undefined};

  const actions: PlainAction[] = [];
  if (operType === 'create' && !feed.id && params.isLocalFeed !== false) {
    const article = createArticle(text, {articleId});
    const local = createFeed(text, {feedId, articleId, creatorId: userId});
    actions.push(action('CREATE_LOCAL_FEED', {userId, article, feed: local, operType}));
  } else {
    const article = updateArticle(text, {articleId});
    const isLocalFeed = held.draftId ? held.isLocalFeed : (params.isLocalFeed ?? true);
    if (operType === 'create') {
      const own = {id: feedId, creatorId: userId, feedType: params.feedType};
      const chosen = {privacy, subCategory, isGlobal, tags, ctrbTags, category};
      actions.push(action('ADD_FEEDLIST_DATAS', {feeds: [{...own, ...chosen}]}));
    }
    actions.push(action('UPDATE_LOCAL_FEED_DRAFT', {userId, article, feedId, operType, isLocalFeed, savedAt}));
  }
  dispatch(batchActions([...actions, action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId})]));
  return {userId, feedId, articleId, sentAt: draftById(getState(), feedId).updatedAt};
}

export type KeptFeed = ReturnType<typeof keepFeedText>;

/** The ids that the backend knows a draft by. */
export function savedIds(state: RootState, draftId: string) {
  const {isLocalFeed, articleId} = draftById(state, draftId);
  const isKnown = !isLocalFeed || Boolean(feedById(state, draftId).articleId);
  return {feedId: isKnown ? draftId : undefined, articleId: isLocalFeed ? undefined : articleId, isLocalFeed};
}

type DraftParams = Pick<Posted, Written> & {platform?: string; statusId?: string};

/** Saves a kept text as a draft at the backend, which gives a new one its ids. */
export async function sendFeedDraft(work: Work<DraftParams>, kept: KeptFeed, draftOperType: Posted['operType']) {
  const {getState, params} = work;
  const {userId, sentAt} = kept;
  const feedId = currentId(kept.feedId);
  const held = draftById(getState(), feedId);
  const {articleId, isLocalFeed, parentOperType: operType = 'create', statusId = params.statusId} = held;
  const {feedType, title, abstract, content, wordCount, tags, ctrbTags, category, images, platform} = params;
  const answer = await api.postFeedDraft({
    feedType,
    title,
    abstract,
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
  const savedId = feed?.id ?? feedId;
  const saved = {...answer, feedId, userId, operType, sentAt};
  storeAnswer(work, [
    isLocalFeed
      ? action('POST_FEED_DRAFT_SUCCESS', {...saved, draftArticleId: articleId})
      : action('UPDATE_FEED_DRAFT_SUCCESS', {...saved, articleId}),
    ...(savedId === feedId ? [] : [action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId})]),
    action('CREATE_LOCAL_DRAFT', {draftId: savedId, userId}),
  ]);
  rename(feedId, savedId);
  const ids = {statusId: status?.id ?? statusId, feedId: savedId, articleId: article?.id ?? articleId};
  return {...ids, isLocalFeed: false, savedAt: article?.updatedAt};
}
