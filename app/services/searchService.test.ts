import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {userInfoById} from '@/packages/user/selectors/session';
import {setStore} from './currentStore';
import {searchService, searchTypes} from './searchService';

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const {searchArticles, searchUsers, searchColumns, searchCampus, searchClasses} = searchTypes;
const find = (searchType: number, searchKey: string, more = {}) =>
  searchService({searchKey, pageIndex: 0, pageSize: 50, searchType, ...more});

beforeEach(async () => {
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store as any);
});

test.each([
  [searchColumns, '教室第三排', ['interest']],
  [searchClasses, '初中2班', ['classSite']],
  [searchCampus, '潮声', ['campus', 'classSite']],
])('a search of type %s finds "%s" only among groups of its kind', async (searchType, key, kinds) => {
  const found = (await find(searchType, key)) as {subType: string}[];
  expect([...new Set(found.map(({subType}) => subType))].sort()).toEqual(kinds);
});

test('the author of an article is in the store before the article’s row is rendered', async () => {
  const [{title, creatorId}] = (await find(searchArticles, '外婆的秤')) as any[];
  expect([title, creatorId]).toEqual(['外婆的秤', idFromName('林小满')]);
  expect(userInfoById(store.getState(), creatorId).nickname).toBe('林小满');
});

test('a "basic" search for users returns an object, and a response without schools becomes an empty array', async () => {
  const basic = {pageIndex: 1, fetchType: 'basic'};
  expect(await find(searchUsers, '林小', basic)).toMatchObject({userList: [{id: idFromName('林小满')}]});
  backend.control.answer({func: 'wexaSearchGroups', answer: {}});
  expect(await find(searchCampus, '没有')).toEqual([]);
});

test('fields of an unexpected type are left out', async () => {
  const group = {id: 'g1', name: {wrong: 1}, desc: ['x'], memberCnt: 'many', applyStatus: 'approving'};
  backend.control.answer({func: 'wexaSearchGroups', answer: [group, null, 'x'] as any});
  expect(await find(searchClasses, '三')).toEqual([{id: 'g1', applyStatus: 'approving'}]);
  backend.control.answer({func: 'wexaSearchArticles', answer: [{id: 'f1', title: {}, creator: 'x'}] as any});
  expect(await find(searchArticles, '秤')).toEqual([{id: 'f1'}]);
  backend.control.answer({func: 'wexaSearchArticles', answer: {} as any});
  await expect(find(searchArticles, '秤')).rejects.toThrow('unusable response');
});

test('an error of the backend is passed on unchanged', async () => {
  backend.control.answer({func: 'wexaSearchArticles', error: {code: 7, message: '忙'}});
  await expect(find(searchArticles, '秤')).rejects.toMatchObject({code: 7});
});
