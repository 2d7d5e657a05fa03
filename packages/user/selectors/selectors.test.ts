import {action, type PlainAction} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {Star} from '../records/Star';
import {UserInfo} from '../records/UserInfo';
import {reducer} from '../reducer';
import {
  getStarInfo,
  getStarList,
  getStatDataRankList,
  getUserEducationList,
  getUserFollowList,
  haveEditArticlePerm,
  haveManageUserAuthPerm,
  haveManageUserPerm,
  haveWriteReviewPerm,
  memoizeHasUserChanged,
  memoizeUserInfoById,
  userInfoById,
} from '.';

const after = (actions: PlainAction[], before?: RootState) =>
  ({user: actions.reduce(reducer, before?.user ?? reducer(undefined, {type: 'START'}))}) as RootState;

const users = (...ids: string[]) =>
  action('ADD_USER_INFOS', {userList: ids.map(id => new UserInfo({id, nickname: `name of ${id}`}))});
const login = (id: string) => action('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: id});
const role = (userId: string, editorRole?: string) =>
  action('ON_PERMISSION_LOADED', {userId, perms: {permissions: {}, editorRole}});

test.each([
  ['Level3', 'Level2', true],
  ['Level3', undefined, true],
  ['Level3', 'Level3', false],
  ['Level3', 'Level4', false],
  ['Level3', 'SuperAdmin', false],
  ['SuperAdmin', 'Level5', true],
  ['SuperAdmin', 'SuperAdmin', false],
  [undefined, undefined, false],
])('%s may change the role of %s: %s', (own, other, may) => {
  const state = after([login('u1'), role('u1', own), role('u2', other)]);
  expect(haveManageUserAuthPerm(state, {MANAGE_USER_AUTH: true}, 'u2')).toBe(may);
  expect(haveManageUserAuthPerm(state, {}, 'u2')).toBe(false);
  expect(haveManageUserAuthPerm(state, {MANAGE_USER_AUTH: true}, 'u1')).toBe(false);
});

test('an author may edit his own article, but doesn’t get every permission for it', () => {
  expect([haveEditArticlePerm({}, true), haveEditArticlePerm({}), haveEditArticlePerm({EDIT_ARTICLE: true})]).toEqual([
    true,
    false,
    true,
  ]);
  expect((haveWriteReviewPerm as Function)({}, true)).toBe(false);
  expect(haveManageUserPerm(after([]), {MANAGE_USER: true}, true)).toBe(false);
  expect(haveManageUserPerm(after([login('u1')]), {}, true)).toBe(true);
});

test('memoized selectors report once that a user has changed', () => {
  const memo = new Map();
  const first = after([users('u1')]);
  const changed = after([action('UPDATE_USER_BASIC_INFO', {userInfo: {id: 'u1', gender: 1}})], first);
  expect([first, first, changed].map(state => memoizeUserInfoById(state, memo, 'u1').hasChanged)).toEqual([
    true,
    false,
    true,
  ]);
  expect(memoizeHasUserChanged(first, new Map(), 'unknown')).toBe(false);
  expect(userInfoById(first, 'unknown').nickname).toBe('没有名字你是要上天吗');
});

test('lists stay the same objects until one of their items changes', () => {
  const stars = [
    new Star({id: 's1', starUserId: 'u1', createdAt: '2020-01-01'}),
    new Star({id: 's2', starUserId: 'u2', createdAt: '2021-01-01'}),
  ];
  const state = after([
    users('u1', 'u2'),
    action('ADD_STARS_INFO', {starInfos: stars}),
    action('SET_STAR_ID', {starIds: ['s1', 's2']}),
    action('FETCH_ACTIVE_USER_FOLLOW_LIST', {userId: 'u9', data: {B: ['u1'], '#': ['u3'], A: ['u2']}}),
  ]);
  expect(getStarInfo(state).starInfo?.id).toBe('s2');
  const list = getStarList(state);
  expect(list.map(({starInfo, starUserInfo}) => [starInfo.id, starUserInfo.nickname])).toEqual([
    ['s2', 'name of u2'],
    ['s1', 'name of u1'],
  ]);
  const letters = getUserFollowList(state, 'u9');
  expect(Object.keys(letters)).toEqual(['A', 'B', '#']);

  const elsewhere = after([users('u7')], state);
  expect(getStarList(elsewhere)).toBe(list);
  expect(getUserFollowList(elsewhere, 'u9')).toBe(letters);

  const renamed = after([action('UPDATE_USER_BASIC_INFO', {userInfo: {id: 'u1', nickname: '小满'}})], state);
  expect(getStarList(renamed)[1].starUserInfo.nickname).toBe('小满');
  expect(getStarList(renamed)[0]).toBe(list[0]);
  expect(getUserFollowList(renamed, 'u9').A).toBe(letters.A);
});

test('schools are sorted latest first, even if their months are strings, and equal ones by the age of their records', () => {
  const records = [
    {objectId: 'none'},
    {objectId: 'september', beginTime: ['2016', '9'], endTime: ['2017', '6']},
    {objectId: 'october', beginTime: ['2016', '10'], endTime: ['2017', '6']},
    {objectId: 'later record', beginTime: [2015, 9], endTime: [2016, 6], createdAt: '2020-02-01'},
    {objectId: 'earlier record', beginTime: [2015, 9], endTime: [2016, 6], createdAt: '2020-01-01'},
    {objectId: 'still there', beginTime: [2015, 9]},
  ] as any[];
  const state = after([login('u1'), action('FETCH_USER_EDUCATION_LIST', {userId: 'u1', data: records})]);
  expect(getUserEducationList(state).map(({objectId}) => objectId)).toEqual([
    'october',
    'september',
    'still there',
    'earlier record',
    'later record',
    'none',
  ]);
});

test('a ranking is found even if some of its parameters are empty', () => {
  const state = after([
    action('ADD_STAT_DATA_RANK_LIST', {path: 'teacher_monthly', totalCnt: 1, rankList: [{userId: 'u1'}]}),
  ]);
  expect(getStatDataRankList(state, {userType: 'teacher', period: 'monthly', areaCode: ''})).toEqual({
    totalCnt: 1,
    datas: [{userId: 'u1'}],
  });
  expect(getStatDataRankList(state)).toEqual({datas: []});
});
