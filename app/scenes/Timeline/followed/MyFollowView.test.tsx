import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import MyFollowView from './MyFollowView';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const ME = idFromName('林小满');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent('林小满'));
  for (const table of ['Follow', 'GroupFollow'] as const) {
    for (const {objectId} of backend.db.find(table, {})) backend.db.remove(table, objectId);
  }
});

test.each([
  ['Follow', idFromName('许多多'), 'wexaUnfollow'],
  ['GroupFollow', groupId('海边来信'), 'wexaUnfollowGroup'],
] as const)('the user’s own list needs no follow status, and a tap unfollows: %s', async (table, followee, ends) => {
  backend.db.create(table, (table === 'Follow' ? {follower: ME, followee} : {user: ME, group: followee}) as any);
  backend.control.answer({func: 'wexaFetchUserFollowStatus', error: {code: 1, message: '不行'}, times: 9});
  render(
    <Provider store={store as any}>
      <MyFollowView title="关注" userId={ME} activeUserId={ME} />
    </Provider>,
  );
  await settle();
  fireEvent.press(screen.getByText('已关注', {includeHiddenElements: true}));
  await settle();
  expect(callsOf(backend, ends)).toHaveLength(1);
  expect(screen.queryByText('已关注', {includeHiddenElements: true})).toBeNull();
});

test.each([
  ['users', '_User', {}, 'Follow', 23],
  ['columns', 'Group', {subType: 'interest'}, 'GroupFollow', 25],
] as const)('unfollowing rows does not hide others on the next page: %s', async (_, table, kind, follows, count) => {
  const ids = backend.db
    .find(table, kind as any)
    .map(({objectId}) => objectId)
    .filter(id => id !== ME)
    .slice(0, count);
  for (const id of ids) {
    const row = follows === 'Follow' ? {follower: ME, followee: id} : {user: ME, group: id};
    backend.db.create(follows, row as any);
  }
  render(
    <Provider store={store as any}>
      <MyFollowView title="关注" userId={ME} activeUserId={ME} />
    </Provider>,
  );
  await settle();
  const list = () => screen.UNSAFE_getByType(RefreshListView).props;
  const shown = () => [...list().data!].map((row: any) => row.id ?? row.userInfo.id);
  const first = shown();
  for (const button of screen.getAllByText('已关注', {includeHiddenElements: true}).slice(0, 3)) {
    fireEvent.press(button);
  }
  await settle();
  while (list().hasMoreDatas) {
    const before = shown().length;
    await act(async () => list().loadMoreDatas!());
    await settle();
    if (shown().length === before) break;
  }
  expect(shown().slice(0, first.length)).toEqual(first);
  expect(shown().sort()).toEqual([...ids].sort());
  expect(list().hasMoreDatas).toBe(false);
});
