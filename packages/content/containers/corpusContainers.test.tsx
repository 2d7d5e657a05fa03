import type {ComponentType} from 'react';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {startContent} from '../actions/startContent.fixture';
import {CorpusContainer} from './CorpusContainer';
import {CorpusFeedsContainer} from './CorpusFeedsContainer';
import {CorpusListContainer} from './CorpusListContainer';
import {CorpusUsersContainer} from './CorpusUsersContainer';
import {HomeworkSubmitContainer} from './HomeworkSubmitContainer';
import {mount, mountAs} from './mounting.fixture';
import {WeeklyCorpusContainer} from './WeeklyCorpusContainer';

const CLASS = groupId('初中2班', '纸鹤中学');
const CORPUS = idFromName('corpus:声音收集册');

const corpus = {corpusType: 'topic', corpusId: CORPUS, groupId: CLASS};

test.each<[string, ComponentType<any>, object, object, object]>([
  ['the corpora of a class', CorpusListContainer, {parentId: CLASS, parentType: 'group'}, {length: 10}, {totalCnt: 22}],
  ['all homework of a class', CorpusFeedsContainer, {groupId: CLASS}, {totalCnt: 56}, {datas: {length: 10}}],
  ['the articles of a corpus', CorpusFeedsContainer, corpus, {totalCnt: 3}, {datas: {length: 3}}],
  ['the authors of a corpus', CorpusUsersContainer, corpus, {publishCount: 3}, {datas: []}],
  ['public articles', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'publicFeed'}, {}, {datas: {length: 2}}],
  ['private articles', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'privacyFeed'}, {}, {datas: {length: 9}}],
  ['homework', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'homeworkFeed'}, {}, {datas: {length: 10}}],
])('%s can be loaded after a failed request', async (_name, Shown, own, answer, expected) => {
  const who = Shown === HomeworkSubmitContainer ? '林小满' : '沈砚秋';
  const {backend, viewProps, load} = await mountAs(who, Shown, own);
  const params = {page: 0, limit: 10};
  const request = jest.spyOn(backend, 'request').mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await load(params)).toMatchObject({ok: false});
  request.mockRestore();
  expect(await load(params)).toMatchObject({ok: true, value: answer});
  expect(viewProps()).toMatchObject(expected);
});

test('CorpusContainer provides a corpus, its class and the teacher’s role there', async () => {
  const own = {corpusId: CORPUS, groupId: CLASS, needGroupInfo: true};
  const {viewProps, run} = await mountAs('沈砚秋', CorpusContainer, own);
  expect(await run('fetchCorpusInfo', {corpusId: 'gone'})).toMatchObject({ok: false});
  await run('fetchCorpusInfo', {corpusId: CORPUS});
  await run('fetchGroupDetail', {groupId: CLASS});
  expect(viewProps()).toMatchObject({corpus: {name: '声音收集册'}, groupInfo: {name: '初中2班'}, isGroupAdmin: true});
});

test('the homework of a week has its articles and authors', async () => {
  const {store} = await startContent('沈砚秋');
  const now = new Date();
  const lastMonth = new Date(now.getFullYear(), now.getMonth() - 1, 1);
  const month = {groupId: CLASS, year: lastMonth.getFullYear(), month: lastMonth.getMonth() + 1};
  const weeks = await mount(store, WeeklyCorpusContainer, month).load();
  const [{week, articleCount, creatorCount}] = weeks.value;
  const place = {...month, corpusType: 'weekly', week};
  const feeds = mount(store, CorpusFeedsContainer, place);
  expect(await feeds.load()).toMatchObject({ok: true, value: {totalCnt: articleCount}});
  expect(feeds.viewProps().datas).toHaveLength(articleCount);
  const writers = await mount(store, CorpusUsersContainer, place).load();
  expect(writers).toMatchObject({ok: true, value: {publishCount: creatorCount}});
});
