/** @jest-environment node */
import {noteUse} from '@/app/platform/inUse';
import {getStore, setStore} from '@/app/services/currentStore';
import type {Backend} from '@/backend/backend';
import {testBackend} from '@/backend/testBackend';
import {withLine} from '@/packages/messaging/withLine';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import {activeUserInfo} from '@/packages/user/selectors/session';
import {createAppStore} from './createAppStore';
import {restoreFromPersistence} from './persistSetup';

jest.mock('@/packages/messaging/withLine', () => ({withLine: jest.fn(async () => true)}));

const pass = (time: number) => jest.advanceTimersByTimeAsync(time);

let backend: Backend;

beforeEach(async () => {
  (withLine as jest.Mock).mockClear();
  backend = await testBackend();
  const store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  jest.useFakeTimers();
  store.dispatch(restoreFromPersistence());
});
afterEach(() => jest.useRealTimers());

test('the line of messages comes after the launch picture, and asks again for code that did not come', async () => {
  (withLine as jest.Mock).mockResolvedValueOnce(false);
  await pass(3900);
  expect(backend.control.calls().some(({func}) => func === 'wexaFetchUserTimelineDatas')).toBe(true);
  expect(withLine).not.toHaveBeenCalled();
  await pass(200);
  expect(withLine).toHaveBeenCalledTimes(1);
  await pass(3100);
  expect(withLine).toHaveBeenCalledTimes(2);
});

test.each([
  ['until somebody rests', 1000, 2700, 3300],
  ['but not for ever', 20_000, 4900, 5400],
])('the line of messages waits while the screen is in use, %s', async (_what, inUse, notBefore, within) => {
  await pass(3900);
  noteUse();
  const moving = setInterval(noteUse, 100);
  setTimeout(() => clearInterval(moving), inUse);
  await pass(notBefore);
  expect(withLine).not.toHaveBeenCalled();
  await pass(within - notBefore);
  expect(withLine).toHaveBeenCalledTimes(1);
  clearInterval(moving);
});

test('a refused session ends nobody else’s who signs in while the code of the line comes', async () => {
  const {dispatch, getState} = getStore();
  const closeRealtimeClient = jest.fn(() => ({type: 'CLOSE'}));
  (withLine as jest.Mock).mockImplementationOnce(async work => {
    await dispatch(logOut());
    await dispatch(loginWithPwd({username: '13800000002', password: 'wexa1234'}));
    await work({closeRealtimeClient});
    return true;
  });
  backend.control.answer({func: 'GET /users/me', error: {code: 211, message: 'ended'}, times: 1});
  dispatch(restoreFromPersistence());
  await pass(1000);
  expect(withLine).toHaveBeenCalledTimes(1);
  expect(activeUserInfo(getState()).nickname).toBe('沈砚秋');
  expect(closeRealtimeClient).not.toHaveBeenCalled();
});
