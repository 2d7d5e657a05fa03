/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {userDetailById, userInfoById} from '@/packages/user/selectors/session';
import * as lists from '../model/lists/contentList/selectors';
import {getRankIndex, getRankParams} from '../model/lists/keys/rankKeys';
import * as actions from './contentLists';
import {startContent} from './startContent.fixture';

const groupId = groupOf('成长习作');

let backend: Backend;
let store: TestStore;

const start = async (nickname: string) => {
  ({backend, store} = await startContent(nickname));
};
beforeEach(() => start('沈砚秋'));

const state = () => store.getState();
const run = (creator: (params: any) => any, params: object): Promise<any> =>
  outcome(bindActionCreator(creator, store.dispatch), params as any);

const flow = {type: 'GROUP_LAST_UPDATED_FEED', groupId} as const;
const stuck = () => [...lists.getStickDatas(state(), flow)];
const titles = (rows: Iterable<any>) => [...rows].map(({feed}) => feed.title);

test('each row brings its article, its author and its metadata in the group', async () => {
  const {value} = await run(actions.fetchContentFlowDatas, {...flow, dataKey: `${flow.type}_${groupId}`});
  const rows = [...lists.getContentFlowDatas(state(), flow)] as any[];
  expect(rows).toHaveLength(value.length);
  for (const {feed, creator, metadata, metadataId} of rows) {
    expect(feed).toMatchObject({title: expect.any(String), creatorId: creator.id});
    expect(metadata).toMatchObject({id: metadataId, groupId});
    expect(userInfoById(state(), creator.id)).toMatchObject({nickname: creator.nickname, detailId: creator.detailId});
  }
  const student = idFromName('林小满');
  expect(userDetailById(state(), student)).toMatchObject({userId: student, school: '纸鹤中学', grade: '初中'});
});

test('groups are ranked by the number of their articles', async () => {
  const ranking = getRankParams({type: 'RANK_GROUP', rule: 'articleCnt'});
  await run(actions.fetchRankDatas, ranking);
  const ranks = [...lists.getRankDatas(state(), ranking)].map(row => getRankIndex(row, 'RANK_GROUP'));
  expect(ranks[0]).toBeGreaterThan(0);
  expect(ranks).toEqual([...ranks].sort((one, other) => other - one));
});

test('pinning and unpinning an article changes the stored list and the next fetched one', async () => {
  const load = () => run(actions.fetchGroupStickFeeds, {groupId});
  await run(actions.fetchContentFlowDatas, {...flow, dataKey: `${flow.type}_${groupId}`});
  await load();
  const before = titles(stuck());
  expect(before).toEqual(['外婆的秤', '第十七路公交车']);
  const title = titles(lists.getContentFlowDatas(state(), flow)).find(one => !before.includes(one));
  const feedId = feedOf(title!);

  backend.control.answer({func: 'wexaStickFeed', error: {code: 403, message: '不行'}, times: 1});
  expect((await run(actions.stickFeed, {feedId, ...flow})).ok).toBe(false);
  jest.spyOn(backend, 'request').mockRejectedValueOnce(new Error('line cut'));
  expect((await run(actions.stickFeed, {feedId, ...flow})).ok).toBe(false);
  await load();
  expect(titles(stuck())).toEqual(before);

  expect((await run(actions.stickFeed, {feedId, ...flow})).ok).toBe(true);
  expect(stuck()[0]).toMatchObject({feedId, stickUserId: idFromName('沈砚秋'), stickTime: expect.any(String)});
  await load();
  expect(titles(stuck())).toEqual([title, ...before]);

  jest.spyOn(backend, 'request').mockRejectedValueOnce(new Error('line cut'));
  expect((await run(actions.unStickFeed, {feedId, groupId})).ok).toBe(false);
  expect(titles(stuck())).toEqual([title, ...before]);
  expect((await run(actions.unStickFeed, {feedId, groupId})).ok).toBe(true);
  await load();
  expect(titles(stuck())).toEqual(before);
});

test('only a group’s managers can pin articles; an article that isn’t in the store is listed after the next fetch', async () => {
  const feedId = feedOf('外婆的秤');
  await run(actions.unStickFeed, {feedId, groupId});
  await run(actions.fetchGroupStickFeeds, {groupId});
  expect(await run(actions.stickFeed, {feedId, ...flow})).toMatchObject({ok: true});
  expect(titles(stuck())).toEqual(['第十七路公交车']);
  await run(actions.fetchGroupStickFeeds, {groupId});
  expect(titles(stuck())).toEqual(['外婆的秤', '第十七路公交车']);

  expect(await run(actions.stickFeed, {feedId, groupId})).toMatchObject({ok: true});
  expect(callsOf(backend, 'wexaStickFeed')).toHaveLength(1);
  await start('林小满');
  expect(await run(actions.stickFeed, {feedId, ...flow})).toMatchObject({ok: false, error: {code: 403}});
});

test.each([
  [actions.fetchFolloweeStatus, 'wexaFetchUserTimelineWithGroup'],
  [actions.fetchUserTimeLineStatus, 'wexaFetchUserTimeLineStatus'],
] as const)('each page of the older follow list begins where the last one ended', async (fetch, func) => {
  await start('林小满');
  const userId = idFromName('林小满');
  const rows = () => lists.getFolloweeDatas(state(), userId, undefined, true);
  let {value} = await run(fetch, {count: 4});
  for (let page = 1; value.length; page += 1) ({value} = await run(fetch, {page, count: 4}));
  const ids = rows().map(({feedId, groupId: column}) => feedId ?? column);
  expect([new Set(ids).size, ids.length > 8]).toEqual([ids.length, true]);
  expect(rows().map(({sortTime}) => sortTime)).toEqual(
    rows()
      .map(({sortTime}) => sortTime)
      .sort()
      .reverse(),
  );
  expect(rows().some(({group}) => group?.name === '海边来信')).toBe(fetch === actions.fetchFolloweeStatus);
  const [first, second] = callsOf(backend, func).map(({params}) => params as any);
  expect([first.maxId, first.minTime]).toEqual([undefined, undefined]);
  expect([second.maxId, second.minTime]).toEqual([expect.any(Number), expect.any(String)]);

  const before = rows();
  backend.control.answer({func, error: {code: 1, message: '忙'}, times: 1});
  expect((await run(fetch, {})).ok).toBe(false);
  expect(rows()).toEqual(before);
});
