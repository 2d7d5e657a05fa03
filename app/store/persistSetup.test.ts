/** @jest-environment node */
import {markUserActive} from '@/app/platform/userActivity';
import {getStore, setStore} from '@/app/services/currentStore';
import type {Backend} from '@/backend/backend';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {runWithMessaging} from '@/packages/messaging/runWithMessaging';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import {activeUserInfo} from '@/packages/user/selectors/session';
import {createAppStore} from './createAppStore';
import {restoreFromPersistence} from './persistSetup';

jest.mock('@/packages/messaging/runWithMessaging', () => ({runWithMessaging: jest.fn(async () => true)}));

const pass = (time: number) => jest.advanceTimersByTimeAsync(time);

let backend: Backend;

beforeEach(async () => {
  (runWithMessaging as jest.Mock).mockClear();
  backend = await createTestBackend();
  const store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  jest.useFakeTimers();
  store.dispatch(restoreFromPersistence());
});
afterEach(() => jest.useRealTimers());

test('the messaging connection opens after the splash screen, and is tried again if its code couldn’t be loaded', async () => {
  (runWithMessaging as jest.Mock).mockResolvedValueOnce(false);
  await pass(3900);
  expect(backend.control.calls().some(({func}) => func === 'wexaFetchUserTimelineDatas')).toBe(true);
  expect(runWithMessaging).not.toHaveBeenCalled();
  await pass(200);
  expect(runWithMessaging).toHaveBeenCalledTimes(1);
  await pass(3100);
  expect(runWithMessaging).toHaveBeenCalledTimes(2);
});

test.each([
  ['until the user pauses', 1000, 2700, 3300],
  ['but for five seconds at most', 20_000, 4900, 5400],
])('the messaging connection waits while the screen is in use, %s', async (_what, inUse, notBefore, within) => {
  await pass(3900);
  markUserActive();
  const moving = setInterval(markUserActive, 100);
  setTimeout(() => clearInterval(moving), inUse);
  await pass(notBefore);
  expect(runWithMessaging).not.toHaveBeenCalled();
  await pass(within - notBefore);
  expect(runWithMessaging).toHaveBeenCalledTimes(1);
  clearInterval(moving);
});

test('a refused session doesn’t sign out a user who signs in while the messaging code is still loading', async () => {
  const {dispatch, getState} = getStore();
  const closeRealtimeClient = jest.fn(() => ({type: 'CLOSE'}));
  (runWithMessaging as jest.Mock).mockImplementationOnce(async work => {
    await dispatch(logOut());
    await dispatch(loginWithPwd({username: '13800000002', password: 'wexa1234'}));
    await work({closeRealtimeClient});
    return true;
  });
  backend.control.answer({func: 'GET /users/me', error: {code: 211, message: 'ended'}, times: 1});
  dispatch(restoreFromPersistence());
  await pass(1000);
  expect(runWithMessaging).toHaveBeenCalledTimes(1);
  expect(activeUserInfo(getState()).nickname).toBe('沈砚秋');
  expect(closeRealtimeClient).not.toHaveBeenCalled();
});
