import type {ComponentType} from 'react';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {ActivityContainer} from './ActivityContainer';
import {ActivityFeedsContainer} from './ActivityFeedsContainer';
import {CampusContainer} from './CampusContainer';
import {GroupNoticeContainer} from './GroupNoticeContainer';
import {mountAs} from './mounting.fixture';
import {RecommendTeachersContainer} from './RecommendTeachersContainer';
import {SchoolSquareContainer} from './SchoolSquareContainer';

const school = groupId('纸鹤中学');
const classSite = groupId('初中2班', '纸鹤中学');
const activity = groupId('这一年我最喜欢的一篇');

test.each<[string, ComponentType<any>, object, object]>([
  ['star schools', SchoolSquareContainer, {}, {starSchoolList: {length: 20}, activeUserId: idFromName('林小满')}],
  ['banners of the square', SchoolSquareContainer, {dataType: 'schoolSquare'}, {banners: {length: 1}}],
  [
    'banners of a school',
    SchoolSquareContainer,
    {dataType: 'schoolSubsite', groupId: school},
    {groupBanners: {length: 2}},
  ],
  ['teachers', RecommendTeachersContainer, {groupId: school}, {totalCnt: 2, datas: {length: 2}}],
  ['notices', GroupNoticeContainer, {groupId: classSite}, {notices: {length: 3}, isGroupOwner: false}],
  ['the user’s own school', CampusContainer, {}, {noCampus: false, schoolInfo: {name: '纸鹤中学'}}],
  [
    'a school with its members',
    CampusContainer,
    {groupId: school, showFullInfo: true},
    {schoolInfo: {name: '纸鹤中学'}, site: {name: '纸鹤中学'}, creator: {nickname: '裴远山'}},
  ],
  ['articles of an activity', ActivityFeedsContainer, {groupId: activity}, {datas: {length: 20}, isSysAdmin: false}],
])('%s can be loaded after a failed request', async (_name, Shown, own, expected) => {
  const {backend, viewProps, load} = await mountAs('林小满', Shown, own);
  const params = {groupId: classSite, ...own, page: 0};
  const request = jest.spyOn(backend, 'request').mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await load(params)).toMatchObject({ok: false});
  request.mockRestore();
  expect(await load(params)).toMatchObject({ok: true});
  expect(viewProps()).toMatchObject(expected);
});

test('the first page of an activity’s articles replaces the list, whatever `pagingMode` says', async () => {
  const {viewProps, load} = await mountAs('林小满', ActivityFeedsContainer, {groupId: activity});
  const params = {pagingMode: 'pullLoad'};
  for (const page of [0, 1, 0]) await load({...params, page});
  expect(viewProps().datas).toHaveLength(20);
});

test('ActivityContainer provides an activity and its owner’s roles', async () => {
  const {viewProps, run} = await mountAs('叶知微', ActivityContainer, {groupId: activity});
  await run('fetchActivityInfo', {groupId: activity});
  await run('fetchGroupDetail', {groupId: activity});
  expect(viewProps()).toMatchObject({
    isGroupOwner: true,
    isGroupAdmin: true,
    isGroupMember: true,
    isSysAdmin: false,
    activityInfo: {name: '征稿：这一年我最喜欢的一篇', status: 'expired'},
    site: {subType: 'activity'},
  });
});

test('nothing is loaded for a user without a school', async () => {
  const {viewProps, load} = await mountAs('新来的同学', CampusContainer, {hostname: 'nowhere.test'});
  expect(viewProps()).toMatchObject({noCampus: true});
  expect(await load()).toEqual({ok: true, value: undefined});
});
