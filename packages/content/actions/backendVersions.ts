import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {readAgainIfLost} from '@/packages/common/readAgainIfLost';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchPrivacyFeeds, fetchUserDrafts, fetchUserFeeds, parseIncomingUserFeeds} from '../api/feedLists';
import {
  fetchFeedContent,
  fetchFeedContentSimple,
  parseIncomingFeedContent,
  parseIncomingFeedContentSimple,
} from '../api/feedReading';
import {compact} from '../model/feed/changes';
import {
  comparableText,
  draftWithId,
  findDraft,
  localVersionOf,
  mayHaveReachedBackend,
  remoteCopyOf,
} from '../model/feed/drafts';
import {type BackendVersion, isConflict, nextStep} from '../model/feed/nextStep';
import {Article} from '../model/records/feed/Article';
import type {Draft, SentText} from '../model/records/feed/Draft';
import type {FeedFields} from '../model/records/feed/Feed';
import type {ArticleUpdate, DraftItem} from '../model/records/feed/FeedState';
import {draftListActions, findUnsavedDuplicate, isSameText} from './draftLists';

type FetchContext = ActionContext<{textId: string; wanted?: 'draft' | 'article'}>;
type Published = NonNullable<BackendVersion['article']> & {feed: Partial<FeedFields>; currArticle: Article};

/** Fetches a feed and its published article, if it has one. Resolves with undefined if the feed no longer exists. */
async function fetchPublicText({read}: Pick<FetchContext, 'read'>, feedId: string) {
  try {
    const answer = parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true}));
    const {currArticle} = answer;
    const feed = {...answer.feed, id: feedId};
    const {articleId: id, active} = feed;
    const words = active === 2 ? '' : comparableText(currArticle);
    const article: Published | undefined = id ? {id, words, feed, currArticle} : undefined;
    return {feed, currArticle, article};
  } catch (error) {
    if (isFeedGone(error as object)) return undefined;
    throw error;
  }
}

/** Fetches the published article of a feed, and the user's draft for it. */
async function fetchTexts({read}: Pick<FetchContext, 'read'>, feedId: string) {
  const {feed, currArticle, article} = (await fetchPublicText({read}, feedId)) ?? {};
  if (!feed?.draftArticleId) return {article};
  // before the first publication, `currArticle` is the draft. Later only `fetchFeedContent` returns the draft, but each
  // of its calls raises the read count
  const isDraft = currArticle?.id === feed.draftArticleId;
  const whole = isDraft ? undefined : await read(fetchFeedContent, {feedId, noCache: true});
  const draft = whole ? parseIncomingFeedContent(whole).draft : currArticle;
  return {article, draft: draft && {type: 'postFeedDraft', feed, article: draft}};
}

/** Yields one page after another, until a page is empty or ends with the same row as the previous page. */
async function* pagesOf<Row>(ask: (page: number) => Promise<Row[]>, idOf: (row?: Row) => string | undefined) {
  let last: string | undefined;
  for (let page = 0; ; page += 1) {
    const rows = await ask(page);
    if (!rows.length || idOf(rows.at(-1)) === last) return;
    last = idOf(rows.at(-1));
    yield rows;
  }
}

/** The clocks of device and backend may differ by this much. */
const DAY = 24 * 60 * 60 * 1000;

/** The user's articles since `begunAt`, private ones included. */
async function* feedsSince({read, state}: FetchContext, begunAt: number) {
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
      async page => compact(await ask(page)),
      feed => feed?.id,
    )) {
      const since = feeds.filter(({pubTime, createdAt}) => timeOf(pubTime ?? createdAt) > begunAt - DAY);
      yield* since;
      if (since.length < feeds.length) break;
    }
  }
}

/**
 * Finds the article that was published from a text without a backend id, if the response to the publication was lost.
 */
async function findPublished(work: FetchContext, draft: Draft, sent: SentText) {
  const begunAt = timeOf(work.getState().feed.feedById.get(draft.feedId ?? '')?.createdAt) || Date.now();
  for await (const {id} of feedsSince(work, begunAt)) {
    const found = id && (await fetchPublicText(work, id))?.article;
    if (found && isSameText({draft, sent}, found.currArticle)) return found;
  }
  return undefined;
}

/** Turns a text without a backend id into a draft of the article that was published from it. */
function moveDraftToArticle(
  {dispatchAlways}: FetchContext,
  {draft, text = new Article()}: {draft: Draft; text?: Article},
  {feed, id, words}: Published,
) {
  const {draftId, textId, userId = '', sent} = draft;
  // if another device has changed the article, `publishedId` stays undefined, and the author must choose a version
  const baseVersion = {publishedId: words === sent?.words ? id : undefined};
  const feedId = feed.id!;
  dispatchAlways(
    withCacheClear(
      action('DELETE_LOCAL_DRAFT', {draftId, userId}),
      action('UPDATE_LOCAL_FEED', {userId, feedId, article: text, operType: 'update', textId, baseVersion}),
      action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId}),
    ),
  );
}

/** Turns a draft whose feed has been published meanwhile into a draft of the article's next version. */
function markAsNextVersion({dispatch, getState, params}: FetchContext, draft: Draft, article?: Published) {
  const {draftId = '', userId = ''} = draft;
  const {words, sent} = localVersionOf(getState().feed, draft);
  // true if this device published the article, but the response was lost. When an unchanged draft is saved,
  // `publishedId` stays unset, so that `nextStep` returns "end" and the draft is deleted
  const isOwn = article?.words === sent?.words && (article?.words !== words || params.wanted === 'article');
  const fields = {parentOperType: 'update' as const, ...(article && isOwn && {publishedId: article.id})};
  dispatch(action('UPDATE_DRAFT', {draftId, userId, fields}));
}

/**
 * Fetches and stores the backend's drafts. Usually the first page is enough; if the response to this text's first save
 * was lost, the text is looked for on all pages.
 */
async function listDrafts({dispatch, getState, read, state, params}: FetchContext): Promise<DraftItem[]> {
  const userId = activeUserId(getState())!;
  const drafts: DraftItem[] = [];
  let total = 0;
  const ask = async (page: number) => {
    const asked = {userId, page, pagingMode: page ? 'pullLoad' : 'pageLoad'} as const;
    const answer = await read(fetchUserDrafts, asked);
    dispatch(batchActions(draftListActions(answer, asked, state, getState())));
    total = answer.totalCnt;
    return answer.datas;
  };
  for await (const rows of pagesOf(ask, row => row?.feed?.id)) {
    drafts.push(...rows);
    if (drafts.length >= total || !mayHaveReachedBackend(findDraft(getState().feed.draftById, params.textId) ?? {}))
      break;
  }
  return drafts;
}

/** Stores one draft that isn't on the fetched pages of the list. */
const storeDraft = ({getState, state}: Pick<FetchContext, 'getState' | 'state'>, draft: DraftItem) =>
  draftListActions(
    {datas: [draft], totalCnt: 1},
    {userId: activeUserId(getState())!, pagingMode: 'pullLoad'},
    state,
    getState(),
  );

type Found = BackendVersion & {article?: Published; unsavedDuplicate?: string};

/**
 * Finds out what became of a text without a backend id: its first save or its publish may have arrived although the
 * response was lost.
 */
async function findTextWithoutId(work: FetchContext, draft: Draft, drafts: DraftItem[]): Promise<Found> {
  const {getState, params} = work;
  const {feed} = getState();
  const {sent, words} = localVersionOf(feed, draft);
  const unsavedDuplicate = findUnsavedDuplicate(drafts, getState(), params.textId);
  if (unsavedDuplicate) return {unsavedDuplicate};
  const article = sent && (await findPublished(work, draft, sent));
  const text = feed.articleById.get(draft.articleId ?? '');
  if (article && (article.words !== words || params.wanted === 'article'))
    moveDraftToArticle(work, {draft, text}, article);
  return {article};
}

const backendVersionOf = (article: ArticleUpdate) => ({
  words: comparableText(article ?? {}),
  savedAt: article?.updatedAt,
});

/**
 * Fetches the backend's draft and article for a draft with a backend id. `row` is its entry in the list of drafts that
 * was just fetched.
 */
async function fetchTextById(work: FetchContext, draft: Draft, row?: DraftItem): Promise<Found> {
  const {dispatch, params} = work;
  const {draftId = ''} = draft;
  const wantsArticle = params.wanted === 'article';
  const publicText = row && wantsArticle ? await fetchPublicText(work, draftId) : undefined;
  const {draft: found, article} = row ? {draft: row, article: publicText?.article} : await fetchTexts(work, draftId);
  if (found?.article) {
    if (!row) dispatch(batchActions(storeDraft(work, found)));
    // the article was published by another device, or by a request whose response was lost
    if (found.feed?.articleId) markAsNextVersion(work, draft);
    return {draft: backendVersionOf(found.article), article: wantsArticle ? article : undefined};
  }
  // deleted elsewhere: DELETE_FEEDS turns the local text into a new draft
  if (!article) dispatch(action('DELETE_FEEDS', {feedIds: [draftId], userId: draft.userId}));
  else markAsNextVersion(work, draft, article);
  return {article};
}

/**
 * Fetches the backend's versions of a text and updates its local draft. If another device has saved a conflicting
 * version, both are stored.
 */
export const fetchBackendVersion = asyncAction(
  'fetchBackendVersion',
  {reportsBy: 'valueOrRejection'},
  async (given: FetchContext): Promise<Found> => {
    const work: FetchContext = {...given, read: (call, params) => readAgainIfLost(() => given.read(call, params))};
    const drafts = await listDrafts(work);
    const {feed} = work.getState();
    const draft = findDraft(feed.draftById, work.params.textId);
    if (!draft?.draftId) return {};
    const row = drafts.find(({feed: other, article}) => other?.id === draft.draftId && article);
    return !row && localVersionOf(feed, draft).isNew
      ? findTextWithoutId(work, draft, drafts)
      : fetchTextById(work, draft, row);
  },
);

/**
 * Stores a conflict between a draft and a newer published article, or ends a conflict that no longer exists. A conflict
 * between two drafts is stored as soon as the backend's draft is fetched.
 */
export const refreshConflict =
  (draftId: string, there: BackendVersion & {article?: Published}): Thunk<void> =>
  (dispatch, getState) => {
    const {feed} = getState();
    const draft = draftWithId(feed.draftById, draftId);
    const here = draft && localVersionOf(feed, draft);
    if (!here || (there.draft && isConflict(here, there.draft))) return;
    const {article} = there;
    const {userId = ''} = draft;
    const step = nextStep(here, there, 'article');
    if (article && step === 'choose') {
      dispatch(action('ADD_PUBLISHED_CONFLICT', {draftId, userId, feed: article.feed, article: article.currArticle}));
    } else if (here.hasConflict && step === 'send') {
      dispatch(action('RESOLVE_CONFLICT_DRAFT', {draftId, isChooseLocal: true}));
    }
  };

/** Fetches the newest version of an article and the user's draft for it, which may come from another device. */
export const fetchNewestText = asyncAction(
  'fetchNewestText',
  {reportsBy: 'valueOrRejection'},
  async (work: ActionContext<{feedId: string}>) => {
    const {dispatch, getState, state, params} = work;
    const {feedId} = params;
    const {article, draft} = await fetchTexts(work, feedId);
    const held = draftWithId(getState().feed.draftById, feedId);
    // the draft was published or deleted elsewhere
    const isGone = !draft && held?.syncFlag && held === draftWithId(state.feed.draftById, feedId);
    dispatch(
      batchActions([
        ...(draft ? storeDraft(work, draft) : []),
        ...(isGone ? [action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId: held.userId ?? ''})] : []),
        ...(article ? [action('ADD_FEED_DETAIL', {feedId, feedDetail: article})] : []),
      ]),
    );
    if (remoteCopyOf(getState().feed.draftById, feedId)) {
      dispatch(refreshConflict(feedId, {article, draft: draft && backendVersionOf(draft.article)}));
    }
    // if the article is newer than the saved draft, `publishedId` is cleared: the author must choose a version when he
    // publishes
    const {syncFlag, userId = ''} = draftWithId(getState().feed.draftById, feedId) ?? {};
    const isOvertaken = draft && timeOf(article?.currArticle.createdAt) > timeOf(draft.article.updatedAt);
    if (isOvertaken && syncFlag) dispatch(action('UPDATE_DRAFT', {draftId: feedId, userId, fields: {publishedId: ''}}));
  },
);
