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
import {after} from './story';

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

const queue = after([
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
  after(
    [
      ['APPROVE_APPLY', {statusId, operType, groupId: 'g1', statusType: 'applyContribute'}],
      ['USER_APPROVING_COUNT_SUB', {groupId: 'g1', userId: 'admin'}],
    ],
    queue,
  );

const waiting = (state: typeof queue, filterBy?: string) =>
  getGroupContributeApplies(state, {groupId: 'g1', applyStatus: 'approving', filterBy}).map(({status}) => status.id);

test('a queue shows each application with its article, its author and whether it is recommended', () => {
  expect(getGroupContributeApplies(queue, {groupId: 'g1', applyStatus: 'approving'})).toMatchObject([
    {status: {id: 's1'}, feed: {title: '文章f1'}, creator: {nickname: '小满'}, isRecommended: true},
    {status: {id: 's2'}, feed: {title: '文章f2'}, isRecommended: false},
  ]);
});

test.each(['APPROVE', 'REJECT'] as const)(
  '%s takes an application out of every queue and lowers the counts',
  operType => {
    const state = decide('s1', operType);
    expect(waiting(state)).toEqual(['s2']);
    expect(waiting(state, 'score4')).toEqual([]);
    expect(getGroupById(state, 'g1').processCounts.toObject()).toEqual({approving_contribute: 1});
    expect(getGroupApprovingCount(state, 'admin', 'g1')).toBe(1);
    expect(getUserApprovingCount(state)).toBe(1);
  },
);

test('a revoked refusal waits again, before the others, and counts', () => {
  const refused = after(
    [['ADD_GROUP_CONTRIBUTE_APPLIES', {groupId: 'g1', applyStatus: 'rejected', statusInfos: [{statusId: 's2'}]}]],
    decide('s2', 'REJECT'),
  );
  const state = after([['REVOKE_APPLY_REJECT_STATUS', {groupId: 'g1', statusId: 's2', userId: 'admin'}]], refused);
  expect(getGroupContributeApplies(state, {groupId: 'g1', applyStatus: 'rejected'})).toEqual([]);
  expect(waiting(state)).toEqual(['s2', 's1']);
  expect(getGroupById(state, 'g1').processCounts.toObject()).toEqual({approving_contribute: 2});
  expect([getGroupApprovingCount(state, 'admin', 'g1'), getUserApprovingCount(state)]).toEqual([2, 2]);
});

test('a group that was only looked at is counted, and not among those that the user manages', () => {
  const state = after([['GET_GROUP_APPROVING_COUNT', {groupId: 'g2', userId: 'admin', count: 3}]], queue);
  expect(getGroupApprovingCount(state, 'admin', 'g2')).toBe(3);
  expect(fetchUserManageGroups(state, 'admin')).toMatchObject([{name: '诗歌专栏', verifingCount: 2}]);
});

test('an approval lowers only the count of its kind, and none without a group', () => {
  const approve = (groupId?: string) =>
    after([['APPROVE_APPLY', {statusId: 's1', operType: 'APPROVE', groupId, statusType: 'applyJoinGroup'}]], queue);
  expect(getGroupById(approve('g1'), 'g1').processCounts.get('approving_contribute')).toBe(2);
  expect(waiting(approve('g1'))).toEqual(['s1', 's2']);
  expect(approve().group).toBe(queue.group);
});

test('whoever doesn’t run a group any more finds none of its requests; those of another stay', () => {
  const both = after(
    [['ADD_GROUP_CONTRIBUTE_APPLIES', {groupId: 'g2', applyStatus: 'approving', statusInfos: [{statusId: 's2'}]}]],
    queue,
  );
  const state = after([['FORGET_GROUP_REQUESTS', {groupId: 'g1'}]], both);
  expect([waiting(state), waiting(state, 'score4')]).toEqual([[], []]);
  expect(getGroupById(state, 'g1').processCounts.size).toBe(0);
  expect(getGroupContributeApplies(state, {groupId: 'g2', applyStatus: 'approving'})).toHaveLength(1);
});

test('a withdrawn contribution has no state in the group any more', () => {
  const contributed = after([
    ['ADD_GROUP_FEEDS_APPLY_STATUS', {groupId: 'g1', applyStatusList: [{feedId: 'f1', applyStatus: 'approved'}]}],
  ]);
  expect(getGroupFeedApplyStatus(contributed, 'g1', 'f1')).toBe('approved');
  const withdrawn = after(
    [['ADD_GROUP_FEEDS_APPLY_STATUS', {groupId: 'g1', applyStatusList: [{feedId: 'f1'}]}]],
    contributed,
  );
  expect(getGroupFeedApplyStatus(withdrawn, 'g1', 'f1')).toBeUndefined();
});

test('a user sees how the own requests stand', () => {
  const request = (id: string, group: string, applyStatus: string, createdAt: string) => ({
    status: {id, type: 'applyJoinGroup', group, source: 'u1', metadataId: `m${id}`, createdAt},
    statusMetadata: {id: `m${id}`, applyStatus},
  });
  const datas = [
    request('s1', 'g1', 'rejected', '2026-01-01T00:00:00.000Z'),
    request('s2', 'g1', 'approving', '2026-01-03T00:00:00.000Z'),
    request('s3', 'g2', 'approved', '2026-01-02T00:00:00.000Z'),
  ];
  const state = after([
    ['ADD_STATUSLIST_DATAS', {datas}],
    ['ADD_USER_PROCESSES', {userId: 'u1', datas: [...datas, {}], pagingMode: 'pageLoad'}],
  ]);
  expect(getUserProcesses(state, 'u1').map(({id}) => id)).toEqual(['s2', 's3', 's1']);
  expect(getUserProcesses(state, 'u1', 'approved').map(({id}) => id)).toEqual(['s3']);
  expect(getUserJoinGroupStatus(state, 'u1', 'g1')).toEqual({applyStatus: 'approving'});
  expect(getUserJoinGroupStatus(state, 'u2', 'g1')).toEqual({applyStatus: undefined});
});
