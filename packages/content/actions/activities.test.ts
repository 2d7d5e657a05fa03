/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {runCloudFunc, setClientInfo} from '@/packages/common/cloud/run';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {feedById} from '../model/feed/lookups';
import * as groups from '../model/group/selectors';
import * as actions from '.';
import {expectChange} from './changing.fixture';
import {startContent} from './startContent.fixture';

let backend: Backend;
let store: TestStore;
const state = () => store.getState();

const start = async (nickname: string) => {
  ({backend, store} = await startContent(nickname));
};
/** The activity that ended last, with contributions of many users. */
const BEST = {groupId: groupOf('这一年我最喜欢的一篇')};
const KITCHEN = {groupId: groupOf('厨房里的秘密')};
const STUDENT = {userId: idFromName('林小满')};

test('an activity can be edited, keeps its title when its text is deleted, and can be deleted', async () => {
  await start('叶知微');
  const {groupId} = KITCHEN;
  const read = () => outcome(bindActionCreator(actions.fetchActivityInfo, store.dispatch), {groupId, noCache: true});
  const info = () => groups.activityInfoById(state(), groupId);
  const feedId = feedOf('征稿：厨房里的秘密');
  expect(await read()).toEqual({ok: true, value: {feedId, status: 'activated', articleCount: 3, commentCount: 0}});
  expect(info()).toMatchObject({name: '征稿：厨房里的秘密', creator: {nickname: '叶知微'}, status: 'activated'});

  const text = {
    title: '征稿：厨房',
    abstract: '写一道菜',
    content: '<p>写一道菜</p>',
    wordCount: 4,
    cover: '',
    tags: [],
  };
  await runCloudFunc('wexaPostFeed', {
    ...text,
    feedId,
    ctrbTags: [],
    feedType: 'article',
    category: 'activityFeed',
    isGlobal: true,
    operType: 'update',
    postType: 'direct',
    isDraft: false,
  });
  await read();
  expect(info()).toMatchObject({name: '征稿：厨房', introHtml: '<p>写一道菜</p>', isGlobal: true});

  await expectChange({backend, store}, 'wexaDeleteFeed', actions.deleteActivityRelatedFeed, {feedId, groupId});
  expect(info()).toMatchObject({name: '征稿：厨房', relatedFeed: {active: 2}});
  await read();
  expect(info()).toMatchObject({name: '征稿：厨房', relatedFeed: {active: 2}, introHtml: ''});

  await expectChange({backend, store}, 'wexaDeleteActivity', actions.deleteActivity, {feedId, groupId});
  expect([groups.getGroupById(state(), groupId).id, feedById(state(), feedId).id]).toEqual([undefined, undefined]);
  expect(await read()).toMatchObject({ok: false, error: {code: 2}});
  const again = outcome(bindActionCreator(actions.deleteActivity, store.dispatch), {feedId, groupId});
  expect(await again).toMatchObject({ok: true});
  expect(backend.db.getOrThrow('Feed', feedOf('外婆的秤')).ctrbTags.filter(tag => tag.includes(groupId))).toEqual([]);
});

test('only its owner or a SuperAdmin can delete an activity, and a wrong `feedId` deletes no other article', async () => {
  await start('林小满');
  const feedId = feedOf('征稿：厨房里的秘密');
  const run = bindActionCreator(actions.deleteActivity, store.dispatch);
  expect(await outcome(run, {...KITCHEN, feedId})).toMatchObject({ok: false, error: {code: 403}});
  backend.db.update('_User', STUDENT.userId, {editorRole: 'SuperAdmin'});
  expect(await outcome(run, {...KITCHEN, feedId: feedOf('第十七路公交车')})).toMatchObject({ok: true});
  expect(backend.db.getOrThrow('Feed', feedOf('第十七路公交车')).active).toBe(1);
  expect(backend.db.getOrThrow('Feed', feedId).active).toBe(0);
});

test('phones append each page of activities; ended activities have their own list', async () => {
  await start('林小满');
  setClientInfo({platform: 'android'});
  const onSuccess = jest.fn();
  const load = (params = {}) => store.dispatch(actions.fetchActivityList({onSuccess, ...params}));
  const listed = (expiredFlag: boolean) => groups.getActivityList(state(), expiredFlag).length;
  const first = await load();
  expect([first, onSuccess.mock.lastCall]).toMatchObject([{length: 20, totalCnt: 24}, [{}]]);
  await load({page: 1});
  expect(listed(false)).toBe(24);
  await load({expiredFlag: true});
  expect([listed(true), listed(false)]).toEqual([20, 24]);
  backend.control.answer({func: 'wexaFetchActivityList_v3_3', error: {code: 1, message: '忙'}});
  expect(await load({noCache: true})).toBeUndefined();
  expect(listed(false)).toBe(24);
  await load({page: 0, noCache: true});
  expect(callsOf(backend, 'wexaFetchActivityList')).toEqual([]);

  await store.dispatch(actions.fetchPlateList());
  expect(groups.getPlateList(state(), 'plate', false).map(({datas}) => datas.length)).toEqual([6, 1]);
  await store.dispatch(actions.fetchRecommendPlates());
  expect(groups.getRecommendPlates(state(), 'plate')).toHaveLength(7);
});

test('an activity’s articles are fetched in pages, sorted, and filtered by whether they have reviews', async () => {
  await start('林小满');
  const load = (params = {}) => store.dispatch(actions.fetchActivityFeeds({...BEST, ...params}));
  const rows = (sortBy?: string, order?: string) =>
    groups.getActivityFeedListById(state(), BEST.groupId, sortBy, order).datas;
  const sorted = {sortBy: 'comprehensiveScore', sortOrder: 'desc'} as const;
  const first = await load({...sorted, pagingMode: 'pageLoad'});
  expect(first!.totalCnt).toBeGreaterThan(first!.length);
  await load({...sorted, page: 1});
  expect(rows().length).toBeGreaterThan(20);
  const scores = rows('comprehensiveScore', 'desc').map(({comprehensiveScore = 0}) => comprehensiveScore);
  expect(scores).toEqual([...scores].sort((one, other) => other - one));
  expect(scores[0]).toBeGreaterThan(scores.at(-1)!);

  const counts = await Promise.all(['done', 'none'].map(async reviewStatus => (await load({reviewStatus}))!.totalCnt));
  expect(counts[0] + counts[1]).toBe(first!.totalCnt);
  expect(counts).not.toContain(0);
});

test('a student’s contributions to an activity and her activities can be fetched', async () => {
  await start('林小满');
  const own = () => groups.myContributeList(state(), BEST.groupId);
  const load = (params = {}) => store.dispatch(actions.fetchMyContribute({...BEST, ...STUDENT, page: 0, ...params}));
  await store.dispatch(actions.fetchActivityInfo(BEST));
  const {totalCnt}: any = await load();
  expect(own().map(({title}) => title)).toEqual(expect.arrayContaining(['外婆的秤', '给妹妹的说明书']));
  expect(own()).toHaveLength(totalCnt);
  expect(await load({count: totalCnt})).toMatchObject({hasMore: true});
  expect(await load({queryType: 'count'})).toBeUndefined();
  expect(groups.activityInfoById(state(), BEST.groupId)).toMatchObject({
    myContributeCnt: totalCnt,
    judges: [{judgeUser: {nickname: '沈砚秋'}}, {judgeUser: {nickname: '温故'}}],
    publicFeed: {title: '评选结果：这一年我最喜欢的一篇'},
  });

  await store.dispatch(actions.fetchUserActivities({...STUDENT, page: 0, pagingMode: 'pageLoad'}));
  const {groups: taken, totalCnt: all} = groups.fetchUserActivityGroups(state(), STUDENT.userId);
  expect(taken.map(({name}) => name)).toContain('会说话的旧东西');
  expect(taken).toHaveLength(all);
});

test('an activity’s owner can remove an article, which stays listed if the backend refuses', async () => {
  await start('叶知微');
  const feedId = feedOf('外婆的秤');
  await store.dispatch(actions.fetchActivityFeeds(KITCHEN));
  const listed = () => groups.getActivityFeedListById(state(), KITCHEN.groupId).datas.map(({id}) => id);
  const groupInfo = {...KITCHEN, userId: STUDENT.userId};
  const remove = () => outcome(bindActionCreator(actions.deleteActivityFeed, store.dispatch), {feedId, groupInfo});
  backend.control.answer({func: 'wexaDeleteContributionByFeedId', error: {code: 403, message: '不行'}, times: 1});
  expect(await remove()).toMatchObject({ok: false});
  await settle();
  expect(listed()).toContain(feedId);
  expect(await remove()).toMatchObject({ok: true});
  await settle();
  expect(listed()).not.toContain(feedId);
  expect(await store.dispatch(actions.fetchActivityFeeds(KITCHEN))).toMatchObject({totalCnt: 2});
});
