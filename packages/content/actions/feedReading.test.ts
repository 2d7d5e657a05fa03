/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {settle} from '@/backend/testBackend.fixture';
import type {Thunk} from '@/packages/common/actions';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {activeUserDetail, userInfoById} from '@/packages/user/selectors/session';
import {articleById, feedById, likeInfosByFeedId} from '../model/feed/lookups';
import {getFeedRatouts} from '../model/lists/feedList/selectors';
import {fetchNewestText} from './backendVersions';
import {fetchFeedDeluxeLikeCountDetail, fetchFeedDeluxeLikeDetails, fetchFeedRewardRecoed} from './feedGifts';
import {fetchUserFeeds} from './feedLists';
import {fetchFeedContent, fetchFeedContentSimple, fetchFeedReviews} from './feedReading';
import {fetchFeedArticleById, fetchFeedRatout, incrFeedReadCount} from './feedRecords';
import {startContent} from './startContent.fixture';

const READER = '许多多';
const AUTHOR = idFromName('林小满');
const article = {feedId: feedId('外婆的秤')};

type Read = (params: object) => Thunk<Promise<unknown>>;

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent(READER));
});

const feed = () => feedById(store.getState(), article.feedId);

test('an article is fetched as text alone, in full, and from the cache, and earns its point once', async () => {
  await store.dispatch(fetchFeedContentSimple(article));
  expect(articleById(store.getState(), feed().articleId).content).toContain('外婆有一杆老秤');
  expect(userInfoById(store.getState(), AUTHOR).id).toBeUndefined();

  const points = () => activeUserDetail(store.getState()).availablePoint;
  const before = points();
  const onSuccess = jest.fn();
  const read = await store.dispatch(fetchFeedContent({...article, commentCount: 0, onSuccess}));
  expect(read).toMatchObject({point: 1, feed: {id: article.feedId}});
  expect(onSuccess.mock.calls).toEqual([[read]]);
  await settle();
  expect(userInfoById(store.getState(), AUTHOR).nickname).toBe('林小满');
  expect(feed().reviews.size).toBe(2);
  expect(feed().contributeRecords.map(({groupName}) => groupName)).toContain('教室第三排');

  // the second call uses the cache, because each request counts as a reading
  expect(await store.dispatch(fetchFeedContent(article))).toMatchObject({point: 0});
  expect(callsOf(backend, 'wexaFetchFeedContent')).toHaveLength(1);
  expect(points()).toBe(before + 1);
});

test('a cached response never replaces a newer version of an article', async () => {
  const {db} = backend;
  const {feedId} = article;
  const readings = [fetchFeedContentSimple, fetchFeedContent] as Read[];
  for (const read of readings) await store.dispatch(read(article));
  const shown = () => [feed().readCount, articleById(store.getState(), feed().articleId).content];
  const change = async (readCount: number, refresh: Thunk<Promise<unknown>>) => {
    db.update('Feed', feedId, {readCount});
    db.update('Article', db.getOrThrow('Feed', feedId).article!, {content: `<p>${readCount}</p>`});
    await store.dispatch(refresh);
    const newest = shown();
    for (const read of readings) await store.dispatch(read(article));
    expect([newest[1], shown()]).toEqual([`<p>${readCount}</p>`, newest]);
  };
  await change(900, fetchFeedContent({...article, noCache: true}));
  await change(1000, fetchNewestText(article));
});

test.each([
  ['fetchFeedContentSimple', fetchFeedContentSimple as Read],
  ['fetchFeedContent', fetchFeedContent as Read],
])('%s fetches the text of a newer version after a list has returned only its id', async (_way, read) => {
  const {db} = backend;
  const readings = [fetchFeedContentSimple, fetchFeedContent] as Read[];
  for (const each of [...readings, ...readings]) await store.dispatch(each(article));
  const {objectId: _, ...first} = db.getOrThrow('Article', feed().articleId!);
  const {objectId} = db.create('Article', {...first, content: '<p>第二稿</p>'});
  db.update('Feed', article.feedId, {article: objectId});
  await store.dispatch(fetchUserFeeds({userId: AUTHOR, page: 0, pagingMode: 'pageLoad', feedType: 'article'}));
  expect(feed().articleId).toBe(objectId);

  await store.dispatch(read(article));
  expect(articleById(store.getState(), objectId).content).toBe('<p>第二稿</p>');
  expect(callsOf(backend, 'wexaFetchFeedContent')).toHaveLength(1);
});

test('a cached list doesn’t replace an article that was fetched later', async () => {
  const list = {userId: AUTHOR, page: 0, pagingMode: 'pageLoad', feedType: 'article'} as const;
  await store.dispatch(fetchFeedContent(article));
  store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
  await store.dispatch(fetchUserFeeds(list));
  // let the clock move on: the article must be fetched later than the list
  await settle();
  backend.db.update('Feed', article.feedId, {title: '外公的秤'});
  await store.dispatch(fetchFeedContent(article));
  await store.dispatch(fetchUserFeeds(list));
  expect(feed().title).toBe('外公的秤');
});

test('opening one’s own article from the cache doesn’t take back earned points', async () => {
  const own = {feedId: backend.db.first('Feed', {creator: idFromName(READER)})!.objectId};
  await store.dispatch(fetchFeedContent(own));
  const before = activeUserDetail(store.getState()).availablePoint;
  await store.dispatch(fetchFeedContent(article));
  await store.dispatch(fetchFeedContent(own));
  expect(activeUserDetail(store.getState()).availablePoint).toBe(before + 1);
});

test('deleted reviews are removed from their article, even the last one', async () => {
  await store.dispatch(fetchFeedReviews(article));
  expect(feed().reviews.size).toBe(2);
  for (const {objectId} of backend.db.find('Review', {parent: article.feedId})) backend.db.remove('Review', objectId);
  store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
  await store.dispatch(fetchFeedReviews(article));
  expect(feed().reviews.size).toBe(0);
});

test('an article that the user may no longer read is removed, but his own ones stay after a refusal', async () => {
  const own = backend.db.first('Feed', {creator: idFromName(READER)})!.objectId;
  for (const id of [article.feedId, own]) await store.dispatch(fetchFeedContent({feedId: id}));
  backend.control.answer({func: 'wexaFetchFeedContent', error: {code: 403, message: '不行'}});
  for (const id of [article.feedId, own]) {
    await expect(store.dispatch(fetchFeedContent({feedId: id, noCache: true}))).rejects.toMatchObject({code: 403});
  }
  expect([feed().id, feedById(store.getState(), own).id]).toEqual([undefined, own]);
});

describe.each([
  ['fetchFeedContentSimple', fetchFeedContentSimple as Read],
  ['fetchFeedContent', fetchFeedContent as Read],
])('%s', (_way, read) => {
  test.each([101, 10002])('removes an article that no longer exists (error %i)', async code => {
    await store.dispatch(read(article));
    backend.control.answer({func: 'wexaFetchFeedContent', error: {code, message: '没有了'}});
    backend.control.answer({func: 'wexaFetchFeedContentSimple', error: {code, message: '没有了'}});
    const told = {noArtical: jest.fn(), onFailed: jest.fn()};
    store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
    await expect(store.dispatch(read({...article, ...told}))).rejects.toMatchObject({code});
    expect(told.noArtical).toHaveBeenCalledTimes(1);
    expect(told.onFailed).not.toHaveBeenCalled();
    expect(feed().id).toBeUndefined();
  });

  test.each([1, '101'])('keeps the article after another error (%p)', async code => {
    await store.dispatch(read(article));
    store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
    backend.control.answer({func: 'wexaFetchFeedContent', error: {code: code as number, message: '忙'}});
    backend.control.answer({func: 'wexaFetchFeedContentSimple', error: {code: code as number, message: '忙'}});
    const onFailed = jest.fn();
    await expect(store.dispatch(read({...article, onFailed}))).rejects.toMatchObject({code});
    expect(onFailed).toHaveBeenCalledTimes(1);
    expect(feed().id).toBe(article.feedId);
  });
});

test('gifts and tips are listed with their senders', async () => {
  const {feedId} = article;
  backend.db.create('Reward', {feed: feedId, user: idFromName('江一苇'), amount: 200});
  const likes = () => likeInfosByFeedId(store.getState(), feedId);
  await store.dispatch(fetchFeedDeluxeLikeCountDetail(article));
  expect(likes().giftCountDetail).toEqual({heart: 1, flower: 1, dog: 1, reward: 1});
  expect(likes().likeUserIds?.toArray()).toContain(idFromName('沈砚秋'));

  expect(await store.dispatch(fetchFeedDeluxeLikeDetails(article))).toEqual({totalCnt: 3});
  expect(
    likes()
      .likeList?.map(({senderId}) => userInfoById(store.getState(), senderId).nickname)
      .toArray(),
  ).toEqual(['江一苇', '沈砚秋', '许多多']);
  const onSuccess = jest.fn();
  expect(await store.dispatch(fetchFeedRewardRecoed({...article, onSuccess}))).toMatchObject({rewardAmount: 200});
  expect(onSuccess).not.toHaveBeenCalled();
  expect(likes().rewardList?.first()).toMatchObject({userId: idFromName('江一苇')});
  expect(feed().rewardAmount).toBe(200);
});

test('only users who may handle reports receive them', async () => {
  const ratouts = [{metadataId: 'r1', approving: true, type: 'ad', typeLabel: '广告', reason: '', createdAt: ''}];
  const onSuccess = jest.fn();
  backend.control.answer({func: 'wexaFetchFeedRatout', answer: {code: 0, ratouts: []}, times: 1});
  await store.dispatch(fetchFeedRatout({...article, onSuccess}));
  backend.control.answer({func: 'wexaFetchFeedRatout', answer: {code: 1, ratouts}});
  expect(await store.dispatch(fetchFeedRatout({...article, onSuccess}))).toBeUndefined();
  expect(onSuccess.mock.calls).toEqual([[{isAdmin: false}], [{isAdmin: true, result: {code: 1, ratouts}}]]);
  expect(getFeedRatouts(store.getState())).toEqual(ratouts);
});

test('a fetched version only goes to `onSuccess`, and a reading is counted', async () => {
  const onSuccess = jest.fn();
  backend.control.answer({func: 'wexaFetchFeedArticleById', answer: {objectId: 'a1'}});
  expect(await store.dispatch(fetchFeedArticleById({...article, articleId: 'a1', onSuccess}))).toBeUndefined();
  expect(onSuccess.mock.calls).toEqual([[{objectId: 'a1'}]]);
  const {readCount} = (await store.dispatch(incrFeedReadCount(article)))!;
  expect(feed().readCount).toBe(readCount);
});
