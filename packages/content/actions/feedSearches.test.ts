/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {getGroupIdsByPath} from '../model/group/selectors';
import * as lists from '../model/lists/feedList/selectors';
import * as actions from './feedSearches';
import {startContent} from './startContent.fixture';

const userId = idFromName('林小满');
const groupId = groupOf('成长习作');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent('林小满'));
});

const state = () => store.getState();
const run = (creator: (params: any) => any, params: object): Promise<any> =>
  outcome(bindActionCreator(creator, store.dispatch), params as any);

test('one’s own articles are found with their state in the group', async () => {
  const asked = {userId, groupId, feedType: 'article', searchKey: '秤', pagingMode: 'pageLoad'};
  expect(await run(actions.searchUserFeedsForContribution, asked)).toMatchObject({value: {length: 1, totalCnt: 1}});
  const found = () => lists.getUserFeedsForContribution(state(), userId, groupId, 'article');
  expect(found()).toMatchObject([{feed: {title: '外婆的秤'}, applyStatus: 'approved'}]);
  backend.control.answer({func: 'wexaSearchUserFeedsForContribution', error: {code: 1, message: '忙'}});
  expect(await run(actions.searchUserFeedsForContribution, asked)).toMatchObject({ok: false, error: {code: 1}});
  expect(found()).toHaveLength(1);
});

test('articles to hand in as homework are found by `dataType`', async () => {
  const search = (dataType: string) =>
    run(actions.searchFeedsForHomeworkSubmit, {userId, dataType, pagingMode: 'pageLoad'});
  const {value} = await search('publicFeed');
  await search('privacyFeed');
  const found = (dataType: string) => lists.getFeedsForHomeworkSubmit(state(), dataType);
  expect(found('publicFeed')).toHaveLength(value.length);
  expect(found('privacyFeed').map(({feed}) => feed.title)).toContain('被窝里的灯');
});

test.each([
  [
    'wexaSearchUserFeedsForContribution',
    actions.searchUserFeedsForContribution,
    {groupId, feedType: 'article'},
    () => lists.getUserFeedsForContribution(state(), userId, groupId, 'article', '秤'),
  ],
  [
    'wexaSearchFeedsForHomeworkSubmit',
    actions.searchFeedsForHomeworkSubmit,
    {dataType: 'publicFeed'},
    () => lists.getFeedsForHomeworkSubmit(state(), 'publicFeed', '秤'),
  ],
] as const)(
  'a late response for an earlier search text doesn’t replace the results: %s',
  async (func, find, asked, found) => {
    const search = (searchKey: string) => run(find, {...asked, userId, searchKey, pagingMode: 'pageLoad'});
    const answer = delayResponse(backend, {func});
    await Promise.all([search('公交'), search('秤'), settle().then(answer)]);
    expect(found()).toMatchObject([{feed: {title: '外婆的秤'}}]);
  },
);

test.each([
  [
    'wexaSearchUserFeedsForContribution',
    actions.searchUserFeedsForContribution,
    {groupId, feedType: 'article', pageSize: 1},
    () => lists.getUserFeedsForContribution(state(), userId, groupId, 'article'),
  ],
  [
    'wexaSearchFeedsForHomeworkSubmit',
    actions.searchFeedsForHomeworkSubmit,
    {dataType: 'publicFeed', limit: 1},
    () => lists.getFeedsForHomeworkSubmit(state(), 'publicFeed'),
  ],
] as const)('a further page is stored even after another search has begun: %s', async (func, find, asked, found) => {
  const search = (searchKey: string, more: object) => run(find, {...asked, userId, searchKey, ...more});
  await search('', {page: 0, pagingMode: 'pageLoad'});
  const answer = delayResponse(backend, {func});
  const further = search('', {page: 1, pagingMode: 'pullLoad'});
  await search('没有这样的', {page: 0, pagingMode: 'pullLoad'});
  await Promise.all([further, answer()]);
  expect(found().length).toBe(2);
});

test('a search inside a group is stored under its search text', async () => {
  const {abstUser} = backend.db.getOrThrow('Group', groupId);
  const asked = {userId: abstUser, groupId, searchKey: '公交', searchCondition: 'title', pagingMode: 'pageLoad'};
  expect(await run(actions.searchFeedsWithinGroup, asked)).toMatchObject({value: {length: 1, totalCnt: 1}});
  await run(actions.searchFeedsWithinGroup, {userId: abstUser, searchKey: ''});
  const kept = (...parts: string[]) => getGroupIdsByPath(state(), ['socialStatus', parts.join('_')]);
  expect(kept(abstUser, 'default', 'article', groupId, '公交')).toHaveLength(1);
  expect(kept(abstUser, 'default', 'article').length).toBeGreaterThan(5);
});

test('the article library stores each search separately, even if responses arrive late', async () => {
  const ask = (searchKey: string) => ({category: 'all', searchKey, searchType: 'title'});
  const search = (searchKey: string, more = {}) =>
    run(actions.fetchBankCategoryFeeds, {...ask(searchKey), pagingMode: 'pageLoad', ...more});
  const titles = (searchKey: string) =>
    lists.getFeedBankSearchDatas(state(), ask(searchKey)).map(({feed}) => feed.title);
  await Promise.all([search('秤'), search('月亮')]);
  expect(titles('秤')).toEqual(['外婆的秤']);
  expect(titles('月亮')).toContain('修月亮的人');

  await search('', {limit: 2});
  const first = titles('');
  const further = search('', {limit: 2, page: 2, pagingMode: 'pullLoad'});
  await Promise.all([search('', {limit: 2}), further]);
  expect(titles('')).toEqual(first);

  await search('', {limit: 2, page: 1, pagingMode: 'pullLoad'});
  expect(titles('').slice(0, 2)).toEqual(first);
  expect(titles('')).toHaveLength(4);
});

test('the article library has tags for each category with articles', async () => {
  const {value: categories} = await run(actions.fetchFeedBankCategories, {});
  const {value: tags} = await run(actions.fetchFeedBankCategoryTags, {});
  const types = categories.map(({type}: any) => type);
  expect(types).toEqual([...tags.map(({type}: any) => type), 'WEXA_MINI_APP', 'WEXA_VIP_WEB']);
});

test('`searchWithFeed` and `searchWithGroup` return their results and store nothing', async () => {
  const before = state();
  expect(await actions.searchWithFeed({searchKey: '秤'})).toMatchObject([{title: '外婆的秤'}]);
  expect(await actions.searchWithGroup({searchKey: '海边'})).toMatchObject([{name: '海边来信'}]);
  expect(state()).toBe(before);
});
