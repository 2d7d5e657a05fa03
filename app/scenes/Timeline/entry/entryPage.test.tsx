import '@/app/cells';
import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import TimelineDetailView from './TimelineDetailView';

const mockScene = {key: 'TIME_LINE_DETAIL', id: 's1', isShowing: () => true};
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheetWith: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  popIfShowing: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  useIsShowing: () => true,
}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

async function show(nickname: string) {
  const userId = idFromName(nickname);
  const entry = backend.db.find('Status', {inboxType: 'timeline'}).find(({source}) => source === idFromName('许多多'))!;
  const said = {parentId: entry.objectId, parentType: 'status', rootId: entry.objectId, rootType: 'status'} as const;
  backend.db.create('Comment', {
    ...said,
    creator: idFromName('唐果'),
    text: '不该在这里的话',
    abstract: '',
    atUsers: [],
  });
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserPermissions({userId}));
  render(
    <Provider store={store as any}>
      <TimelineDetailView statusId={entry.objectId} />
    </Provider>,
  );
  await settle();
}

beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  store = createAppStore();
});

test('a comment that a moderator deletes disappears, and the count shrinks', async () => {
  await show('站长老周');
  const count = Number.parseInt(screen.getByText(/条评论$/).props.children, 10);
  fireEvent.press(screen.getByText('不该在这里的话'));
  const entries = jest.mocked(openActionSheetWith).mock.lastCall![0] as [string, () => unknown][];
  await act(async () => void entries.find(([text]) => text === '删除')![1]());
  await settle();
  expect(screen.queryByText('不该在这里的话')).toBeNull();
  expect(screen.getByText(`${count - 1}条评论`)).toBeTruthy();
});
