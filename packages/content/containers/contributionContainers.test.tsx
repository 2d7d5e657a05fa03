import {act} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import type {Database} from '@/backend/database';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {fetchGroupsByIdList} from '../actions/groupLists';
import {startContent} from '../actions/startContent.fixture';
import {ContributeAppliesContainer} from './ContributeAppliesContainer';
import {ContributeArticleContainer} from './ContributeArticleContainer';
import {ContributeSearchContainer} from './ContributeSearchContainer';
import {FilterGroupFeedContainer} from './FilterGroupFeedContainer';
import {mount} from './mounting.fixture';
import {ProcessListContainer} from './ProcessListContainer';

async function show(Shown: ComponentType<any>, nickname: string, groupId: string, own: (db: Database) => object) {
  const {backend, store} = await startContent(nickname);
  const userId = idFromName(nickname);
  await store.dispatch(fetchGroupsByIdList({groupIds: [groupId]}));
  await store.dispatch(fetchUserPermissions({userId}));
  // the page of the group has loaded its members before these containers are mounted
  const members = backend.db
    .find('GroupMember', {group: groupId})
    .map(({user, ...member}) => ({...member, userId: user}));
  const isGroupAdmin = members.some(member => member.userId === userId && member.isAdmin);
  store.dispatch(action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId, members}]}));
  store.dispatch(action('ADD_USER_PERM_OF_GROUP', {groupId, userId, userPerm: {isGroupAdmin}}));
  const sent = (func: string) => callsOf(backend, func).map(({params}) => params as any);
  return {backend, sent, ...mount(store, Shown, own(backend.db))};
}

const ownClass = groupOf('初中2班', '纸鹤中学');
const feedId = feedOf('论一支快没水的笔');
const corner = groupOf('批改本的边角');

test.each([
  ['林小满', groupOf('抽屉里的小诗'), 'wexaWrapContributeIntoGroups', {}],
  ['林小满', ownClass, 'wexaWrapContributeIntoGroups', {}],
  ['林小满', groupOf('寄给春天的一封信'), 'wexaWrapContributeIntoGroups', {}],
  ['林小满', groupOf('成长习作'), 'wexaWrapContributeIntoGroups', {isAutoContribute: true}],
  ['林小满', groupOf('海边来信'), 'wexaSubmitApply', {}],
  ['站长老周', groupOf('海边来信'), 'wexaWrapContributeIntoGroups', {}],
])('%s contributes an article to group %s with %s', async (who, groupId, func, params) => {
  const {viewProps, run, sent} = await show(ContributeSearchContainer, who, groupId, () => ({
    destination: {groupId},
    feedOwner: {userId: idFromName(who)},
    getSearchFeeds: true,
  }));
  const found = await run('searchFeeds', {groupId, searchKey: '', feedType: 'article', pagingMode: 'pageLoad'});
  expect(found).toMatchObject({ok: true, value: {length: viewProps().datas.length}});
  const feed = who === '林小满' ? feedOf('外婆的秤') : feedId;
  expect(await run('contributeFeed', {feedId: feed, currentUserId: idFromName(who), ...params})).toMatchObject({
    ok: true,
  });
  expect(sent(func)).toHaveLength(1);
});

test('requests to join a class load page by page', async () => {
  const {viewProps, run, sent} = await show(ProcessListContainer, '沈砚秋', ownClass, () => ({
    groupId: ownClass,
    processType: 'applyJoinGroup',
    category: 'all',
  }));
  expect(viewProps()).toMatchObject({joinGroupAPCount: -1, isGroupOwner: true, groupInfo: {name: '初中2班'}});
  const first = await run('fetchDatas', {page: 0, pagingMode: 'pageLoad', limit: 10});
  act(() => viewProps().onFetchDataDone(first.value));
  await settle();
  expect(viewProps().datas).toHaveLength(10);
  expect(viewProps().joinGroupAPCount).toBeGreaterThan(10);
  while ((await run('loadMoreDatas')).value.moreDatas);
  expect(viewProps().datas).toHaveLength(first.value.totalCnt);
  const [{applyStatus, category}] = sent('wexaFetchUserProcessList');
  expect([applyStatus, category]).toEqual([undefined, undefined]);
});

test('a page that fails to load isn’t counted', async () => {
  const {backend, viewProps, run} = await show(ProcessListContainer, '沈砚秋', ownClass, () => ({
    groupId: ownClass,
    processType: 'applyJoinGroup',
    category: 'approving',
  }));
  backend.control.answer({func: 'wexaFetchUserProcessList', error: {code: 403, message: '不行'}});
  expect(await run('loadMoreDatas')).toMatchObject({ok: false, error: {code: 403}});
  expect(viewProps().loadedCount).toBe(0);
});

test('requests to contribute to a column load page by page and can be filtered by stars', async () => {
  const queue = {groupId: corner, applyStatus: 'approving'};
  const {viewProps, run} = await show(ContributeAppliesContainer, '沈砚秋', corner, () => queue);
  const {value} = await run('fetchDatas', {page: 0, pagingMode: 'pageLoad'});
  expect(viewProps().datas).toHaveLength(value.length);
  expect(value.totalCnt).toBeGreaterThan(value.length);
  await run('fetchDatas', {page: 1, pagingMode: 'pullLoad'});
  expect(viewProps().datas).toHaveLength(value.totalCnt);
  const reviewed = await show(ContributeAppliesContainer, '沈砚秋', corner, () => ({...queue, filterBy: 'score5'}));
  await reviewed.run('fetchDatas');
  expect(reviewed.viewProps().datas.every(({feed}: any) => feed.score > 4)).toBe(true);
});

test('the articles of a group can be searched, and load page by page', async () => {
  const {viewProps, run} = await show(FilterGroupFeedContainer, '沈砚秋', corner, db => ({
    userId: db.getOrThrow('Group', corner).abstUser,
    groupId: corner,
    isReceiver: true,
    searchPayload: {label: [], markup: 0},
    searchKey: '的',
  }));
  const {userId} = viewProps();
  expect(await run('loadMoreDatas', {count: 3})).toMatchObject({ok: true, value: {length: 3, moreDatas: false}});
  expect(viewProps().loadedCount).toBe(3);
  const asked = {userId, groupId: corner, searchKey: '的', searchCondition: true, pagingMode: 'pageLoad'};
  await run('searchFeedFilterGroup', asked);
  expect(viewProps().datas.length).toBeGreaterThan(0);
  expect(viewProps().datas.every(({feed}: any) => feed.title.includes('的'))).toBe(true);
});

test('a user can contribute an article to his own groups', async () => {
  const {viewProps, run} = await show(ContributeArticleContainer, '林小满', corner, () => ({feedId}));
  await run('fetchUserGroupsByType', {groupType: 'interest', page: 0});
  expect(viewProps()).toMatchObject({isCurrentUser: true, userGroups: [{name: '抽屉里的小诗'}], userPlateGroups: []});
});
