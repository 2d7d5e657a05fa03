import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {idOf} from '@/backend/ids';
import {groupId} from '@/backend/situations/groups';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/testing';
import {startContent} from '../actions/testing';
import {CorpusContainer} from './CorpusContainer';
import {CorpusFeedsContainer} from './CorpusFeedsContainer';
import {CorpusListContainer} from './CorpusListContainer';
import {CorpusUsersContainer} from './CorpusUsersContainer';
import {HomeworkSubmitContainer} from './HomeworkSubmitContainer';
import {WeeklyCorpusContainer} from './WeeklyCorpusContainer';

function mount(store: TestStore, Shown: ComponentType<any>, own: object) {
  const view = jest.fn((_given: any) => null);
  render(
    <Provider store={store as any}>
      <Shown component={view} {...own} />
    </Provider>,
  );
  const given = () => view.mock.lastCall![0];
  return {given, load: (params = {}, name = 'fetchDatas') => act(() => outcome(given()[name] as any, params))};
}

const CLASS = groupId('初中2班', '纸鹤中学');
const FILED = idOf('corpus:声音收集册');

const corpus = {corpusType: 'topic', corpusId: FILED, groupId: CLASS};

test.each<[string, ComponentType<any>, object, object, object]>([
  ['the sets of a class', CorpusListContainer, {parentId: CLASS, parentType: 'group'}, {length: 10}, {totalCnt: 12}],
  ['all homework of a class', CorpusFeedsContainer, {groupId: CLASS}, {totalCnt: 24}, {datas: {length: 10}}],
  ['the articles of a set', CorpusFeedsContainer, corpus, {totalCnt: 6}, {datas: {length: 6}}],
  ['the writers of a set', CorpusUsersContainer, corpus, {publishCount: 3}, {datas: []}],
  ['public texts', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'publicFeed'}, {}, {datas: {length: 2}}],
  ['private texts', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'privacyFeed'}, {}, {datas: {length: 1}}],
  ['handed in texts', HomeworkSubmitContainer, {groupId: CLASS, dataType: 'homeworkFeed'}, {}, {datas: {length: 8}}],
])('%s', async (_name, Shown, own, answer, expected) => {
  const {backend, store} = await startContent(Shown === HomeworkSubmitContainer ? '林小满' : '沈砚秋');
  const {given, load} = mount(store, Shown, own);
  const params = {page: 0, limit: 10};
  const line = jest.spyOn(backend, 'request').mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await load(params)).toMatchObject({ok: false});
  line.mockRestore();
  expect(await load(params)).toMatchObject({ok: true, value: answer});
  expect(given()).toMatchObject(expected);
});

test('a set, and what its teacher may do there', async () => {
  const {store} = await startContent('沈砚秋');
  const {given, load} = mount(store, CorpusContainer, {corpusId: FILED, groupId: CLASS, needGroupInfo: true});
  expect(await load({corpusId: 'gone'}, 'fetchCorpusInfo')).toMatchObject({ok: false});
  await load({corpusId: FILED}, 'fetchCorpusInfo');
  await load({groupId: CLASS}, 'fetchGroupDetail');
  expect(given()).toMatchObject({corpus: {name: '声音收集册'}, groupInfo: {name: '初中2班'}, isGroupAdmin: true});
});

test('a week of homework, with its articles and writers', async () => {
  const {store} = await startContent('沈砚秋');
  const now = new Date();
  const lastMonth = new Date(now.getFullYear(), now.getMonth() - 1, 1);
  const month = {groupId: CLASS, year: lastMonth.getFullYear(), month: lastMonth.getMonth() + 1};
  const weeks: any = await mount(store, WeeklyCorpusContainer, month).load();
  const [{week, articleCount, creatorCount}] = weeks.value;
  const place = {...month, corpusType: 'weekly', week};
  const feeds = mount(store, CorpusFeedsContainer, place);
  expect(await feeds.load()).toMatchObject({ok: true, value: {totalCnt: articleCount}});
  expect(feeds.given().datas).toHaveLength(articleCount);
  const writers = await mount(store, CorpusUsersContainer, place).load();
  expect(writers).toMatchObject({ok: true, value: {publishCount: creatorCount}});
});
