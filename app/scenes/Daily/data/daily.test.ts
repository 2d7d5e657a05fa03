import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {createTestBackend, delayResponse, signIn} from '@/backend/testBackend.fixture';
import {action, batchActions} from '@/packages/common/actions';
import {fetchDailyByDate, fetchDailyDetail, like, unlike} from './dailyActions';
import {getDailyById, getDailyData, getMonthDailyBasic} from './dailySelectors';

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(async () => {
  backend = await createTestBackend();
  store = createAppStore();
});

const state = () => store.getState();
const held = () => getDailyData(state()).map(({objectId}) => objectId);
const load = (page: number, type: 'refresh' | 'loadBefore', keepsOlder?: boolean) =>
  store.dispatch(fetchDailyByDate({limit: 10, page, type, keepsOlder, noCache: true}));

test('issues load one by one, and a refresh with `keepsOlder` keeps the older ones', async () => {
  await load(0, 'refresh');
  await load(1, 'loadBefore');
  await load(1, 'loadBefore');
  const [newest, older] = getDailyData(state());
  expect(held()).toHaveLength(2);
  expect(newest.activeTime! > older.activeTime!).toBe(true);
  expect(new Set(newest.content.map(({type}) => type))).toEqual(new Set([1, 2, 3, 4, 5, 6, 7]));
  await load(0, 'refresh', true);
  expect(held()).toHaveLength(2);
  await load(0, 'refresh');
  expect(held()).toEqual([newest.objectId]);
  backend.control.answer({func: 'wexaFetchDailyReportByTime', answer: {data: []}});
  await load(0, 'refresh');
  expect(held()).toEqual([newest.objectId]);
});

test('an older issue that arrives after a refresh is not added to the list', async () => {
  await load(0, 'refresh');
  await load(1, 'loadBefore');
  const answer = delayResponse(backend, {func: 'wexaFetchDailyReportByTime'});
  const late = load(2, 'loadBefore');
  await load(0, 'refresh');
  const newest = held();
  await Promise.all([late, answer()]);
  expect(held()).toEqual(newest);
});

test('a like shows at once and after the next refresh', async () => {
  await signIn(backend, '林小满');
  const userId = idFromName('林小满');
  await load(0, 'refresh');
  const [{objectId: parentId = '', likeCount = 0}] = getDailyData(state());
  const params = {parentId, parentType: 'dailyReport', userId} as const;
  await store.dispatch(like(params));
  await store.dispatch(fetchDailyByDate({page: 0, type: 'refresh'}));
  expect(getDailyById(state(), parentId)).toMatchObject({likeCount: likeCount + 1});
  expect(getDailyById(state(), parentId).likeUsers).toContainEqual({id: userId});
  await store.dispatch(unlike(params));
  expect(getDailyById(state(), parentId).likeCount).toBe(likeCount);
  const onFailed = jest.fn();
  backend.control.answer({func: 'wexaPostLike', error: {code: 1, message: 'refused'}});
  expect(await store.dispatch(like({...params, onFailed}))).toBeUndefined();
  expect(onFailed).toHaveBeenCalledTimes(1);
});

test('comments and replies are counted, also on an issue that is not stored, which can then still be loaded', async () => {
  await load(0, 'refresh');
  const id = held()[0]!;
  const known = getDailyById(state(), id).commentCount!;
  const issue = {type: 'dailyReport', id};
  const reply = {type: 'comment', id: 'c1', parentInfo: issue};
  const tell = (...actions: Parameters<typeof batchActions>[0]) => store.dispatch(batchActions(actions));
  const count = () => getDailyById(state(), id).commentCount! - known;
  tell(action('POST_COMMENT_SUCCESS', {parentInfo: issue, comment: {}}));
  tell(action('POST_COMMENT_SUCCESS', {parentInfo: reply, comment: {}}));
  expect(count()).toBe(2);
  tell(action('DELETE_COMMENT_SUCCESS', {commentId: 'c2', parentInfo: reply, subCommentCount: 0}));
  tell(action('DELETE_COMMENT_SUCCESS', {commentId: 'c1', parentInfo: issue, subCommentCount: 2}));
  expect(count()).toBe(-2);

  const other = backend.db.find('DailyReport').find(({objectId}) => objectId !== id)!;
  const parentInfo = {type: 'dailyReport', id: other.objectId};
  tell(action('POST_COMMENT_SUCCESS', {parentInfo, comment: {}}));
  expect(getDailyById(state(), other.objectId)).toMatchObject({commentCount: 1, content: [], likeUsers: []});
  const loaded = await store.dispatch(fetchDailyDetail({reportId: other.objectId}));
  expect(loaded.title).toBe(other.title);
});

test('months keep their order, and "2024.10" is not taken for "2024.1"', async () => {
  const answers = {10: ['a', 'b'], 1: ['c']};
  for (const [month, ids] of Object.entries(answers).reverse()) {
    const data = ids.map(id => ({[id === 'c' ? 'Id' : 'objectId']: id, title: id}));
    backend.control.answer({func: 'wexaFetchDailyReportByTime', answer: {data} as any});
    await store.dispatch(fetchDailyByDate({fetchType: 'basic', year: 2024, month: Number(month)}));
  }
  const months = getMonthDailyBasic(state()).map(({key, data}) => [key, ...data.map(({objectId}) => objectId)]);
  expect(months).toEqual([
    ['2024.10', 'a', 'b'],
    ['2024.1', 'c'],
  ]);
});
