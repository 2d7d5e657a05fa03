import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {idOf} from '@/backend/ids';
import {groupId} from '@/backend/situations/groups';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/testing';
import {startContent} from '../actions/testing';
import {ActivityContainer} from './ActivityContainer';
import {ActivityFeedsContainer} from './ActivityFeedsContainer';
import {CampusContainer} from './CampusContainer';
import {GroupNoticeContainer} from './GroupNoticeContainer';
import {RecommendTeachersContainer} from './RecommendTeachersContainer';
import {SchoolSquareContainer} from './SchoolSquareContainer';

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

const school = groupId('纸鹤中学');
const classSite = groupId('初中2班', '纸鹤中学');
const activity = groupId('这一年我最喜欢的一篇');

test.each<[string, ComponentType<any>, object, object]>([
  ['star schools', SchoolSquareContainer, {}, {starSchoolList: {length: 20}, activeUserId: idOf('林小满')}],
  ['banners of the square', SchoolSquareContainer, {dataType: 'schoolSquare'}, {banners: {length: 1}}],
  [
    'banners of a school',
    SchoolSquareContainer,
    {dataType: 'schoolSubsite', groupId: school},
    {groupBanners: {length: 2}},
  ],
  ['teachers', RecommendTeachersContainer, {groupId: school}, {totalCnt: 2, datas: {length: 2}}],
  ['notices', GroupNoticeContainer, {groupId: classSite}, {notices: {length: 3}, isGroupOwner: false}],
  ['one’s own school', CampusContainer, {}, {noCampus: false, schoolInfo: {name: '纸鹤中学'}}],
  [
    'a school with its people',
    CampusContainer,
    {groupId: school, showFullInfo: true},
    {schoolInfo: {name: '纸鹤中学'}, site: {name: '纸鹤中学'}, creator: {nickname: '裴远山'}},
  ],
  ['articles of an activity', ActivityFeedsContainer, {groupId: activity}, {datas: {length: 20}, isSysAdmin: false}],
])('%s', async (_name, Shown, own, expected) => {
  const {backend, store} = await startContent('林小满');
  const {given, load} = mount(store, Shown, own);
  const params = {groupId: classSite, ...own, page: 0};
  const line = jest.spyOn(backend, 'request').mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await load(params)).toMatchObject({ok: false});
  line.mockRestore();
  expect(await load(params)).toMatchObject({ok: true});
  expect(given()).toMatchObject(expected);
});

test('the first page of an activity replaces the list, whatever the page asks for', async () => {
  const {store} = await startContent('林小满');
  const {given, load} = mount(store, ActivityFeedsContainer, {groupId: activity});
  const params = {pagingMode: 'pullLoad'};
  for (const page of [0, 1, 0]) await load({...params, page});
  expect(given().datas).toHaveLength(20);
});

test('the page of an activity knows what its editor may do', async () => {
  const {store} = await startContent('叶知微');
  const {given, load} = mount(store, ActivityContainer, {groupId: activity});
  await load({groupId: activity}, 'fetchActivityInfo');
  await load({groupId: activity}, 'fetchGroupDetail');
  expect(given()).toMatchObject({
    ...{isGroupOwner: true, isGroupAdmin: true, isGroupMember: true, isSysAdmin: false},
    activityInfo: {name: '征稿：这一年我最喜欢的一篇', status: 'expired'},
    site: {subType: 'activity'},
  });
});

test('without a school there is nothing to load', async () => {
  const {store} = await startContent('新来的同学');
  const {given, load} = mount(store, CampusContainer, {hostname: 'nowhere.test'});
  expect(given()).toMatchObject({noCampus: true});
  expect(await load()).toEqual({ok: true, value: undefined});
});
