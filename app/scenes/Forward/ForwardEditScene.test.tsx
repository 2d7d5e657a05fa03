import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {popIfShowing} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import ForwardEditScene from './ForwardEditScene';

const mockScene = {key: 'FORWARD_EDIT', id: 's1', isShowing: () => true};
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
}));
afterEach(() => jest.useRealTimers());

test('a second press after the response, before the page has closed, forwards nothing', async () => {
  const backend = await createTestBackend();
  const store = createAppStore();
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('许多多'))}));
  render(
    <Provider store={store as any}>
      <ForwardEditScene feed={{id: feedId('外婆的秤'), title: '外婆的秤'}} />
    </Provider>,
  );
  await settle();
  jest.useFakeTimers();
  const press = () => fireEvent.press(screen.getByText('发布'));
  press();
  // wait until the response shows a message; the page closes a moment later
  for (let step = 0; step < 1000 && !jest.mocked(showToast).mock.calls.length; step++) await act(async () => undefined);
  press();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect([callsOf(backend, 'wexaRepostFeed').length, jest.mocked(popIfShowing).mock.calls]).toEqual([1, [['s1']]]);
});
