import {
  getGroupApprovingCount,
  getGroupById,
  getGroupContributeApplies,
  getGroupFeedApplyStatus,
  getUserApprovingCount,
  getUserJoinGroupStatus,
  getUserProcesses,
} from './selectors';
import {fetchUserManageGroups} from './selectors/managed';
import {stateAfter} from './stateAfter.fixture';

const applied = (statusId: string, feedId: string) => ({
  status: {
    id: statusId,
    type: 'applyContribute',
    group: 'g1',
    content: feedId,
    contributor: 'u1',
    metadataId: `m${statusId}`,
  },
  statusMetadata: {id: `m${statusId}`, applyStatus: 'approving', contentType: 'feed', contentId: feedId},
  feed: {id: feedId, title: `文章${feedId}`, creatorId: 'u1'},
});

const queue = stateAfter([
  ['UPDATE_USERS', {userList: [{userInfo: {id: 'u1', nickname: '小满'}}]}],
  ['ADD_GROUP_INFOS', {groupInfos: [{id: 'g1', name: '诗歌专栏'}]}],
  ['ADD_GROUP_PROCESS_COUNTS', {groupId: 'g1', contributeCount: 2}],
  ['FETCH_I_CAN_MANAGE_GROUP', {userId: 'admin', groupIdAndDatas: [{id: 'g1', verifingCount: 2}], totalCnt: 2}],
  ['ADD_STATUSLIST_DATAS', {datas: [applied('s1', 'f1'), applied('s2', 'f2')]}],
  [
    'ADD_GROUP_CONTRIBUTE_APPLIES',
    {
      groupId: 'g1',
      applyStatus: 'approving',
      statusInfos: [
        {statusId: 's1', feedId: 'f1', isRecommended: true},
        {statusId: 's2', feedId: 'f2'},
      ],
      pagingMode: 'pageLoad',
    },
  ],
  [
    'ADD_GROUP_CONTRIBUTE_APPLIES',
    {groupId: 'g1', applyStatus: 'approving', filterBy: 'score4', statusInfos: [{statusId: 's1'}]},
  ],
]);

const decide = (statusId: string, operType: 'APPROVE' | 'REJECT') =>
  stateAfter(
    [
      ['APPROVE_APPLY', {statusId, operType, groupId: 'g1', statusType: 'applyContribute'}],
      ['USER_APPROVING_COUNT_SUB', {groupId: 'g1', userId: 'admin'}],
    ],
    queue,
  );

const waiting = (state: typeof queue, filterBy?: string) =>
  getGroupContributeApplies(state, {groupId: 'g1', applyStatus: 'approving', filterBy}).map(({status}) => status.id);

test('each request to contribute has its article, its author and whether the article is recommended', () => {
  expect(getGroupContributeApplies(queue, {groupId: 'g1', applyStatus: 'approving'})).toMatchObject([
    {status: {id: 's1'}, feed: {title: '文章f1'}, creator: {nickname: '小满'}, isRecommended: true},
    {status: {id: 's2'}, feed: {title: '文章f2'}, isRecommended: false},
  ]);
});

test.each(['APPROVE', 'REJECT'] as const)(
  '%s removes a request from all lists of open ones and lowers the counts',
  operType => {
    const state = decide('s1', operType);
    expect(waiting(state)).toEqual(['s2']);
    expect(waiting(state, 'score4')).toEqual([]);
    expect(getGroupById(state, 'g1').processCounts.toObject()).toEqual({approving_contribute: 1});
    expect(getGroupApprovingCount(state, 'admin', 'g1')).toBe(1);
    expect(getUserApprovingCount(state)).toBe(1);
  },
);

test('a request whose rejection is revoked is open again, listed first and counted', () => {
  const refused = stateAfter(
    [['ADD_GROUP_CONTRIBUTE_APPLIES', {groupId: 'g1', applyStatus: 'rejected', statusInfos: [{statusId: 's2'}]}]],
    decide('s2', 'REJECT'),
  );
  const state = stateAfter([['REVOKE_APPLY_REJECT_STATUS', {groupId: 'g1', statusId: 's2', userId: 'admin'}]], refused);
  expect(getGroupContributeApplies(state, {groupId: 'g1', applyStatus: 'rejected'})).toEqual([]);
  expect(waiting(state)).toEqual(['s2', 's1']);
  expect(getGroupById(state, 'g1').processCounts.toObject()).toEqual({approving_contribute: 2});
  expect([getGroupApprovingCount(state, 'admin', 'g1'), getUserApprovingCount(state)]).toEqual([2, 2]);
});

test('a group whose requests were only counted is not listed among those that the user manages', () => {
  const state = stateAfter([['GET_GROUP_APPROVING_COUNT', {groupId: 'g2', userId: 'admin', count: 3}]], queue);
  expect(getGroupApprovingCount(state, 'admin', 'g2')).toBe(3);
  expect(fetchUserManageGroups(state, 'admin')).toMatchObject([{name: '诗歌专栏', verifingCount: 2}]);
});

test('an approval lowers only the count of its type, and none without a group id', () => {
  const approve = (groupId?: string) =>
    stateAfter(
      [['APPROVE_APPLY', {statusId: 's1', operType: 'APPROVE', groupId, statusType: 'applyJoinGroup'}]],
      queue,
    );
  expect(getGroupById(approve('g1'), 'g1').processCounts.get('approving_contribute')).toBe(2);
  expect(waiting(approve('g1'))).toEqual(['s1', 's2']);
  expect(approve().group).toBe(queue.group);
});

test('FORGET_GROUP_REQUESTS removes the requests to one group and keeps those to others', () => {
  const both = stateAfter(
    [['ADD_GROUP_CONTRIBUTE_APPLIES', {groupId: 'g2', applyStatus: 'approving', statusInfos: [{statusId: 's2'}]}]],
    queue,
  );
  const state = stateAfter([['FORGET_GROUP_REQUESTS', {groupId: 'g1'}]], both);
  expect([waiting(state), waiting(state, 'score4')]).toEqual([[], []]);
  expect(getGroupById(state, 'g1').processCounts.size).toBe(0);
  expect(getGroupContributeApplies(state, {groupId: 'g2', applyStatus: 'approving'})).toHaveLength(1);
});

test('a withdrawn contribution no longer has a state in the group', () => {
  const contributed = stateAfter([
    ['ADD_GROUP_FEEDS_APPLY_STATUS', {groupId: 'g1', applyStatusList: [{feedId: 'f1', applyStatus: 'approved'}]}],
  ]);
  expect(getGroupFeedApplyStatus(contributed, 'g1', 'f1')).toBe('approved');
  const withdrawn = stateAfter(
    [['ADD_GROUP_FEEDS_APPLY_STATUS', {groupId: 'g1', applyStatusList: [{feedId: 'f1'}]}]],
    contributed,
  );
  expect(getGroupFeedApplyStatus(withdrawn, 'g1', 'f1')).toBeUndefined();
});

test('a user’s own requests are sorted by time and have their state', () => {
  const request = (id: string, group: string, applyStatus: string, createdAt: string) => ({
    status: {id, type: 'applyJoinGroup', group, source: 'u1', metadataId: `m${id}`, createdAt},
    statusMetadata: {id: `m${id}`, applyStatus},
  });
  const datas = [
    request('s1', 'g1', 'rejected', '2026-01-01T00:00:00.000Z'),
    request('s2', 'g1', 'approving', '2026-01-03T00:00:00.000Z'),
    request('s3', 'g2', 'approved', '2026-01-02T00:00:00.000Z'),
  ];
  const state = stateAfter([
    ['ADD_STATUSLIST_DATAS', {datas}],
    ['ADD_USER_PROCESSES', {userId: 'u1', datas: [...datas, {}], pagingMode: 'pageLoad'}],
  ]);
  expect(getUserProcesses(state, 'u1').map(({id}) => id)).toEqual(['s2', 's3', 's1']);
  expect(getUserProcesses(state, 'u1', 'approved').map(({id}) => id)).toEqual(['s3']);
  expect(getUserJoinGroupStatus(state, 'u1', 'g1')).toEqual({applyStatus: 'approving'});
  expect(getUserJoinGroupStatus(state, 'u2', 'g1')).toEqual({applyStatus: undefined});
});
