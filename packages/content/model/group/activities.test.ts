import {ActivityInfo} from '../records/group/ActivityInfo';
import {
  activityInfoById,
  fetchUserActivityGroups,
  getActivityFeedListById,
  getActivityList,
  getPlateList,
  myContributeList,
} from './selectors';
import {after} from './story';

const contest = after([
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
  ] as Parameters<typeof after>[0];

test('an activity is shown with its announcement and its group', () => {
  expect(activityInfoById(contest, 'a1')).toMatchObject({
    name: '春日征文',
    coverImage: 'c.png',
    articCnt: 4,
    status: 'activated',
    publishGroups: [{subType: 'classSite', groupId: 'c1', name: '初二_3班'}],
  });
  expect(activityInfoById(contest, 'a2').groupId).toBeUndefined();
});

test('contributions count each time, their author once', () => {
  const state = after([...contribute('f1'), ...contribute('f2')], contest);
  expect(activityInfoById(state, 'a1')).toMatchObject({myContributeCnt: 2, joinCnt: 1});
  expect(getActivityFeedListById(state, 'a1', 'comprehensiveScore', 'desc')).toMatchObject({
    datas: [{id: 'f2'}, {id: 'f1'}],
    totalCnt: 2,
  });
  const less = after([['DELETE_ACTIVITY_FEED', {groupId: 'a1', feedId: 'f1'}]], state);
  expect(getActivityFeedListById(less, 'a1').datas.map(({id}) => id)).toEqual(['f2']);
  expect(myContributeList(less, 'a1')).toEqual([{id: 'f2'}]);
});

test('the next user of the phone sees nothing of what the last one contributed', () => {
  const state = after([...contribute('f1'), ['UPDATE_ACTIVITY_INFO', {clearMyContributeList: true}]], contest);
  expect(myContributeList(state, 'a1')).toEqual([]);
  expect(activityInfoById(state, 'a1').myContributeCnt).toBeUndefined();
});

test('pages of an activity join without repeating a row; deleted articles are left out', () => {
  const page = (pagingMode: 'pageLoad' | 'pullLoad', ...feedIds: string[]) =>
    [
      'SET_ACTIVITY_FEEDS',
      {groupId: 'a1', feedInfos: feedIds.map(feedId => ({feedId})), totalCnt: 3, pagingMode},
    ] as const;
  const state = after([[...page('pullLoad', 'f1')], [...page('pullLoad', 'f1', 'f2', 'f3')]], contest);
  expect(getActivityFeedListById(state, 'a1')).toMatchObject({datas: [{id: 'f1'}, {id: 'f2'}], totalCnt: 3});
  const fresh = after([[...page('pageLoad', 'f2')]], state);
  expect(getActivityFeedListById(fresh, 'a1').datas.map(({id}) => id)).toEqual(['f2']);
});

test('each choice of reviews has a list of its own, whichever answer comes last; what is removed leaves all', () => {
  const answer = (reviewStatus: string, ...feedIds: string[]) => {
    const feedInfos = feedIds.map(feedId => ({feedId}));
    const choice = {groupId: 'a1', reviewStatus, sortBy: 'contributedAt', pagingMode: 'pageLoad'} as const;
    return ['SET_ACTIVITY_FEEDS', {...choice, feedInfos, totalCnt: feedIds.length}] as const;
  };
  const listed = (state: typeof contest, reviewStatus: string) => {
    const {datas, totalCnt} = getActivityFeedListById(state, 'a1', 'contributedAt', 'desc', reviewStatus);
    return [totalCnt, ...datas.map(({id}) => id)];
  };
  const state = after([[...answer('done', 'f1')], [...answer('all', 'f1', 'f2')]], contest);
  expect(['done', 'all', 'none'].map(choice => listed(state, choice))).toEqual([[1, 'f1'], [2, 'f1', 'f2'], [0]]);
  const less = after([['DELETE_ACTIVITY_FEED', {groupId: 'a1', feedId: 'f2'}]], state);
  expect(['done', 'all'].map(choice => listed(less, choice))).toEqual([
    [1, 'f1'],
    [1, 'f1'],
  ]);
});

test('only one activity is held at a time', () => {
  const state = after([['ADD_ACTIVITY_INFO', {groupId: 'a2', activityInfo: {groupId: 'a2'}}]], contest);
  expect(state.group.activityInfoById.keySeq().toArray()).toEqual(['a2']);
});

test('the tags of an activity can be changed later, and its reach', () => {
  const change = {groupId: 'a1', isGlobal: true, isUpdatePublishGroups: true, ctrbTags: ['interest_g2_1_诗_歌']};
  const state = after([['UPDATE_ACTIVITY_INFO', change]], contest);
  expect(activityInfoById(state, 'a1')).toMatchObject({
    isGlobal: true,
    publishGroups: [{groupId: 'g2', name: '诗_歌'}],
  });
});

test('plates and activities show the covers of their groups', () => {
  const state = after(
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

test("a user's activities join page by page", () => {
  const state = after(
    [
      ['FETCH_USER_ACTIVITIES', {userId: 'u1', groupIds: ['a1'], totalCnt: 2, pagingMode: 'pullLoad'}],
      ['FETCH_USER_ACTIVITIES', {userId: 'u1', groupIds: ['a1', 'a2'], totalCnt: 2, pagingMode: 'pullLoad'}],
    ],
    contest,
  );
  expect(fetchUserActivityGroups(state, 'u1')).toMatchObject({totalCnt: 2, groups: [{id: 'a1'}, {}]});
});
