import {Group} from '../records/group/Group';
import {
  getGroupById,
  getGroupContributeFeeds,
  getGroupIdsByPath,
  getGroupInfoById,
  getGroupsByIdList,
  getSiteClassStarInfo,
  getTaggedGroups,
  groupBaseInfoById,
  hasFollowed,
} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const answer = {objectId: 'g1', name: '诗歌专栏', creator: {objectId: 'u1'}, articCnt: 3, tags: ['诗歌']};

const known = stateAfter([
  ['UPDATE_USERS', {userList: [{userInfo: {id: 'u1', nickname: '小满'}}]}],
  ['ADD_GROUP_INFOS', {groupInfos: [Group.fromCloudFuncResult({...answer, statData: {a: 1, b: 2}, classSiteCnt: 7})]}],
  ['ADD_GROUP_PROCESS_COUNTS', {groupId: 'g1', joinGroupCount: 3, contributeCount: 2}],
  ['FETCH_GROUP_CONTRIBUTE_FEEDS', {groupId: 'g1', contributeRecords: [{id: 'f1', contributeTime: '2026-01-01'}]}],
]);

test('a new response about a group keeps its counts of requests, its contributions and its statistics', () => {
  const state = stateAfter(
    [['ADD_GROUP_INFOS', {groupInfos: [Group.fromCloudFuncResult({...answer, name: '新诗', statData: {b: 5}})]}]],
    known,
  );
  const group = getGroupById(state, 'g1');
  expect(group).toMatchObject({name: '新诗', classSiteCnt: 7, statData: {a: 1, b: 5}});
  expect(group.processCounts.toObject()).toEqual({approving_joinGroup: 3, approving_contribute: 2});
  expect(group.contributeRecords.size).toBe(1);
  expect(getGroupById(known, 'g1').classSiteCnt).toBe(7);
});

test('a record replaces all fields of a group, a plain object only those that it has', () => {
  const plainly = stateAfter([['UPDATE_GROUP_INFO', {groupInfo: {id: 'g1', desc: '每周一首'}}]], known);
  expect(getGroupById(plainly, 'g1')).toMatchObject({name: '诗歌专栏', desc: '每周一首', articleCnt: 3});
  const wholly = stateAfter([['ADD_GROUP_BASIC_INFOS', {groupInfos: [new Group({id: 'g1', name: '新诗'})]}]], plainly);
  expect(getGroupById(wholly, 'g1')).toMatchObject({name: '新诗', desc: undefined, articleCnt: 0});
  expect(getGroupById(wholly, 'g1').processCounts.size).toBe(0);
});

test('an identical response leaves the state unchanged', () => {
  const again = stateAfter(
    [['ADD_GROUP_INFOS', {groupInfos: [Group.fromCloudFuncResult({...answer, statData: {b: 2}, classSiteCnt: 7})]}]],
    known,
  );
  expect(again.group).toBe(known.group);
});

test('selectors return the same objects until something in them changes', () => {
  const listed = stateAfter(
    [['ADD_INTO_GROUP_ID_LIST', {groupIds: ['g1'], listPropName: 'taggedGroups', middlePath: ['诗歌']}]],
    known,
  );
  const other = stateAfter([['ADD_GROUP_INFOS', {groupInfos: [{id: 'g2', name: '散文'}]}]], listed);
  const views = (state: typeof known) => [
    groupBaseInfoById(state, 'g1'),
    getGroupsByIdList(state, ['g1', 'unknown']),
    getTaggedGroups(state, '诗歌'),
    getSiteClassStarInfo(state, 'g1'),
  ];
  views(listed).forEach((view, index) => {
    expect(views(other)[index]).toBe(view);
  });
  const renamed = stateAfter([['UPDATE_USERS', {userList: [{userInfo: {id: 'u1', nickname: '小雪'}}]}]], other);
  expect(getGroupsByIdList(renamed, ['g1'])).toMatchObject([{name: '诗歌专栏', creator: {nickname: '小雪'}}]);
});

test.each([
  ['a comment', {type: 'group', id: 'g1'}, {commentCount: 6, totalCommentCount: 6, directCommentCount: 7}],
  [
    'a reply',
    {type: 'comment', id: 'k1', parentInfo: {type: 'group', id: 'g1'}},
    {commentCount: 9, totalCommentCount: 9, directCommentCount: 8},
  ],
  [
    'a reply under an article',
    {type: 'comment', id: 'k1', parentInfo: {type: 'feed', id: 'g1'}},
    {commentCount: 10, directCommentCount: 8},
  ],
])('the counts of a message board are right after the deletion of %s', (_name, parentInfo, counts) => {
  const board = stateAfter([
    ['UPDATE_GROUP_INFO', {groupInfo: {id: 'g1', commentCount: 10, totalCommentCount: 10, directCommentCount: 8}}],
  ]);
  const state = stateAfter([['DELETE_COMMENT_SUCCESS', {commentId: 'k1', parentInfo, subCommentCount: 3}]], board);
  expect(getGroupById(state, 'g1')).toMatchObject(counts);
});

test('a negative count of a group counts as 0 when it is changed', () => {
  const state = stateAfter([
    ['UPDATE_GROUP_INFO', {groupInfo: {id: 'g1', followerCount: -1}}],
    ['UPDATE_GROUP_COUNT_PROPS', {groupId: 'g1', cntProps: {followerCount: 1, articleCnt: -1}}],
  ]);
  expect(getGroupById(state, 'g1')).toMatchObject({followerCount: 1, articleCnt: -1});
});

test('new notices overwrite the beginning of the list, and a notice is deleted by its id', () => {
  const notice = (objectId: string) => ({objectId, content: `通知${objectId}`});
  const state = stateAfter([
    ['UPDATE_GROUP_NOTICE', {groupId: 'g1', notices: [notice('1'), notice('2'), notice('3')], pagingMode: 'pageLoad'}],
    ['ADD_GROUP_NOTICE', {groupId: 'g1', notices: [notice('4'), notice('1')]}],
    ['DELETE_GROUP_NOTICE', {groupId: 'g1', noticeId: '1'}],
  ]);
  expect(getGroupById(state, 'g1').groupNotices.toJS()).toEqual([notice('4'), notice('3')]);
});

test('notice articles have their author and his membership', () => {
  const state = stateAfter(
    [
      ['ADD_FEEDLIST_DATAS', {feeds: [{id: 'f1', title: '春游', creatorId: 'u1'}]}],
      ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'g1', members: [{userId: 'u1', penName: '听雨'}]}]}],
      ['UPDATE_GROUP_NOTICE_FEEDS', {groupId: 'g1', feedIds: ['f1']}],
    ],
    known,
  );
  expect(getGroupInfoById(state, 'g1').groupNoticeFeeds.toArray()).toMatchObject([
    {feed: {title: '春游'}, creator: {nickname: '小满'}, member: {penName: '听雨'}},
  ]);
  expect(getGroupInfoById(state, 'g1')).toBe(getGroupInfoById(state, 'g1'));
});

test('the five latest contributions are shown, newest first', () => {
  const contributeRecords = [3, 1, 7, 5, 2, 6, 4].map(day => ({id: `f${day}`, contributeTime: `2026-01-0${day}`}));
  const state = stateAfter([['FETCH_GROUP_CONTRIBUTE_FEEDS', {groupId: 'g1', contributeRecords}]]);
  expect(getGroupContributeFeeds(state, 'g1').map(({id}) => id)).toEqual(['f7', 'f6', 'f5', 'f4', 'f3']);
});

test('entries of id lists are replaced, added and removed, and rows are compared by content', () => {
  const plates = {listPropName: 'groupList' as const, middlePath: ['plate', 'activated']};
  const state = stateAfter([
    ['ADD_INTO_GROUP_ID_LIST', {...plates, groupIds: [{groupId: 'p0'}]}],
    ['ADD_INTO_GROUP_ID_LIST', {...plates, groupIds: [{groupId: 'p1'}, {groupId: 'p2'}], pagingMode: 'pageLoad'}],
    ['ADD_INTO_GROUP_ID_LIST', {...plates, groupIds: [{groupId: 'p2'}, {groupId: 'p3'}]}],
    ['DELETE_FROM_GROUP_ID_LIST', {...plates, groupIds: [{groupId: 'p1'}]}],
    [
      'ADD_INTO_GROUP_ID_LIST',
      {groupIds: ['g1'], listPropName: 'userGroupRelation', middlePath: ['user', 'u1', 'followed', 'interest']},
    ],
    ['ADD_USER_GROUP_LIST', {userId: 'u1', groupIds: ['g2'], groupType: 'interest'}],
  ]);
  expect(getGroupIdsByPath(state, ['groupList', 'plate', 'activated'])).toEqual([{groupId: 'p2'}, {groupId: 'p3'}]);
  expect([hasFollowed(state, 'u1', 'g1', 'interest'), hasFollowed(state, 'u1', 'g2', 'interest')]).toEqual([
    true,
    false,
  ]);
  const wrong = stateAfter([['SET_GROUP_ID_LIST', {groupIds: ['g1'], listPropName: 'nowhere' as 'userGroups'}]], state);
  expect(wrong.group).toBe(state.group);
});
