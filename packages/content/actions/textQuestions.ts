import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchPrivacyFeeds, fetchUserDrafts, fetchUserFeeds, parseIncomingUserFeeds} from '../api/feedLists';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {present} from '../model/feed/changes';
import {findDraft, hereOf, wordsOf} from '../model/feed/drafts';
import type {TextThere} from '../model/feed/nextStep';
import {Article} from '../model/records/feed/Article';
import type {Draft, Sent} from '../model/records/feed/Draft';
import type {FeedFields} from '../model/records/feed/Feed';
import {isSameText, storeDrafts, unsavedTwin} from './draftLists';

type Question = Work<{textId: string; wanted?: 'draft' | 'article'}>;
type Published = NonNullable<TextThere['article']> & {feed: Partial<FeedFields>; currArticle: Article};

/** The published text of a feed; nothing when there is none, or no feed any more. */
async function publishedText({read}: Pick<Question, 'read'>, feedId: string): Promise<Published | undefined> {
  try {
    const answer = parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true}));
    const {feed, currArticle} = answer;
    const {articleId: id} = feed;
    return id ? {id, words: wordsOf(currArticle), feed: {...feed, id: feedId}, currArticle} : undefined;
  } catch (error) {
    if (isFeedGone(error as object)) return undefined;
    throw error;
  }
}

/** The clocks of this device and the backend may differ by as much. */
const DAY = 24 * 60 * 60 * 1000;

/** The articles that a writer has begun since a time, private ones too. */
async function* feedsSince({read, state}: Question, begunAt: number) {
  const asked = {userId: activeUserId(state)!, noCache: true, pagingMode: 'pageLoad'} as const;
  const pages = [
    async (page: number) => (await read(fetchPrivacyFeeds, {...asked, page})).feedList,
    async (page: number) =>
      parseIncomingUserFeeds(await read(fetchUserFeeds, {...asked, page, feedType: 'article'})).feedList.map(
        ({feed}) => feed,
      ),
  ];
  for (const ask of pages) {
    for (let page = 0; ; page += 1) {
      const feeds = present(await ask(page));
      const since = feeds.filter(({pubTime, createdAt}) => timeOf(pubTime ?? createdAt) > begunAt - DAY);
      yield* since;
      if (!since.length || since.length < feeds.length) break;
    }
  }
}

/** An article that was published when the answer had been lost by which its text would have got its name. */
async function findPublished(work: Question, draft: Draft, sent: Sent) {
  const begunAt = timeOf(work.getState().feed.feedById.get(draft.feedId ?? '')?.createdAt) || Date.now();
  for await (const {id} of feedsSince(work, begunAt)) {
    const found = id && (await publishedText(work, id));
    if (found && isSameText({draft, sent}, found.currArticle)) return found;
  }
  return undefined;
}

/** A text that the backend never named goes on as the next version of an article that was made of it. */
function goOnFrom(
  {settle}: Question,
  {draft, text = new Article()}: {draft: Draft; text?: Article},
  {feed, id, words}: Published,
) {
  const {draftId, textId, userId = '', sent} = draft;
  // another device may have written on: then its writer chooses
  const basis = {publishedId: words === sent?.words ? id : undefined};
  const feedId = feed.id!;
  settle(
    changed(
      action('DELETE_LOCAL_DRAFT', {draftId, userId}),
      action('UPDATE_LOCAL_FEED', {userId, feedId, article: text, operType: 'update', textId, basis}),
      action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId}),
    ),
  );
}

/** What is written on a draft that has become an article is its next version. */
function continueArticle({dispatch, getState, params}: Question, draft: Draft, article?: Published) {
  const {draftId = '', userId = ''} = draft;
  const {words, sent} = hereOf(getState().feed, draft);
  // by a publish whose answer was lost; without anything new the draft ends
  const isOwn = article?.words === sent?.words && (article?.words !== words || params.wanted === 'article');
  const fields = {parentOperType: 'update' as const, ...(article && isOwn && {publishedId: article.id})};
  dispatch(action('UPDATE_DRAFT', {draftId, userId, fields}));
}

/**
 * Asks what the backend holds of a text, and lets its draft know: a copy that another device wrote is kept beside it, and
 * a first save whose answer was lost counts from now on.
 */
export const fetchTextThere = asyncAction(
  'fetchTextThere',
  {tells: 'valueOrRejection'},
  async (work: Question): Promise<TextThere & {article?: Published; twin?: string}> => {
    const {dispatch, getState, read, params, state} = work;
    const userId = activeUserId(getState())!;
    const asked = {userId, pagingMode: 'pageLoad'} as const;
    const answer = await read(fetchUserDrafts, asked);
    dispatch(batchActions(storeDrafts(answer, asked, state, getState())));
    const {datas: drafts, totalCnt} = answer;
    const {feed} = getState();
    const draft = findDraft(feed.draftById, params.textId);
    if (!draft?.draftId) return {};
    const {sent, isNew, words} = hereOf(feed, draft);
    const row = drafts.find(({feed: other}) => other?.id === draft.draftId);
    const found = row?.article;
    if (found) {
      // published by another device, or by a call whose answer was lost
      if (row.feed?.articleId) continueArticle(work, draft);
      const article = params.wanted === 'article' ? await publishedText(work, draft.draftId) : undefined;
      return {draft: {words: wordsOf(found), savedAt: found.updatedAt}, article};
    }
    if (isNew) {
      const twin = unsavedTwin(drafts, getState(), params.textId);
      if (twin) return {twin};
      const article = sent && (await findPublished(work, draft, sent));
      const text = feed.articleById.get(draft.articleId ?? '');
      const isAsked = params.wanted === 'article';
      if (article && (article.words !== words || isAsked)) goOnFrom(work, {draft, text}, article);
      return {article};
    }
    const last = drafts[drafts.length - 1]?.article?.updatedAt;
    // the list is longer, and what was saved so long ago stands further down
    const isBelow = drafts.length < totalCnt && timeOf(draft.savedAt) <= timeOf(last);
    if (isBelow) return {draft: {words, savedAt: draft.savedAt}};
    const article = await publishedText(work, draft.draftId);
    // deleted elsewhere: what is written here now becomes a text that the backend has yet to name
    const fields = {isLocalFeed: true, parentOperType: 'create'} as const;
    if (!article) dispatch(action('UPDATE_DRAFT', {draftId: draft.draftId, userId, fields}));
    else continueArticle(work, draft, article);
    return {article};
  },
);

/** The newest text of an article, and what its reader has begun on it, maybe on another device. */
export const fetchNewestText = asyncAction(
  'fetchNewestText',
  {tells: 'valueOrRejection'},
  async ({dispatch, getState, read, state, params: {feedId}}: Work<{feedId: string}>) => {
    const asked = {userId: activeUserId(state)!, pagingMode: 'pageLoad'} as const;
    const [drafts, article] = await Promise.all([read(fetchUserDrafts, asked), publishedText({read}, feedId)]);
    const detail = article && [action('ADD_FEED_DETAIL', {feedId, feedDetail: article})];
    dispatch(batchActions([...storeDrafts(drafts, asked, state, getState()), ...(detail ?? [])]));
  },
);
