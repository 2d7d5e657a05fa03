import {action, type PlainAction} from '@/packages/common/actions';
import type {ParentInfo} from '@/packages/common/sharedActions';
import type {FollowStatus} from '../followStatus';
import type {UserState} from '../records/UserState';
import {reducer} from '../reducer';
import {sampleGroupSummary} from './samples.fixture';

const after = (...actions: PlainAction[]): UserState => actions.reduce(reducer, reducer(undefined, {type: 'START'}));

test.each([
  ['the first page replaces the list', {pagingMode: 'pullLoad', page: 0}, ['c', 'a']],
  ['a later page adds its new followers', {pagingMode: 'pullLoad', page: 2}, ['a', 'b', 'c']],
  ['with "pageLoad", every page replaces the list', {pagingMode: 'pageLoad', page: 2}, ['c', 'a']],
] as const)('a page of followers is stored correctly: %s', (_name, paging, expected) => {
  const state = after(
    action('UPDATE_USER_FOLLOWERS', {userId: 'u1', followerIds: ['a', 'b'], totalCnt: 2, page: 0}),
    action('UPDATE_USER_FOLLOWERS', {userId: 'u1', followerIds: ['c', 'a'], totalCnt: 3, ...paging}),
  );
  expect(state.followers.get('u1')).toEqual({followers: expected, totalCnt: 3});
});

test.each<[FollowStatus | undefined, FollowStatus, FollowStatus | undefined]>([
  [undefined, 'followed', undefined],
  ['noFollowRelation', 'followed', 'noFollowRelation'],
  ['beFollowed', 'followedEach', 'beFollowed'],
  ['followed', 'followed', 'noFollowRelation'],
  ['followedEach', 'followedEach', 'beFollowed'],
])('following changes the status %s to %s, and unfollowing changes it to %s', (before, followed, unfollowed) => {
  const known = action('FETCH_ACTIVE_USER_FOLLOWSTATUS', {data: before ? [{userId: 'u2', status: before}] : []});
  const change = (type: 'follow' | 'unfollow') =>
    after(known, action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type, followeeIds: ['u2']})).activeUserFollowStatus;
  expect(change('follow').get('u2')).toBe(followed);
  expect(change('unfollow').get('u2')).toBe(unfollowed);
});

test('followees by letter: letters that a response lacks are kept, and unfollowing removes all entries of the user', () => {
  const change = (type: 'follow' | 'unfollow') =>
    action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {
      type,
      followeeIds: ['u2'],
      followee: {user: {id: 'u2'}, firstLabel: 'Z'},
      activeUser: 'u1',
    });
  const load = (data: {[letter: string]: string[]}) => action('FETCH_ACTIVE_USER_FOLLOW_LIST', {userId: 'u1', data});
  const state = after(load({A: ['a'], C: ['c']}), load({A: ['b'], B: []}), change('follow'), change('follow'));
  expect(state.followeeList.get('u1')).toEqual({A: ['b'], B: [], C: ['c'], Z: ['u2', 'u2']});
  expect(reducer(state, change('unfollow')).followeeList.get('u1')).toMatchObject({Z: []});
});

test.each<[string, ParentInfo, number]>([
  ['a message board', {type: 'user', id: 'u1'}, 1],
  ['a comment of a message board', {type: 'comment', id: 'c1', parentInfo: {type: 'user', id: 'u1'}}, 1],
  ['an article', {type: 'feed', id: 'u1'}, 0],
  ['a comment on an article', {type: 'comment', id: 'c1', parentInfo: {type: 'feed', id: 'u1'}}, 0],
])('a comment on %s only counts if it belongs to the user’s message board', (_name, parentInfo, counted) => {
  const post = action('POST_COMMENT_SUCCESS', {parentInfo, comment: {id: 'c2'}});
  const remove = action('DELETE_COMMENT_SUCCESS', {commentId: 'c2', parentInfo, subCommentCount: 3});
  const count = (state: UserState) => state.profiles.get('u1')?.userDetail.totalCommentCount ?? 0;
  expect(count(after(post))).toBe(counted);
  expect(count(after(...Array(6).fill(post), remove))).toBe(2 * counted);
  expect(count(after(post, remove))).toBe(0);
});

test('only comments older than the stored ones are added', () => {
  const add = (...days: number[]) =>
    action('ADD_USER_COMMENT', {
      userId: 'u1',
      results: days.map(day => ({createdAt: `2020-01-0${day}T00:00:00.000Z`})),
    });
  const list = after(add(8, 6), add(7, 6, 5, 4)).socialInfoList.get('u1')?.comments;
  expect(list?.map(({createdAt}) => Number(createdAt?.slice(9, 10)))).toEqual([8, 6, 5, 4]);
});

test.each([
  ['new entries come before the stored ones', [9, 8, 7], [8, 7, 6, 5], [9, 8, 7, 6, 5]],
  ['deleted entries are removed', [9, 6], [8, 7, 6, 5], [9, 6, 5]],
  ['stored entries are dropped if some may be missing in between', [9, 8], [6, 5], [9, 8]],
  ['an empty response clears the list', [], [6, 5], []],
])('%s', (_name, newest, held, joined) => {
  const add = (days: number[], isNewest?: boolean) =>
    action('ADD_USER_REVIEW', {
      userId: 'u1',
      isNewest,
      results: days.map(day => ({createdAt: `2020-01-0${day}T00:00:00.000Z`})),
    });
  const list = after(add(held), add(newest, true)).socialInfoList.get('u1')?.reviews;
  expect(list?.map(({createdAt}) => Number(createdAt?.slice(9, 10)))).toEqual(joined);
});

test('rankings and invitations: "pullLoad" adds a page, "pageLoad" replaces the list', () => {
  const ranks = (id: string, pagingMode?: 'pageLoad') =>
    action('ADD_STAT_DATA_RANK_LIST', {path: '', totalCnt: 2, rankList: [{userId: id}], pagingMode});
  expect(after(ranks('a'), ranks('b')).statDataRank.get('')?.datas).toEqual([{userId: 'a'}, {userId: 'b'}]);
  expect(after(ranks('a'), ranks('b', 'pageLoad')).statDataRank.get('')?.datas).toEqual([{userId: 'b'}]);
  // a user who loses a rank between two requests is on both pages
  expect(after(ranks('a'), ranks('b'), ranks('a')).statDataRank.get('')?.datas).toHaveLength(2);

  const invites = (status: 'registed' | 'info_completed', pagingMode: 'pageLoad' | 'pullLoad') =>
    action('ON_UPDATE_INVITERECORD', {userId: 'u1', pagingMode, result: {totalCnt: 2, datas: [{status}]}});
  expect(
    after(invites('registed', 'pullLoad'), invites('info_completed', 'pullLoad')).inviteRecord.get('u1')?.datas,
  ).toHaveLength(2);
  expect(
    after(invites('registed', 'pullLoad'), invites('info_completed', 'pageLoad')).inviteRecord.get('u1')?.datas,
  ).toEqual([{status: 'info_completed'}]);
});

test('a response with totals alone keeps the listed points', () => {
  const points = (ids: string[], total: number) =>
    action('ADD_USER_INTEGRAL_DETAILS', {
      userId: 'u1',
      integralDetails: ids.map(id => ({id})) as any[],
      cumulativePoint: total,
      availablePoint: total,
    });
  const state = after(points(['p1'], 5), points([], 8));
  expect(state.integralDetails.get('u1_all')).toEqual(['p1']);
  expect(state.profiles.get('u1')?.userDetail).toMatchObject({cumulativePoint: 8, availablePoint: 8});
});

test('a new default school is marked in the records and copied to the user’s detail', () => {
  const state = after(
    action('ADD_USER_ACHV_DATAS', {userId: 'u1', achvDatas: {groups: [sampleGroupSummary('g1')]}}),
    action('ADD_USER_EDUCATION', {
      userId: 'u1',
      data: {objectId: 'e1', isDefault: true},
      groupInfo: sampleGroupSummary('g2'),
    }),
    action('ADD_USER_EDUCATION', {userId: 'u1', data: {objectId: 'e2'}}),
    action('SET_DEFAULT_EDUCATION_RECORD', {userId: 'u1', educationId: 'e2', data: {school: '二中', grade: '高二'}}),
  );
  expect(state.educationInfo.get('u1')).toEqual([
    {objectId: 'e2', isDefault: true},
    {objectId: 'e1', isDefault: false},
  ]);
  expect(state.profiles.get('u1')?.userDetail).toMatchObject({school: '二中', grade: '高二'});
  expect(state.achvDatas.get('u1')).toEqual({
    hasSchool: true,
    groups: [sampleGroupSummary('g2'), sampleGroupSummary('g1')],
  });
});
