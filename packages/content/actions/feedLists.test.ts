/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {activeUserDetail, userInfoById} from '@/packages/user/selectors/session';
import {feedById} from '../model/feed/lookups';
import * as lists from '../model/lists/feedList/selectors';
import {addFeedFav, deleteFeedFav} from './feedFavourites';
import {
  fetchPrivacyFeeds,
  fetchTagFeeds,
  fetchUserDrafts,
  fetchUserFavFeeds,
  fetchUserFeeds,
  fetchUserHomeworkFeeds,
} from './feedLists';
import {fetchUserSocialStatuses} from './socialStatuses';
import {startContent} from './startContent.fixture';

const userId = idFromName('林小满');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent('林小满'));
});

const favourites = () => lists.getUserFavFeeds(store.getState(), userId).map(({feed}) => feed.title);

test('a list grows with each page, and a refresh replaces it', async () => {
  const page = (number: number, pagingMode: 'pageLoad' | 'pullLoad') =>
    store.dispatch(fetchUserFavFeeds({userId, page: number, limit: 4, pagingMode}));
  const first = await page(0, 'pageLoad');
  expect(first?.length).toBe(4);
  await page(1, 'pullLoad');
  expect(new Set(favourites()).size).toBe(first?.totalCnt);
  await page(0, 'pageLoad');
  expect(favourites()).toHaveLength(4);
  const {creator} = lists.getUserFavFeeds(store.getState(), userId)[0];
  expect(creator?.nickname).toEqual(expect.any(String));
});

const raw = {objectId: 'f1', title: '一', feedType: 'article', creator: {objectId: userId}, articles: []};
const author = {objectId: userId, nickname: '林小满', detail: {objectId: 'd'}};
const state = () => store.getState();

test.each([
  {
    name: 'drafts',
    func: 'wexaGetAllDrafts',
    page: {
      datas: [{type: 'postFeedDraft', status: {objectId: 's1'}, parent: raw, article: {...raw, objectId: 'a1'}}],
    },
    none: {datas: []},
    fetch: () => fetchUserDrafts({userId, pagingMode: 'pageLoad'}),
    shown: () => lists.getUserFeedDrafts(state(), userId),
  },
  {
    name: 'published feeds',
    func: 'wexaGetUserArticles',
    page: {datas: [{feed: raw, creator: author}]},
    none: {datas: []},
    fetch: () => fetchUserFeeds({userId, pagingMode: 'pageLoad', noCache: true}),
    shown: () => lists.getUserFeeds(state(), userId, 'article'),
  },
  {
    name: 'feeds of a tag',
    func: 'wexaFetchTagFeeds',
    page: {feedList: [raw], userList: [author]},
    none: {feedList: [], userList: []},
    fetch: () => fetchTagFeeds({tagName: '随笔', pagingMode: 'pageLoad'}),
    shown: () => lists.getTagFeeds(state(), '随笔'),
  },
  {
    name: 'private feeds',
    func: 'wexaGetPrivacyFeeds',
    page: {datas: [raw]},
    none: {datas: []},
    fetch: () => fetchPrivacyFeeds({userId, pagingMode: 'pageLoad'}),
    shown: () => lists.getPrivacyFeeds(state(), userId),
  },
  {
    name: 'homework',
    func: 'wexaFetchUserHomeworkFeeds',
    page: {feedList: [raw]},
    none: {feedList: []},
    fetch: () => fetchUserHomeworkFeeds({userId, pagingMode: 'pageLoad'}),
    shown: () => lists.getUserHomeworkFeeds(state(), userId),
  },
])('an empty refresh clears the list of $name', async ({func, page, none, fetch, shown}) => {
  backend.control.answer({func, answer: {...page, totalCnt: 1}});
  expect(await store.dispatch(fetch())).toEqual({length: 1, totalCnt: 1});
  expect(shown()).toHaveLength(1);
  expect(feedById(state(), 'f1').creatorId).toBe(userId);
  backend.control.answer({func, answer: {...none, totalCnt: 0}});
  expect(await store.dispatch(fetch())).toEqual({length: 0, totalCnt: 0});
  expect(shown()).toHaveLength(0);
});

test('a failed request is reported, and the list keeps its rows', async () => {
  await store.dispatch(fetchUserFeeds({userId}));
  const before = lists.getUserFeeds(state(), userId, 'article');
  expect(before.length).toBeGreaterThan(0);
  backend.control.answer({func: 'wexaGetUserArticles', error: {code: 1, message: '忙'}});
  const operation = (params: any) => store.dispatch(fetchUserFeeds(params));
  expect(await operation({userId, noCache: true})).toEqual({length: 0, totalCnt: 0});
  expect(await outcome(operation, {userId, noCache: true})).toMatchObject({ok: false, error: {code: 1}});
  expect(lists.getUserFeeds(state(), userId, 'article')).toBe(before);
});

test('the contributions in an inbox are fetched with their authors', async () => {
  const {abstUser} = backend.db.getOrThrow('Group', groupId('教室第三排'));
  const asked = {userId: abstUser, isReceiver: true, feedType: 'article' as const, count: 3, minTime: new Date()};
  expect(await store.dispatch(fetchUserSocialStatuses(asked))).toEqual({length: 3});
  const statuses = state().group.socialStatus.get(`${abstUser}_default_article`);
  const contents = statuses!.map(id => feedById(state(), state().feed.statusById.get(id)?.content));
  expect(contents.every(({creatorId}) => Boolean(userInfoById(state(), creatorId).id))).toBe(true);
});

test('a favourite is counted, listed, earns a point and can be removed', async () => {
  const feed = {feedId: feedId('我们班的第四十六个同学')};
  const title = '我们班的第四十六个同学';
  const add = bindActionCreator(addFeedFav, store.dispatch);
  const remove = bindActionCreator(deleteFeedFav, store.dispatch);
  await store.dispatch(fetchUserFeeds({userId: idFromName('唐果')}));
  const count = () => feedById(state(), feed.feedId).favCount;
  const [counted, points] = [count(), activeUserDetail(state()).availablePoint];

  backend.control.answer({func: 'wexaAddFeedFav', answer: {code: 7}, times: 1});
  expect(await outcome(add, feed)).toMatchObject({ok: false});
  expect(favourites()).not.toContain(title);

  expect(await outcome(add, feed)).toEqual({ok: true, value: {point: 1}});
  expect(favourites()).toContain(title);
  expect([count(), activeUserDetail(state()).availablePoint]).toEqual([counted + 1, points + 1]);

  backend.control.answer({func: 'wexaDeleteFeedFav', error: {code: 403, message: '不行'}, times: 1});
  expect(await outcome(remove, feed)).toMatchObject({ok: false, error: {code: 403}});
  expect(favourites()).toContain(title);
  expect(await outcome(remove, feed)).toMatchObject({ok: true});
  expect(favourites()).not.toContain(title);
  expect(count()).toBe(counted);
});
