import {action, type PlainAction} from '@/packages/common/actions';
import {combineSlices} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {UserDetail} from '../records/UserDetail';
import {UserInfo} from '../records/UserInfo';
import type {UserState} from '../records/UserState';
import {reducer} from '../reducer';
import * as selectors from '../selectors';
import {samplePayloads} from './samples.fixture';

const fresh = () => reducer(undefined, {type: 'START'});
const after = (actions: PlainAction[], state = fresh()) => actions.reduce(reducer, state);
const samples = (): PlainAction[] => Object.entries(samplePayloads()).map(([type, payload]) => ({type, payload}));
const rootOf = (user: UserState) => ({user}) as RootState;

/** Calls all selectors for one user. */
const read = (user: UserState, userId: string) =>
  Object.entries(selectors)
    .filter(([name]) => /^(get|active|user|is)/.test(name) && name !== 'getMaleCount')
    .map(([name, select]) => [name, (select as Function)(rootOf(user), name.includes('StatData') ? {} : userId)]);

test('storing the same response again changes nothing', () => {
  const grows = [
    'UPDATE_ACTIVE_USER_FOLLOWSTATUS',
    'ADD_USER_EDUCATION',
    'POST_COMMENT_SUCCESS',
    'DELETE_COMMENT_SUCCESS',
  ];
  const full = after(samples());
  for (const [index, {type}] of samples().entries()) {
    if (grows.includes(type)) continue;
    const once = reducer(full, samples()[index]);
    expect([type, reducer(once, samples()[index]) === once]).toEqual([type, true]);
  }
});

test('responses with missing or wrong fields make neither the reducer nor the selectors throw', () => {
  const bad = [undefined, null, 'x', 7, [null], [{}], {code: 1, message: 'x'}];
  const full = after(samples());
  for (const {type, payload} of samples().filter(sample => typeof sample.payload === 'object')) {
    for (const field of Object.keys(payload)) {
      for (const value of bad) {
        const given = {type, payload: {...payload, [field]: value}};
        for (const before of [fresh(), full]) {
          expect(() => read(reducer(reducer(before, given), {type, payload}), 'u1')).not.toThrow();
          expect(() => read(after(samples(), reducer(before, given)), 'u1')).not.toThrow();
        }
      }
    }
  }
});

test('the next user only sees public data of the last one', () => {
  const reduce = combineSlices({user: reducer});
  const {user: left} = [...samples(), action('LOGIN_OUT', {verifyTokenResult: 'fail'})].reduce(reduce, rootOf(fresh()));
  const state = [
    action('UPDATE_USER_WALLET', {userId: 'u1', wallet: {balance: 12}}),
    action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'update', count: 4}),
    action('LOGIN_SUCCEED', {
      userInfo: new UserInfo({id: 'u9', token: 'next-token'}),
      userDetail: new UserDetail({id: 'd9'}),
    }),
  ].reduce(reduce, rootOf(left));

  expect(JSON.stringify(state)).not.toContain('first-token');
  expect(selectors.activeUserAndToken(state)).toEqual({activeUser: 'u9', token: 'next-token'});
  expect(selectors.getUserWallet(state)).toEqual({});
  expect(selectors.getUserFollowInfoCount(state)).toBeUndefined();
  expect(selectors.getUserFollowStatus(state, 'u2')).toBeUndefined();
  const emptied = [
    selectors.getUserFollowList,
    selectors.getUserIntegralDetails,
    selectors.getUserInviteRecords,
    selectors.getUserInviteInfo,
    selectors.getTeacherIdentifyInfo,
    selectors.getUserEducationList,
  ];
  expect(emptied.map(select => Object.keys(select(state, 'u1')))).toEqual(emptied.map(() => []));

  expect(left).toMatchObject({isAutoLogin: false, registeredUser: undefined, verifyTokenResult: 'fail'});
  expect(left.loginSessionKey).toMatch(/^[0-9a-f]{32}$/);
  expect(selectors.userInfoById(state, 'u1').nickname).toBe('小满');
  expect(selectors.getUserPermissions(state, 'u1')).toEqual({});
  expect(selectors.getUserFollowers(state, 'u1')).toEqual(['u2']);
});

test('a reset returns the initial state with the old `loginSessionKey`', () => {
  const left = after([...samples(), action('LOGIN_OUT', {})]);
  expect(reducer(left, action('WEXA_APP_RESET', {})).equals(fresh().set('loginSessionKey', left.loginSessionKey))).toBe(
    true,
  );
});

describe('profiles', () => {
  const detail = {id: 'd1', userId: 'u1', desc: '旧', school: '一中'};
  const stored = () =>
    after([
      action('ADD_USERS', {
        userList: [
          {userInfo: new UserInfo({id: 'u1', nickname: '小满', gender: 1}), userDetail: new UserDetail(detail)},
        ],
      }),
    ]);

  test('are replaced by records and merged with plain objects', () => {
    const info = (given: PlainAction) => reducer(stored(), given).profiles.get('u1')!.userInfo;
    expect(info(action('ADD_USER_INFOS', {userList: [new UserInfo({id: 'u1', nickname: '立夏'})]}))).toMatchObject({
      nickname: '立夏',
      gender: undefined,
    });
    expect(info(action('UPDATE_USER_BASIC_INFO', {userInfo: {id: 'u1', nickname: '立夏'}}))).toMatchObject({
      nickname: '立夏',
      gender: 1,
    });
  });

  test.each([
    ['both ids', {id: 'd1', userId: 'u1', desc: '新'}, {desc: '新', school: '一中'}],
    ['no user', {id: 'd1', desc: '新'}, {desc: '旧'}],
    ['no id', {userId: 'u1', desc: '新'}, {desc: '旧'}],
  ])('merge a detail only if it has both ids: %s', (_name, userDetail, expected) => {
    expect(
      reducer(stored(), action('UPDATE_USER_DETAIL_INFO', {userDetail})).profiles.get('u1')!.userDetail,
    ).toMatchObject(expected);
  });

  test.each([
    ['高二', '高中'],
    ['初三', '初中'],
    ['初高中', '初中'],
    ['大学', '大学'],
  ])('store the grade %s as %s', (grade, kept) => {
    const given = action('UPDATE_USER_DETAIL_INFO', {userDetail: {id: 'd1', userId: 'u1', grade}});
    expect(reducer(stored(), given).profiles.get('u1')!.userDetail.grade).toBe(kept);
  });
});

test('a revoked editor role is removed', () => {
  const role = (editorRole?: string) =>
    action('ON_PERMISSION_LOADED', {userId: 'u1', perms: {permissions: {}, editorRole}});
  expect(selectors.getUserEditorRole(rootOf(after([role('Level2'), role()])), 'u1')).toBeUndefined();
});
