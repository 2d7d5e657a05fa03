import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {open} from '@/app/router';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {useReload} from '@/packages/common/useReload';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {logOut} from '@/packages/user/actions/session';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {FollowButton, type FollowButtonProps} from './FollowButton';

jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const ME = idFromName('林小满');
const OTHER = idFromName('许多多');
const COLUMN = groupOf('海边来信');

let backend: Backend;
let store: TestStore;

const begun = Date.now();
/** Milliseconds added to the clock, because the button ignores a second press that follows at once. */
let passed = 0;

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(Date, 'now').mockImplementation(() => begun + passed);
  ({backend, store} = await startContent('林小满'));
  for (const table of ['Follow', 'GroupFollow'] as const) {
    for (const {objectId} of backend.db.find(table, {})) backend.db.remove(table, objectId);
  }
});

const show = (props: FollowButtonProps) =>
  render(
    <Provider store={store as any}>
      <FollowButton {...props} />
    </Provider>,
  );
const Reload = () => <Text onPress={useReload(() => undefined)}>点击重新加载</Text>;
const press = async (label: string) => {
  passed += 1000;
  fireEvent.press(await screen.findByText(label));
  await settle();
};
const ask = () => act(async () => store.dispatch(fetchUserFollowStatus({targetUserIds: [OTHER], type: 'user'})));
const toasts = () => (showToast as jest.Mock).mock.calls.map(([{text, type}]) => [text, type]);
const sent = () => backend.control.calls().map(({func}) => func);

test('a press follows or unfollows a user, and the button shows whether both follow each other', async () => {
  backend.db.create('Follow', {follower: OTHER, followee: ME});
  await ask();
  const handleFollowCallback = jest.fn();
  show({followeeId: OTHER, handleFollowCallback});
  await press('关注');
  expect(backend.db.first('Follow', {follower: ME, followee: OTHER})).toBeDefined();
  await press('相互关注');
  expect(backend.db.first('Follow', {follower: ME, followee: OTHER})).toBeUndefined();
  expect(await screen.findByText('关注')).toBeTruthy();
  expect(handleFollowCallback.mock.calls).toEqual([[true], [false]]);
  expect(toasts()).toEqual([
    [expect.stringMatching(/^关注成功/), 'success'],
    ['取消关注成功！', 'success'],
  ]);
});

test('a press follows or unfollows a group', async () => {
  show({followeeId: COLUMN, type: 'group', isSingle: true});
  await press('关注');
  // the button ignores a quick second tap, which isn't meant to unfollow
  fireEvent.press(await screen.findByText('已关注'));
  await settle();
  expect(callsOf(backend, 'wexaUnfollowGroup')).toEqual([]);
  await press('已关注');
  expect(await screen.findByText('关注')).toBeTruthy();
  expect(toasts()).toEqual([
    ['关注成功', 'success'],
    ['取消关注成功！', 'success'],
  ]);
});

test.each([
  ['an existing follow stays', true, []],
  ['otherwise the user is followed', false, ['wexaFollow']],
])('while the follow status is unknown, a press on "关注" fetches it first: %s', async (_name, isFollowed, changes) => {
  if (isFollowed) backend.db.create('Follow', {follower: ME, followee: OTHER});
  show({followeeId: OTHER});
  const before = sent().length;
  await press('关注');
  // a quick second tap doesn't undo the follow
  fireEvent.press(await screen.findByText('已关注'));
  await settle();
  expect(screen.getByText('已关注')).toBeTruthy();
  expect(sent().slice(before)).toEqual(['wexaFetchUserFollowStatus', ...changes]);
});

test('a press hides the label while the follow status is fetched; if that fails, the label returns', async () => {
  const arrive = delayResponse(backend, {func: 'wexaFetchUserFollowStatus', error: {code: 1, message: '不行'}});
  show({followeeId: OTHER});
  await press('关注');
  expect(screen.queryByText('关注')).toBeNull();
  await arrive();
  expect(screen.getByText('关注')).toBeTruthy();
});

test('"点击重新加载" on the page also fetches a follow status that failed to load', async () => {
  backend.db.create('Follow', {follower: ME, followee: OTHER});
  backend.control.answer({func: 'wexaFetchUserFollowStatus', error: {code: 1, message: '不行'}, times: 1});
  render(
    <Provider store={store as any}>
      <FollowButton followeeId={OTHER} isSingle />
      <Reload />
    </Provider>,
  );
  await settle();
  expect(screen.getByText('关注')).toBeTruthy();
  await press('点击重新加载');
  expect(await screen.findByText('已关注')).toBeTruthy();
});

test('several quick presses follow a user only once', async () => {
  await ask();
  show({followeeId: OTHER});
  await act(async () => {
    for (let times = 0; times < 3; times += 1) fireEvent.press(screen.getByText('关注'));
  });
  await settle();
  expect(callsOf(backend, 'wexaFollow')).toHaveLength(1);
  expect(await screen.findByText('已关注')).toBeTruthy();
});

test('a failed follow shows an error and changes nothing', async () => {
  await ask();
  backend.control.answer({func: 'wexaFollow', error: {code: 403, message: '不行'}, times: 1});
  const handleFollowCallback = jest.fn();
  show({followeeId: OTHER, handleFollowCallback});
  await press('关注');
  await waitFor(() => expect(toasts()).toEqual([['关注失败！', undefined]]));
  expect(handleFollowCallback).not.toHaveBeenCalled();
  await press('关注');
  expect(await screen.findByText('已关注')).toBeTruthy();
});

test.each([
  ['not answered', '已关注', [['关注成功', 'success']]],
  ['not sent', '关注', [['网络错误', undefined]]],
] as const)('after a request that was %s, the button shows "%s"', async (trouble, label, shown) => {
  await ask();
  show({followeeId: OTHER});
  failNextCall(backend, 'wexaFollow', trouble);
  await press('关注');
  expect(await screen.findByText(label)).toBeTruthy();
  expect(toasts()).toEqual(shown);
});

test('only a button with `isSingle` fetches its status, users can’t follow themselves, and `handleOnPress` can stop a press', async () => {
  const before = sent().length;
  show({followeeId: OTHER, handleOnPress: () => false});
  await press('关注');
  expect(show({followeeId: ME, isSingle: true}).toJSON()).toBeNull();
  expect(show({isSingle: true}).toJSON()).toBeNull();
  expect(sent().slice(before)).toEqual([]);
  show({followeeId: COLUMN, type: 'group', isSingle: true});
  await settle();
  expect(sent().slice(before)).toEqual(['wexaFetchUserFollowStatus']);
});

test('a visitor who presses the button gets to the login', async () => {
  await store.dispatch(logOut());
  const before = sent().length;
  show({followeeId: OTHER});
  await press('关注');
  expect((open as unknown as jest.Mock).mock.calls).toEqual([['LOGIN_VIEW']]);
  expect(sent().slice(before)).toEqual([]);
});
