/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {delayResponse} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {getUserFollowees, getUserFollowInfoCount, getUserFollowList, getUserFollowStatus} from '../selectors/people';
import {userDetailById} from '../selectors/session';
import {clearFollowTimer, initialFollowInfoTimer} from './followPolling';
import {fetchUserFollowStatus, follow, unfollow} from './follows';
import {loginWithPwd, logOut} from './session';
import {callsOf, startUserStore, type TestStore} from './startUserStore.fixture';
import {fetchUserInfo} from './users';

const ME = idFromName('林小满');
const OTHER = idFromName('许多多');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore());
});

const logIn = () => store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));

test('following and unfollowing changes both users and clears the request cache', async () => {
  await logIn();
  await store.dispatch(fetchUserInfo({userId: OTHER}));
  const counts = () => [
    userDetailById(store.getState(), ME).followeeCount,
    userDetailById(store.getState(), OTHER).followerCount,
  ];
  const [mine, others] = counts();
  const ask = {targetUserIds: [OTHER], type: 'user' as const};
  const told = (status: string) =>
    backend.control.answer({func: 'wexaFetchUserFollowStatus', answer: {data: [{userId: OTHER, status}]}});
  told('beFollowed');
  await store.dispatch(fetchUserFollowStatus(ask));

  const followee = {user: {objectId: OTHER, nickname: '许多多'}, firstLabel: 'X'};
  backend.control.answer({func: 'wexaFollow', answer: {followee, point: 5}});
  const {availablePoint} = userDetailById(store.getState(), ME);
  const done = await outcome(bindActionCreator(follow, store.dispatch), {userId: OTHER});
  expect(done).toMatchObject({ok: true, value: {followee: {firstLabel: 'X'}}});
  expect(counts()).toEqual([mine + 1, others + 1]);
  expect(userDetailById(store.getState(), ME).availablePoint).toBe(availablePoint + 5);
  expect(getUserFollowStatus(store.getState(), OTHER)).toBe('followedEach');
  expect(getUserFollowList(store.getState(), ME).X.map(({id}) => id)).toEqual([OTHER]);

  told('followedEach');
  await store.dispatch(fetchUserFollowStatus(ask));
  expect(callsOf(backend, 'wexaFetchUserFollowStatus')).toHaveLength(2);

  backend.control.answer({func: 'wexaUnfollow', error: {code: 403, message: '不行'}, times: 1});
  const operation = (params: any) => store.dispatch(unfollow(params));
  expect(await outcome(operation, {userId: OTHER})).toMatchObject({ok: false, error: {code: 403}});
  expect(counts()).toEqual([mine + 1, others + 1]);
  backend.control.answer({func: 'wexaUnfollow', answer: {}});
  expect(await outcome(operation, {userId: OTHER})).toEqual({ok: true, value: {}});
  expect(counts()).toEqual([mine, others]);
  expect(getUserFollowees(store.getState(), ME)).not.toContain(OTHER);
});

test('a late response about whom the last user follows isn’t stored for the next one', async () => {
  await logIn();
  const answer = {data: [{userId: OTHER, status: 'followed'}]};
  const letCome = delayResponse(backend, {func: 'wexaFetchUserFollowStatus', answer});
  const asked = store.dispatch(fetchUserFollowStatus({targetUserIds: [OTHER], type: 'user'}));
  await store.dispatch(logOut());
  await store.dispatch(loginWithPwd({username: '13800000002', password: PASSWORD}));
  await Promise.all([asked, letCome()]);
  expect(getUserFollowStatus(store.getState(), OTHER)).toBeUndefined();
});

test('a visitor’s follow status needs no request', async () => {
  const onSuccess = jest.fn();
  await store.dispatch(fetchUserFollowStatus({targetUserIds: [OTHER], type: 'user', onSuccess}));
  expect(onSuccess.mock.calls).toEqual([[{}]]);
  expect(backend.control.calls()).toEqual([]);
});

test('unread follow entries are polled ever less often while nothing changes, until the sign-out', async () => {
  await logIn();
  const tell = (count: number) => backend.control.answer({func: 'wexaFetchUserUnreadFollowCount', answer: count});
  const asked = () => callsOf(backend, 'wexaFetchUserUnreadFollowCount').length;
  const unread = () => getUserFollowInfoCount(store.getState());
  jest.useFakeTimers();
  const pass = (seconds: number) => jest.advanceTimersByTimeAsync(1000 * seconds);
  try {
    tell(0);
    store.dispatch(initialFollowInfoTimer());
    store.dispatch(initialFollowInfoTimer());
    await pass(2);
    expect([asked(), unread()]).toEqual([1, 0]);
    await pass(2 + 4 + 8);
    expect(asked()).toBe(4);
    await pass(15);
    expect(asked()).toBe(4);
    tell(3);
    await pass(1);
    expect([asked(), unread()]).toEqual([5, 3]);
    await pass(2);
    expect(asked()).toBe(6);

    store.dispatch(clearFollowTimer());
    expect(unread()).toBe(0);
    tell(0);
    store.dispatch(initialFollowInfoTimer());
    await pass(3600);
    const soFar = asked();
    await pass(600);
    expect(asked()).toBe(soFar + 2);

    await store.dispatch(logOut());
    await pass(3600);
    expect(asked()).toBe(soFar + 2);
  } finally {
    jest.useRealTimers();
  }
});
