import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchPrivacyFeeds, fetchUserDrafts, fetchUserFeeds, parseIncomingUserFeeds} from '../api/feedLists';
import {
  fetchFeedContent,
  fetchFeedContentSimple,
  parseIncomingFeedContent,
  parseIncomingFeedContentSimple,
} from '../api/feedReading';
import {present} from '../model/feed/changes';
import {draftOf, findDraft, hereOf, isInDoubt, remoteCopyOf, wordsOf} from '../model/feed/drafts';
import {isRival, nextStep, type TextThere} from '../model/feed/nextStep';
import {Article} from '../model/records/feed/Article';
import type {Draft, Sent} from '../model/records/feed/Draft';
import type {FeedFields} from '../model/records/feed/Feed';
import type {ArticleUpdate, DraftItem} from '../model/records/feed/FeedState';
import {isSameText, storeDrafts, unsavedTwin} from './draftLists';

type Question = Work<{textId: string; wanted?: 'draft' | 'article'}>;
type Published = NonNullable<TextThere['article']> & {feed: Partial<FeedFields>; currArticle: Article};

/** The text of a feed that its readers see, if there is one; nothing of a feed that is gone. */
async function publicSide({read}: Pick<Question, 'read'>, feedId: string) {
  try {
    const answer = parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true}));
    const {currArticle} = answer;
    const feed = {...answer.feed, id: feedId};
    const {articleId: id, active} = feed;
    const words = active === 2 ? '' : wordsOf(currArticle);
    const article: Published | undefined = id ? {id, words, feed, currArticle} : undefined;
    return {feed, currArticle, article};
  } catch (error) {
    if (isFeedGone(error as object)) return undefined;
    throw error;
  }
}

/** What the backend holds of one text: its article, and what is begun on it. */
async function fetchTexts({read}: Pick<Question, 'read'>, feedId: string) {
  const {feed, currArticle, article} = (await publicSide({read}, feedId)) ?? {};
  if (!feed?.draftArticleId) return {article};
  // a draft that was never published has come already; the whole answer counts as a reading
  const isHere = currArticle?.id === feed.draftArticleId;
  const whole = isHere ? undefined : await read(fetchFeedContent, {feedId, noCache: true});
  const draft = whole ? parseIncomingFeedContent(whole).draft : currArticle;
  return {article, draft: draft && {type: 'postFeedDraft', feed, article: draft}};
}

/** Until nothing more comes, or the same page again. */
async function* pagesOf<Row>(ask: (page: number) => Promise<Row[]>, idOf: (row?: Row) => string | undefined) {
  let last: string | undefined;
  for (let page = 0; ; page += 1) {
    const rows = await ask(page);
    if (!rows.length || idOf(rows.at(-1)) === last) return;
    last = idOf(rows.at(-1));
    yield rows;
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
    for await (const feeds of pagesOf(
      async page => present(await ask(page)),
      feed => feed?.id,
    )) {
      const since = feeds.filter(({pubTime, createdAt}) => timeOf(pubTime ?? createdAt) > begunAt - DAY);
      yield* since;
      if (since.length < feeds.length) break;
    }
  }
}

/** An article that was published when the answer had been lost by which its text would have got its name. */
async function findPublished(work: Question, draft: Draft, sent: Sent) {
  const begunAt = timeOf(work.getState().feed.feedById.get(draft.feedId ?? '')?.createdAt) || Date.now();
  for await (const {id} of feedsSince(work, begunAt)) {
    const found = id && (await publicSide(work, id))?.article;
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

/** Stores the drafts that the backend lists. A text that it may hold without an id here is looked for on every page. */
async function listDrafts({dispatch, getState, read, state, params}: Question): Promise<DraftItem[]> {
  const userId = activeUserId(getState())!;
  const drafts: DraftItem[] = [];
  let total = 0;
  const ask = async (page: number) => {
    const asked = {userId, page, pagingMode: page ? 'pullLoad' : 'pageLoad'} as const;
    const answer = await read(fetchUserDrafts, asked);
    dispatch(batchActions(storeDrafts(answer, asked, state, getState())));
    total = answer.totalCnt;
    return answer.datas;
  };
  for await (const rows of pagesOf(ask, row => row?.feed?.id)) {
    drafts.push(...rows);
    if (drafts.length >= total || !isInDoubt(findDraft(getState().feed.draftById, params.textId) ?? {})) break;
  }
  return drafts;
}

/** Beside the list: it may stand far down. */
const storeDraft = ({getState, state}: Pick<Question, 'getState' | 'state'>, draft: DraftItem) =>
  storeDrafts(
    {datas: [draft], totalCnt: 1},
    {userId: activeUserId(getState())!, pagingMode: 'pullLoad'},
    state,
    getState(),
  );

type Found = TextThere & {article?: Published; twin?: string};

/** What has become of a text that the backend has never named here: its first save or its publish may have arrived. */
async function findUnnamed(work: Question, draft: Draft, drafts: DraftItem[]): Promise<Found> {
  const {getState, params} = work;
  const {feed} = getState();
  const {sent, words} = hereOf(feed, draft);
  const twin = unsavedTwin(drafts, getState(), params.textId);
  if (twin) return {twin};
  const article = sent && (await findPublished(work, draft, sent));
  const text = feed.articleById.get(draft.articleId ?? '');
  if (article && (article.words !== words || params.wanted === 'article')) goOnFrom(work, {draft, text}, article);
  return {article};
}

const thereOf = (article: ArticleUpdate) => ({words: wordsOf(article ?? {}), savedAt: article?.updatedAt});

/** What the backend holds under the id of a draft, which may stand in its list. */
async function fetchNamed(work: Question, draft: Draft, row?: DraftItem): Promise<Found> {
  const {dispatch, params} = work;
  const {draftId = ''} = draft;
  const isAsked = params.wanted === 'article';
  const side = row && isAsked ? await publicSide(work, draftId) : undefined;
  const {draft: found, article} = row ? {draft: row, article: side?.article} : await fetchTexts(work, draftId);
  if (found?.article) {
    if (!row) dispatch(batchActions(storeDraft(work, found)));
    // published by another device, or by a call whose answer was lost
    if (found.feed?.articleId) continueArticle(work, draft);
    return {draft: thereOf(found.article), article: isAsked ? article : undefined};
  }
  // deleted elsewhere: what is written here becomes a text of its own
  if (!article) dispatch(action('DELETE_FEEDS', {feedIds: [draftId], userId: draft.userId}));
  else continueArticle(work, draft, article);
  return {article};
}

/**
 * Asks what the backend holds of a text, and lets its draft know: a copy that another device wrote is kept beside it, and
 * a first save whose answer was lost counts from now on.
 */
export const fetchTextThere = asyncAction(
  'fetchTextThere',
  {tells: 'valueOrRejection'},
  async (work: Question): Promise<Found> => {
    const drafts = await listDrafts(work);
    const {feed} = work.getState();
    const draft = findDraft(feed.draftById, work.params.textId);
    if (!draft?.draftId) return {};
    const row = drafts.find(({feed: other, article}) => other?.id === draft.draftId && article);
    return !row && hereOf(feed, draft).isNew ? findUnnamed(work, draft, drafts) : fetchNamed(work, draft, row);
  },
);

/**
 * Its writer chooses between a text and the newest one that stands against it: a draft, which is kept beside it when it
 * comes, or an article. What waited there before may have been published since, or deleted.
 */
export const renewRival =
  (draftId: string, there: TextThere & {article?: Published}): Thunk<void> =>
  (dispatch, getState) => {
    const {feed} = getState();
    const draft = draftOf(feed.draftById, draftId);
    const here = draft && hereOf(feed, draft);
    if (!here || (there.draft && isRival(here, there.draft))) return;
    const {article} = there;
    const {userId = ''} = draft;
    const step = nextStep(here, there, 'article');
    if (article && step === 'choose') {
      dispatch(action('ADD_PUBLISHED_RIVAL', {draftId, userId, feed: article.feed, article: article.currArticle}));
    } else if (here.hasRival && step === 'send') {
      dispatch(action('RESOLVE_CONFLICT_DRAFT', {draftId, isChooseLocal: true}));
    }
  };

/** The newest text of an article, and what its reader has begun on it, maybe on another device. */
export const fetchNewestText = asyncAction(
  'fetchNewestText',
  {tells: 'valueOrRejection'},
  async (work: Work<{feedId: string}>) => {
    const {dispatch, getState, state, params} = work;
    const {feedId} = params;
    const {article, draft} = await fetchTexts(work, feedId);
    const held = draftOf(getState().feed.draftById, feedId);
    // published or deleted elsewhere
    const isGone = !draft && held?.syncFlag && held === draftOf(state.feed.draftById, feedId);
    dispatch(
      batchActions([
        ...(draft ? storeDraft(work, draft) : []),
        ...(isGone ? [action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId: held.userId ?? ''})] : []),
        ...(article ? [action('ADD_FEED_DETAIL', {feedId, feedDetail: article})] : []),
      ]),
    );
    if (remoteCopyOf(getState().feed.draftById, feedId)) {
      dispatch(renewRival(feedId, {article, draft: draft && thereOf(draft.article)}));
    }
    // saved before the article was corrected: what it went on from is gone, and its writer chooses when he publishes it
    const {syncFlag, userId = ''} = draftOf(getState().feed.draftById, feedId) ?? {};
    const isOvertaken = draft && timeOf(article?.currArticle.createdAt) > timeOf(draft.article.updatedAt);
    if (isOvertaken && syncFlag) dispatch(action('UPDATE_DRAFT', {draftId: feedId, userId, fields: {publishedId: ''}}));
  },
);
