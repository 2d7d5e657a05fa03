import {Feed} from '../../records/feed/Feed';
import {getContentFlowIndex, getContentFlowParams} from '../keys/contentFlowKeys';
import {getGroupRankKeys, getRankIndex, getRankParams} from '../keys/rankKeys';
import {getRecParams} from '../keys/recommendationKeys';
import {testState} from '../testState';
import {
  getContentFlowDatas,
  getContentFollowFeedData,
  getFollowDataMinTime,
  getFolloweeDatas,
  getFolloweeStatusNextMaxId,
  getRankDatas,
  getRecommendDatas,
  getStickDatas,
} from './selectors';

const ids = (rows: Iterable<any>, field = 'feedId') => Array.from(rows, row => row[field]);

test.each([
  [getRankParams({type: 'RANK_ARTICLE', rule: 'rankByReadCount'}), 'RANK_ARTICLE_rankByReadCount_daily_All'],
  [getRankParams({type: 'RANK_USER', rule: 'r'}, {period: 'monthly'}), 'RANK_USER_r_monthly'],
  [getRankParams({type: 'ORIGINAL', rankIndex: 'score'}, {period: 'monthly'}), undefined],
  [getRecParams({type: 'GROUP_RECOMMENDATION', groupId: 'g'}), 'GROUP_RECOMMENDATION_g'],
  [getContentFlowParams({type: 'ORIGINAL'}), 'ORIGINAL_All'],
  [getContentFlowParams({type: 'TAG_FEED'}), 'TAG_FEED_'],
  [getContentFlowParams({type: 'COLUMN_FEED', abstUser: 'a1'}), 'COLUMN_FEED_a1'],
])('the list %j has the key %s', (params, key) => {
  expect(params.dataKey).toBe(key);
  if (!key) expect(params).toEqual({rankIndex: 'score', dataKey: undefined});
});

test('the number by which a row is sorted depends on the type of the list', () => {
  const [ten, eleven] = ['2024-05-01T10:00:00.000Z', '2024-05-01T11:00:00.000Z'];
  const flow = (feed: object) => getContentFlowIndex({contributeTime: ten, feed}, 'GROUP_LAST_UPDATED_FEED');
  expect(flow({replyTime: eleven})).toBe(Date.parse(eleven));
  expect(flow({})).toBe(Date.parse(ten));
  const feed = {totalCommentCount: 3, reviewCount: 2, score: 4};
  expect(getRankIndex({feed}, 'RANK_ARTICLE', 'rankByCommentCount')).toBe(5);
  expect(getRankIndex({rankCount: 0, feed}, 'RANK_ARTICLE', 'rankByCommentCount')).toBe(0);
  expect(getRankIndex({rankCount: 0, feed}, 'RANK_ARTICLE', 'rankByCommentCount', 'score')).toBe(4);
});

test('a ranking grows page by page, and a row that is loaded again moves to the end', () => {
  const {dispatch, state} = testState();
  const params = getRankParams({type: 'RANK_USER', rule: 'rankByLikeCount'});
  const add = (users: string[], pagingMode?: 'pageLoad') =>
    dispatch('ADD_RANK_DATAS', {
      ...params,
      dataKey: params.dataKey!,
      datas: users.map(userId => ({userId})),
      pagingMode,
    });
  add(['a', 'c']);
  add(['a', 'b']);
  expect(ids(getRankDatas(state(), params) as any, 'userId')).toEqual(['c', 'a', 'b']);
  const before = getRankDatas(state(), params);
  add(['c', 'a', 'b'], 'pageLoad');
  expect(getRankDatas(state(), params)).toBe(before);
  add([], 'pageLoad');
  expect(ids(getRankDatas(state(), params) as any)).toEqual([]);
});

test('an article can be recommended and pinned in a group, and disappears from the group’s lists when it is withdrawn', () => {
  const {dispatch, state} = testState();
  const group = {groupId: 'g1'};
  const flow = getContentFlowParams({type: 'GROUP_ORIGINAL', ...group});
  const recommended = getRecParams({type: 'GROUP_RECOMMENDATION', ...group});
  const row = (feedId: string) => ({feedId, metadataId: `m${feedId}`, feed: {id: feedId}});
  dispatch('ADD_STATUSLIST_DATAS', {
    datas: [
      {feed: new Feed({id: 'f1', title: '一'}), statusMetadata: {id: 'mf1', score: 5}},
      {feed: new Feed({id: 'f2', title: '二'})},
      {feed: new Feed({id: 'f3', active: 0})},
    ],
  });
  dispatch('ADD_CONTENT_FLOW_DATAS', {
    ...flow,
    dataKey: flow.dataKey!,
    datas: [row('f1'), row('f2'), row('f3'), row('f4')],
  });
  const rows = getContentFlowDatas(state(), flow) as any[];
  expect(rows).toHaveLength(2);
  expect(rows[0]).toMatchObject({feedId: 'f1', feed: {title: '一'}, metadata: {score: 5}});

  const add = (feedId: string) =>
    dispatch('ADD_RECOMMEND_DATAS', {
      ...recommended,
      dataKey: recommended.dataKey!,
      datas: [row(feedId)],
      isLocalAdd: true,
    });
  ['f1', 'f2', 'f1'].forEach(add);
  expect(ids(getRecommendDatas(state(), recommended))).toEqual(['f1', 'f2']);

  const data = getContentFollowFeedData(state(), 'f1', flow.dataKey!)!;
  dispatch('STICK_FEED', {...group, feedId: 'f1', data, activeUserId: 'u1'});
  const stuck = dispatch('STICK_FEED', {...group, feedId: 'f1', data, activeUserId: 'u2'});
  expect(getStickDatas(stuck, group)).toMatchObject([{feedId: 'f1', stickUserId: 'u1', feed: {id: 'f1'}}]);
  dispatch('UN_STICK_FEED', {...group, feedId: 'f1'});
  expect(getStickDatas(state(), group)).toEqual([]);

  dispatch('DELETE_GROUP_CONTRIBUTIONS', {...group, feedIds: ['f1'], inboxType: 'groupRecommendation'});
  expect(ids(getRecommendDatas(state(), recommended))).toEqual(['f2']);
  expect(getContentFlowDatas(state(), flow)).toBe(rows);
  dispatch('ADD_RANK_DATAS', {
    dataKey: getGroupRankKeys('g1')[3],
    type: 'RANK_GROUP_ARTICLE',
    datas: [row('f1'), row('f2')],
  });
  dispatch('DELETE_GROUP_CONTRIBUTIONS', {...group, feedIds: ['f1']});
  expect(ids(getContentFlowDatas(state(), flow))).toEqual(['f2']);
  expect(ids(state().contentList.rankDatas.get('RANK_GROUP_ARTICLE_rankByCommentCount_All_g1')!)).toEqual(['f2']);
});

test('the first page of followed users’ articles replaces the list, and later pages are appended', () => {
  const {dispatch, state} = testState();
  const entry = (feedId: string, hour: number) => ({
    type: 'USER_ARTICLE',
    feedId,
    sortTime: new Date(hour * 3600e3).toISOString(),
  });
  const column = {type: 'SPECIAL_COLUMN_ARTICLE', groupId: 'g1', sortTime: new Date(0).toISOString()};
  dispatch('ADD_FOLLOWEE_DATAS', {userId: 'u1', page: 0, result: {datas: [entry('old', 9)], nextMaxId: 7}});
  dispatch('ADD_FOLLOWEE_DATAS', {userId: 'u1', page: 0, result: {datas: [entry('a', 1), column, entry('b', 3)]}});
  dispatch('ADD_FOLLOWEE_TIMELINE_DATAS', {userId: 'u1', page: 1, result: {feeds: [entry('c', 2)]}});
  expect(ids(getFolloweeDatas(state(), 'u1', 'onlyUser'))).toEqual(['b', 'c', 'a']);
  expect(ids(getFolloweeDatas(state(), 'u1', undefined, true))).toEqual(['a', undefined, 'b', 'c']);
  const shown = () => ['mixed', 'onlyUser'].map(filter => getFolloweeDatas(state(), 'u1', filter));
  const [mixed, onlyUser] = shown();
  expect(shown()[0]).toBe(mixed);
  expect(shown()[1]).toBe(onlyUser);
  expect(getFolloweeStatusNextMaxId(state(), 'u1')).toBe(0);
  expect(getFollowDataMinTime(state(), 'u1')).toBe(entry('a', 1).sortTime);
  expect(getFollowDataMinTime(state(), 'u2')).toBeUndefined();
});
