/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {corpusInfoById, getCorpusListByParentId} from '../model/corpus/selectors';
import * as corpora from '../model/group/selectors/corpora';
import * as actions from './corpusActions';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const CLASS = groupId('初中2班', '纸鹤中学');
const FILED = idFromName('corpus:声音收集册');

let backend: Backend;
let store: TestStore;

async function start(nickname: string) {
  ({backend, store} = await startContent(nickname));
}
const names = () => getCorpusListByParentId(store.getState(), CLASS).corpusList.map(({name}) => name);
const page = (number: number) =>
  store.dispatch(
    actions.fetchCorpusesByParentId({
      parentId: CLASS,
      type: 'group',
      limit: 10,
      page: number,
      pagingMode: number ? 'pullLoad' : 'pageLoad',
    }),
  );

test('a teacher can create, edit and delete a set of homework; a refused request changes nothing', async () => {
  await start('沈砚秋');
  expect(await page(0)).toMatchObject({length: 10, totalCnt: 22});
  expect(await page(1)).toMatchObject({length: 10});
  const create = (corpusInfo: {name: string; desc?: string}) =>
    outcome(bindActionCreator(actions.createCorpus, store.dispatch), {type: 'group', parent: CLASS, corpusInfo});

  expect(await create({name: '便条集'})).toMatchObject({ok: false, error: {code: 137}});
  expect(names()).toHaveLength(20);
  expect(await create({name: '夏天的第一篇', desc: '从蝉写起'})).toMatchObject({ok: true});
  expect(names()[0]).toBe('夏天的第一篇');

  const {id = ''} = getCorpusListByParentId(store.getState(), CLASS).corpusList[0];
  await store.dispatch(actions.updateCorpus({corpusId: id, corpusInfo: {name: '', desc: '从风写起'}}));
  expect(corpusInfoById(store.getState(), id)).toMatchObject({name: '夏天的第一篇', desc: '从风写起', parent: CLASS});

  const remove = () => outcome(bindActionCreator(actions.deleteCorpus, store.dispatch), {parent: CLASS, corpusId: id});
  backend.control.answer({func: 'wexaDeleteCorpus', error: {code: 403, message: '不行'}, times: 1});
  expect(await remove()).toMatchObject({ok: false});
  expect(names()).toContain('夏天的第一篇');
  expect(await remove()).toMatchObject({ok: true});
  expect(names()).not.toContain('夏天的第一篇');
  await expect(store.dispatch(actions.fetchCorpusInfo({corpusId: id}))).rejects.toMatchObject({code: 10009});

  // if the response to a creation was lost, a retry finds the set by its name
  failNextCall(backend, 'wexaCreateCorpus', 'cut off');
  expect(await create({name: '秋天的第一篇'})).toMatchObject({ok: false});
  expect(names()).not.toContain('秋天的第一篇');
  expect(await create({name: '秋天的第一篇'})).toMatchObject({ok: true});
  expect(names()).toContain('秋天的第一篇');
});

test('homework is listed by class, week, set and member, with marks and pen names', async () => {
  await start('沈砚秋');
  const member = backend.db.first('GroupMember', {group: CLASS, user: idFromName('唐果')})!;
  backend.db.update('GroupMember', member.objectId, {penName: '糖糖'});
  await page(0);

  const {totalCnt}: any = await store.dispatch(actions.fetchGroupHomeworkFeeds({groupId: CLASS, limit: 10}));
  expect(totalCnt).toBe(56);
  const rows = () => corpora.getGroupHomeworkFeeds(store.getState(), {groupId: CLASS});
  expect(rows()).toHaveLength(10);
  expect(rows().find(({creator}) => creator.nickname === '唐果')).toMatchObject({
    feed: {penName: '糖糖'},
    creator: {school: '纸鹤中学'},
  });
  await store.dispatch(actions.fetchGroupHomeworkFeeds({groupId: CLASS, markup: 2}));
  const marked = corpora.getGroupHomeworkFeeds(store.getState(), {groupId: CLASS, markup: 2});
  expect(new Set(marked.map(({metadata}) => metadata?.markup))).toEqual(new Set([2]));

  const [year, month] = new Date().toISOString().split('-').map(Number);
  const months = await Promise.all(
    [month, month - 1 || 12].map(each =>
      store.dispatch(
        actions.fetchWeeklyCorpusStatDatas({groupId: CLASS, year: each > month ? year - 1 : year, month: each}),
      ),
    ),
  );
  const [index, weeks] = Object.entries(months).find(([, found]) => found?.length)!;
  const at = {year: Number(index) && month === 1 ? year - 1 : year, month: Number(index) ? month - 1 || 12 : month};
  const {week, articleCount} = weeks![0];
  expect(await store.dispatch(actions.fetchWeeklyCorpusFeedDatas({groupId: CLASS, ...at, week}))).toEqual({
    totalCnt: articleCount,
  });
  expect(corpora.getWeeklyCorpusFeeds(store.getState(), {groupId: CLASS, ...at, week})).toHaveLength(articleCount);

  const filed: any = await store.dispatch(actions.fetchTopicCorpusFeedDatas({corpusId: FILED}));
  expect(corpora.getTopicCorpusFeeds(store.getState(), {corpusId: FILED})).toHaveLength(filed.length);
  expect(await store.dispatch(actions.fetchTopicCorpusUserDatas({corpusId: FILED}))).toMatchObject({
    publishCount: 3,
    nonPublishUsers: [],
    nonPublishCount: 0,
  });

  const own = {groupId: CLASS, userId: idFromName('林小满')};
  expect(await store.dispatch(actions.fetchUserGroupHomeworkFeeds(own))).toEqual({length: 20, totalCnt: 22});
  expect(corpora.getUserGroupHomeworkFeeds(store.getState(), own.groupId, own.userId)).toHaveLength(20);
});

test('a student sees only his own homework, and a failed request keeps the rows', async () => {
  await start('许多多');
  expect(await store.dispatch(actions.fetchGroupHomeworkFeeds({groupId: CLASS}))).toEqual({totalCnt: 20});
  const rows = corpora.getGroupHomeworkFeeds(store.getState(), {groupId: CLASS});
  expect(new Set(rows.map(({creator}) => creator.nickname))).toEqual(new Set(['许多多']));
  backend.control.answer({func: 'wexaFetchGroupHomeworkFeeds', error: {code: 1, message: '忙'}});
  const again = outcome(bindActionCreator(actions.fetchGroupHomeworkFeeds, store.dispatch), {groupId: CLASS});
  expect(await again).toMatchObject({ok: false});
  expect(corpora.getGroupHomeworkFeeds(store.getState(), {groupId: CLASS})).toBe(rows);
});

test('a late response for an earlier sort order doesn’t change the homework list', async () => {
  await start('沈砚秋');
  const fetch = (sortBy: 'score' | 'wordCount') =>
    store.dispatch(actions.fetchGroupHomeworkFeeds({groupId: CLASS, limit: 10, sortBy, sortOrder: 'desc'}));
  const titles = () =>
    corpora.getGroupHomeworkFeeds(store.getState(), {groupId: CLASS, sortBy: 'wordCount'}).map(({feed}) => feed.title);
  await fetch('wordCount');
  const expected = titles();
  const answer = delayResponse(backend, {func: 'wexaFetchGroupHomeworkFeeds'});
  await Promise.all([fetch('score'), fetch('wordCount'), settle().then(answer)]);
  expect(titles()).toEqual(expected);
});
