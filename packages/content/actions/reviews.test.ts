import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {outcome} from '@/packages/common/outcome';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {userDetailById} from '@/packages/user/selectors/session';
import {feedById, getFeedReviewDraft, getUserFeedReview} from '../model/feed/selectors';
import {getUserFeedDrafts} from '../model/lists/feedList/selectors';
import * as actions from '.';
import {failNextCall, REQUEST_FAILURES} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const ME = idFromName('沈砚秋');
const ARTICLE = feedId('第十七路公交车');

const said = (content: string, reviewScore = 4) => ({
  feedId: ARTICLE,
  feedType: 'article' as const,
  title: '第十七路公交车',
  content,
  abstract: content,
  reviewScore,
  atUsers: [],
  repostFlag: false,
});
const draft = (content: string, reviewScore?: number) => {
  const {feedType: _type, title: _title, repostFlag: _flag, ...text} = said(content, reviewScore);
  return text;
};

async function begin() {
  const {backend, store} = await startContent('沈砚秋');
  const run = (create: (params: any) => any, params: object): Promise<any> =>
    outcome(bindActionCreator(create, store.dispatch), params);
  const state = () => store.getState();
  await run(actions.fetchFeedContent, {feedId: ARTICLE});
  await settle();
  const stored = () => backend.db.find('Review', {parent: ARTICLE, creator: ME});
  /** The content of the draft, and of the published review. */
  const texts = () => [
    getFeedReviewDraft(state(), ARTICLE)?.content,
    getUserFeedReview(state(), ARTICLE, ME)?.content || undefined,
  ];
  return {backend, store, run, state, stored, texts};
}

test.each(REQUEST_FAILURES)(
  'a review is drafted, published, edited and deleted; each call is first %s',
  async trouble => {
    const {backend, run, state, stored, texts} = await begin();
    const talk = () => {
      const {reviewCount, totalSocialCount} = feedById(state(), ARTICLE);
      return [reviewCount, totalSocialCount];
    };
    const [reviewCount, socialCount] = talk();
    const {wordCount} = userDetailById(state(), ME);
    const twice = async (func: string, create: (params: any) => any, params: object, kept: unknown[]) => {
      failNextCall(backend, func, trouble);
      expect([(await run(create, params)).ok, texts()]).toEqual([false, kept]);
      const second = await run(create, params);
      expect(second.ok).toBe(true);
      return second;
    };
    await twice('wexaPostReviewDraft', actions.publishReviewDraft, draft('好'), ['好', undefined]);
    expect([texts(), getUserFeedDrafts(state(), ME).length, stored().length]).toEqual([['好', undefined], 1, 1]);

    await twice('wexaPostReview', actions.publishReview, said('很好', 5), ['很好', undefined]);
    expect([texts(), getUserFeedDrafts(state(), ME), stored()]).toMatchObject([[undefined, '很好'], [], [{score: 5}]]);
    expect(talk()).toEqual([reviewCount + 1, socialCount + 1]);
    expect(userDetailById(state(), ME).wordCount).toBe(wordCount + 2);

    await twice('wexaPostReviewDraft', actions.publishReviewDraft, draft('非常好'), ['非常好', '很好']);
    await twice('wexaPostReview', actions.publishReview, said('真的非常好'), ['真的非常好', '很好']);
    expect([texts(), getUserFeedDrafts(state(), ME), stored().length]).toEqual([[undefined, '真的非常好'], [], 1]);
    expect(userDetailById(state(), ME).wordCount).toBe(wordCount + 5);

    const {id: reviewId} = getUserFeedReview(state(), ARTICLE, ME)!;
    const comment = {parentId: reviewId, parentType: 'review', text: '同意', abstract: '同意', atUsers: []};
    expect((await run(actions.publishComment, comment)).ok).toBe(true);
    expect(talk()).toEqual([reviewCount + 1, socialCount + 2]);
    failNextCall(backend, 'wexaDeleteReview', 'refused');
    expect([(await run(actions.deleteReview, {reviewId})).ok, texts()[1]]).toEqual([false, '真的非常好']);
    expect([(await run(actions.deleteReview, {reviewId})).ok, texts()[1], stored()]).toEqual([true, undefined, []]);
    expect([...talk(), userDetailById(state(), ME).wordCount]).toEqual([reviewCount, socialCount, wordCount]);
  },
);

test('the draft of a review can be deleted from the list of drafts', async () => {
  const {backend, run, state, stored} = await begin();
  await run(actions.publishReviewDraft, draft('好'));
  const own = getFeedReviewDraft(state(), ARTICLE)!;
  const row = {parentId: ARTICLE, parentType: 'review', articleId: own.articleId};
  failNextCall(backend, 'wexaDeleteDraft', 'refused');
  expect([(await run(actions.deleteDraft, row)).ok, getUserFeedDrafts(state(), ME).length]).toEqual([false, 1]);
  expect([(await run(actions.deleteDraft, row)).ok, getUserFeedDrafts(state(), ME), stored()]).toEqual([true, [], []]);
  expect(getFeedReviewDraft(state(), ARTICLE)).toBeUndefined();
});

test('a draft whose second save fails keeps the latest stars', async () => {
  const {backend, run, state} = await begin();
  await run(actions.publishReviewDraft, draft('好'));
  failNextCall(backend, 'wexaPostReviewDraft', 'not sent');
  await run(actions.publishReviewDraft, {...draft('好'), reviewScore: 2});
  expect(getFeedReviewDraft(state(), ARTICLE)?.reviewScore).toBe(2);
});

test.each(['stays signed in', 'signs out and in'])(
  'stars changed while a review is being saved survive its response; the user %s',
  async path => {
    const {backend, store, run, state} = await begin();
    const answer = delayResponse(backend, {func: 'wexaPostReviewDraft'});
    const first = run(actions.publishReviewDraft, draft('好'));
    await settle();
    backend.control.answer({func: 'wexaPostReviewDraft', error: {code: 403, message: '不行'}, times: 1});
    const second = run(actions.publishReviewDraft, {...draft('好'), reviewScore: 2});
    if (path !== 'stays signed in') await store.dispatch(logOut());
    await answer();
    expect([(await first).ok, (await second).ok]).toEqual([true, false]);
    if (path !== 'stays signed in') await store.dispatch(loginWithSessionToken({token: openSession(backend.db, ME)}));
    expect(getFeedReviewDraft(state(), ARTICLE)).toMatchObject({content: '好', reviewScore: 2, syncFlag: false});
  },
);

test('a draft from another device is fetched, but doesn’t replace unsaved text', async () => {
  const {backend, run, state, texts} = await begin();
  await run(actions.publishReviewDraft, draft('好'));
  const [{draft: textId}] = backend.db.find('Review', {parent: ARTICLE, creator: ME});
  backend.db.update('Article', textId!, {content: '别处写的'});
  await run(actions.fetchFeedReviewDraft, {feedId: ARTICLE});
  expect(texts()[0]).toBe('别处写的');
  failNextCall(backend, 'wexaPostReviewDraft', 'not sent');
  await run(actions.publishReviewDraft, draft('这里写的'));
  await run(actions.fetchFeedReviewDraft, {feedId: ARTICLE});
  expect([texts()[0], getUserFeedDrafts(state(), ME).length]).toEqual(['这里写的', 1]);
});

test('publishing one of two review drafts keeps the other', async () => {
  const {run, store, texts} = await begin();
  const keep = (textId: string, content: string) =>
    store.dispatch(actions.storeReviewDraft({...draft(content), textId, writer: ME}));
  keep('of-a-closed-window', '那里写的');
  keep('of-this-page', '这里写的');
  await run(actions.publishReview, {...said('这里写的'), textId: 'of-this-page'});
  expect(texts()).toEqual(['那里写的', '这里写的']);
  store.dispatch(actions.deleteReviewDraft({feedId: ARTICLE, textId: 'of-a-closed-window', writer: ME}));
  expect(texts()).toEqual([undefined, '这里写的']);
});

test('a draft begun before the published review was known doesn’t replace that review’s own draft', async () => {
  const {run, store, state, stored, texts} = await begin();
  await run(actions.publishReview, said('发布的'));
  const reviewId = getUserFeedReview(state(), ARTICLE, ME)!.id!;
  const keep = (content: string, given: {textId: string; reviewId?: string}) =>
    store.dispatch(actions.storeReviewDraft({...draft(content), ...given, writer: ME}));
  const drafts = () => getUserFeedDrafts(state(), ME).map(({content}) => content);
  keep('那里写的', {textId: 'of-a-closed-window'});
  keep('这里改的', {textId: reviewId, reviewId});
  keep('那里写的，又改了', {textId: 'of-a-closed-window', reviewId});
  expect(drafts().sort()).toEqual(['这里改的', '那里写的，又改了']);
  await run(actions.publishReview, {...said('那里写的，又改了'), textId: reviewId});
  expect([texts(), drafts(), stored().length]).toEqual([['这里改的', '那里写的，又改了'], ['这里改的'], 1]);
  await run(actions.publishReview, {...said('这里改的'), textId: getFeedReviewDraft(state(), ARTICLE)?.textId});
  expect([texts(), drafts(), stored().length]).toEqual([[undefined, '这里改的'], [], 1]);
});

test('the review draft of a deleted article can be deleted', async () => {
  const {backend, run, store, state} = await begin();
  store.dispatch(actions.storeReviewDraft({...draft('', 3), textId: 'stars', writer: ME}));
  expect(getFeedReviewDraft(state(), ARTICLE)).toMatchObject({content: '', reviewScore: 3});
  // a draft of stars alone isn't listed, as it has no text
  expect(getUserFeedDrafts(state(), ME)).toEqual([]);
  backend.db.remove('Feed', ARTICLE);
  expect((await run(actions.publishReview, {...said('好'), textId: 'stars'})).ok).toBe(false);
  const [row] = getUserFeedDrafts(state(), ME);
  expect(row).toMatchObject({content: '好', feedId: ARTICLE});
  await run(actions.deleteDraft, {parentId: ARTICLE, parentType: 'review', articleId: row.articleId});
  expect(getUserFeedDrafts(state(), ME)).toEqual([]);
});

test('a draft becomes the next version if the review is published on another device', async () => {
  const {backend, run, state, stored, texts} = await begin();
  failNextCall(backend, 'wexaPostReviewDraft', 'not sent');
  await run(actions.publishReviewDraft, draft('这里写的'));
  const elsewhere = {...said('别处写的'), postType: 'direct', operType: 'create'} as const;
  await runCloudFunc('wexaPostReview', elsewhere);
  await run(actions.fetchFeedContent, {feedId: ARTICLE, noCache: true});
  await run(actions.fetchFeedReviews, {feedId: ARTICLE, noCache: true});
  expect(texts()).toEqual(['这里写的', '别处写的']);
  failNextCall(backend, 'wexaPostReview', 'refused');
  await run(actions.publishReview, said('这里写完'));
  expect([texts(), getUserFeedDrafts(state(), ME).length]).toEqual([['这里写完', '别处写的'], 1]);
  await run(actions.publishReview, said('这里写完'));
  expect([texts(), getUserFeedDrafts(state(), ME), stored().length]).toEqual([[undefined, '这里写完'], [], 1]);
});

test('a review that is published again before the first response leaves no draft', async () => {
  const {backend, run, state, stored, texts} = await begin();
  const answer = delayResponse(backend, {func: 'wexaPostReview'});
  const first = run(actions.publishReview, said('好'));
  await settle();
  await Promise.all([first, run(actions.publishReview, said('很好')), answer()]);
  expect([texts(), getUserFeedDrafts(state(), ME), stored().length]).toEqual([[undefined, '很好'], [], 1]);
});

test('an edited review that was deleted elsewhere is published as a new one', async () => {
  const {backend, run, state, stored, texts} = await begin();
  const {reviewCount} = feedById(state(), ARTICLE);
  await run(actions.publishReview, said('好'));
  await runCloudFunc('wexaDeleteReview', {reviewId: stored()[0].objectId, feedId: ARTICLE});
  await run(actions.publishReview, said('很好'));
  const {reviews, reviewCount: now} = feedById(state(), ARTICLE);
  const ids = backend.db.find('Review', {parent: ARTICLE}).map(({objectId}) => objectId);
  expect([texts(), now, [...reviews].sort()]).toEqual([[undefined, '很好'], reviewCount + 1, ids.sort()]);
});
