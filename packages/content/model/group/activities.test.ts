import {ActivityInfo} from '../records/group/ActivityInfo';
import {
  activityInfoById,
  fetchUserActivityGroups,
  getActivityFeedListById,
  getActivityList,
  getPlateList,
  myContributeList,
} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const contest = stateAfter([
  [
    'ADD_GROUP_INFOS',
    {groupInfos: [{id: 'a1', creatorId: 'u1', articleCnt: 4, status: 'activated', coverImage: 'a.png'}]},
  ],
  [
    'ADD_FEEDLIST_DATAS',
    {
      feeds: [
        {id: 'f0', title: '春日征文', cover: 'c.png'},
        {id: 'f1', comprehensiveScore: 2},
        {id: 'f2', comprehensiveScore: 9},
        {id: 'f3', active: 0},
      ],
    },
  ],
  [
    'ADD_ACTIVITY_INFO',
    {
      groupId: 'a1',
      activityInfo: ActivityInfo.parseAsPureObject({
        groupId: 'a1',
        relatedFeed: {objectId: 'f0', ctrbTags: ['classSite_c1_1_初二_3班']},
      }),
    },
  ],
]);

const contribute = (feedId: string) =>
  [
    ['ADD_ACTIVITY_FEED', {groupId: 'a1', feedId}],
    ['UPDATE_ACTIVITY_INFO', {groupId: 'a1', isUpdateCnt: true}],
    ['ADD_MY_CONTRIBUTE_LIST', {groupId: 'a1', feedList: [{id: feedId}]}],
  ] as Parameters<typeof stateAfter>[0];

test('an activity has fields of its announcement and of its group', () => {
  expect(activityInfoById(contest, 'a1')).toMatchObject({
    name: '春日征文',
    coverImage: 'c.png',
    articCnt: 4,
    status: 'activated',
    publishGroups: [{subType: 'classSite', groupId: 'c1', name: '初二_3班'}],
  });
  expect(activityInfoById(contest, 'a2').groupId).toBeUndefined();
});

test('each contribution is counted, but its author only once', () => {
  const state = stateAfter([...contribute('f1'), ...contribute('f2')], contest);
  expect(activityInfoById(state, 'a1')).toMatchObject({myContributeCnt: 2, joinCnt: 1});
  expect(getActivityFeedListById(state, 'a1', 'comprehensiveScore', 'desc')).toMatchObject({
    datas: [{id: 'f2'}, {id: 'f1'}],
    totalCnt: 2,
  });
  const less = stateAfter([['DELETE_ACTIVITY_FEED', {groupId: 'a1', feedId: 'f1'}]], state);
  expect(getActivityFeedListById(less, 'a1').datas.map(({id}) => id)).toEqual(['f2']);
  expect(myContributeList(less, 'a1')).toEqual([{id: 'f2'}]);
});

test('the contributions of a user who signs out are removed', () => {
  const state = stateAfter([...contribute('f1'), ['UPDATE_ACTIVITY_INFO', {clearMyContributeList: true}]], contest);
  expect(myContributeList(state, 'a1')).toEqual([]);
  expect(activityInfoById(state, 'a1').myContributeCnt).toBeUndefined();
});

test('pages of an activity’s articles are joined without duplicates and deleted articles', () => {
  const page = (pagingMode: 'pageLoad' | 'pullLoad', ...feedIds: string[]) =>
    [
      'SET_ACTIVITY_FEEDS',
      {groupId: 'a1', feedInfos: feedIds.map(feedId => ({feedId})), totalCnt: 3, pagingMode},
    ] as const;
  const state = stateAfter([[...page('pullLoad', 'f1')], [...page('pullLoad', 'f1', 'f2', 'f3')]], contest);
  expect(getActivityFeedListById(state, 'a1')).toMatchObject({datas: [{id: 'f1'}, {id: 'f2'}], totalCnt: 3});
  const fresh = stateAfter([[...page('pageLoad', 'f2')]], state);
  expect(getActivityFeedListById(fresh, 'a1').datas.map(({id}) => id)).toEqual(['f2']);
});

test('each `reviewStatus` has its own list, and a deleted article disappears from all of them', () => {
  const answer = (reviewStatus: string, ...feedIds: string[]) => {
    const feedInfos = feedIds.map(feedId => ({feedId}));
    const choice = {groupId: 'a1', reviewStatus, sortBy: 'contributedAt', pagingMode: 'pageLoad'} as const;
    return ['SET_ACTIVITY_FEEDS', {...choice, feedInfos, totalCnt: feedIds.length}] as const;
  };
  const listed = (state: typeof contest, reviewStatus: string) => {
    const {datas, totalCnt} = getActivityFeedListById(state, 'a1', 'contributedAt', 'desc', reviewStatus);
    return [totalCnt, ...datas.map(({id}) => id)];
  };
  const state = stateAfter([[...answer('done', 'f1')], [...answer('all', 'f1', 'f2')]], contest);
  expect(['done', 'all', 'none'].map(choice => listed(state, choice))).toEqual([[1, 'f1'], [2, 'f1', 'f2'], [0]]);
  const less = stateAfter([['DELETE_ACTIVITY_FEED', {groupId: 'a1', feedId: 'f2'}]], state);
  expect(['done', 'all'].map(choice => listed(less, choice))).toEqual([
    [1, 'f1'],
    [1, 'f1'],
  ]);
});

test('only the last activity is stored', () => {
  const state = stateAfter([['ADD_ACTIVITY_INFO', {groupId: 'a2', activityInfo: {groupId: 'a2'}}]], contest);
  expect(state.group.activityInfoById.keySeq().toArray()).toEqual(['a2']);
});

test('the target groups and `isGlobal` of an activity can be changed later', () => {
  const change = {groupId: 'a1', isGlobal: true, isUpdatePublishGroups: true, ctrbTags: ['interest_g2_1_诗_歌']};
  const state = stateAfter([['UPDATE_ACTIVITY_INFO', change]], contest);
  expect(activityInfoById(state, 'a1')).toMatchObject({
    isGlobal: true,
    publishGroups: [{groupId: 'g2', name: '诗_歌'}],
  });
});

test('plates and activities show the covers of their groups', () => {
  const state = stateAfter(
    [
      [
        'SET_PLATE_LIST',
        {plateType: 'plate', plateList: {hot: {name: '热门', datas: [{groupId: 'a1'}]}, empty: {name: '空'}}},
      ],
      [
        'ADD_INTO_GROUP_ID_LIST',
        {groupIds: [{groupId: 'a1'}], listPropName: 'groupList', middlePath: ['activity', 'activated']},
      ],
    ],
    contest,
  );
  expect(getPlateList(state, 'plate')).toEqual([
    {type: 'hot', name: '热门', datas: [{groupId: 'a1', coverImage: 'a.png'}]},
  ]);
  expect(getActivityList(state)).toEqual([{groupId: 'a1', coverImage: 'a.png'}]);
  expect(getActivityList(state, true)).toEqual([]);
});

test("pages of a user's activities are joined without duplicates", () => {
  const state = stateAfter(
    [
      ['FETCH_USER_ACTIVITIES', {userId: 'u1', groupIds: ['a1'], totalCnt: 2, pagingMode: 'pullLoad'}],
      ['FETCH_USER_ACTIVITIES', {userId: 'u1', groupIds: ['a1', 'a2'], totalCnt: 2, pagingMode: 'pullLoad'}],
    ],
    contest,
  );
  expect(fetchUserActivityGroups(state, 'u1')).toMatchObject({totalCnt: 2, groups: [{id: 'a1'}, {}]});
});
