/** @jest-environment node */
import {hideDialog, showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {secureStore} from '@/app/platform/secureStore';
import {currentScene, open} from '@/app/router';
import {type AppStore, setStore} from '@/app/services/currentStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {endSessions, openSession} from '@/backend/people/sessions';
import {createTestBackend, delayResponse, refusalCode, settle} from '@/backend/testBackend.fixture';
import {onSessionRefused, runCloudFunc} from '@/packages/common/cloud/run';
import {loginWithPwd, loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {createAppStore} from './createAppStore';
import {checkRefusedSession, checkSessionAtStart, signOutLikeOtherWindow} from './sessionCheck';

jest.mock('@/packages/messaging/runWithMessaging', () => ({runWithMessaging: async () => true}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn(), hideDialog: jest.fn()}));
jest.mock('@/app/components/overlays/withLoadingOverlay', () => ({withLoadingOverlay: (work: unknown) => work}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: jest.fn()}));

const ME = idFromName('林小满');
const EXPIRED = '登陆信息已过期，请重新登陆';
const ENDED = {func: 'GET /users/me', error: {code: 211, message: 'ended'}};

let backend: Backend;
let store: AppStore;

const logIn = () => store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
const checks = () => backend.control.calls().filter(({func}) => func === 'GET /users/me').length;

/** Sends two requests, as a page does when it opens; returns the error code. */
async function ask() {
  const answers = [1, 2].map(() => refusalCode(runCloudFunc('wexaFetchUserBindedInfo', {})));
  const [code] = await Promise.all(answers);
  await settle();
  return code;
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.mocked(currentScene).mockReturnValue(undefined);
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  onSessionRefused(() => store.dispatch(checkRefusedSession()));
  await logIn();
});

test.each([
  ['changed his password elsewhere', () => endSessions(backend.db, ME)],
  ['was frozen', () => backend.db.update('_User', ME, {frozen: true})],
])('a user who %s is told so once, and can sign in again', async (_what, end) => {
  end();
  expect(await ask()).toBe(206);
  expect(checks()).toBe(1);
  await ask();
  expect(jest.mocked(showDialog).mock.calls).toEqual([
    [expect.objectContaining({bodyText: EXPIRED, staysOnPageChange: true})],
  ]);
  expect(activeUserId(store.getState())).toBe(ME);

  jest.mocked(showDialog).mock.calls[0][0]!.onConfirm!();
  await settle();
  expect(activeUserId(store.getState())).toBeUndefined();
  expect(jest.mocked(open).mock.calls).toEqual([['HOME_TABS', {type: 'reset'}], ['LOGIN_VIEW']]);

  backend.db.update('_User', ME, {frozen: false});
  await logIn();
  endSessions(backend.db, ME);
  await ask();
  expect(showDialog).toHaveBeenCalledTimes(2);
});

test('a user who has signed in again in another window continues with that session', async () => {
  endSessions(backend.db, ME);
  await ask();
  const token = openSession(backend.db, ME);
  await secureStore.set(token, ME);
  jest.mocked(showDialog).mock.calls[0][0]!.onConfirm!();
  await settle();
  expect(activeUserAndToken(store.getState())).toEqual({activeUser: ME, token});
  expect(open).not.toHaveBeenCalled();
  await secureStore.remove();
});

test('the dialog doesn’t open for a valid session, during a password reset or after a sign-out', async () => {
  backend.control.answer({func: 'wexaFetchUserBindedInfo', error: {code: 206, message: '请先登录'}, times: 2});
  await ask();
  expect(checks()).toBe(1);

  endSessions(backend.db, ME);
  jest.mocked(currentScene).mockReturnValue({key: 'FINDPASSWORD_STEP_THREE_VIEW', id: 's'});
  await ask();
  expect(checks()).toBe(1);

  jest.mocked(currentScene).mockReturnValue(undefined);
  const arrive = delayResponse(backend, ENDED);
  const asked = ask();
  await store.dispatch(logOut());
  await asked;
  await arrive();
  await ask();
  expect(showDialog).not.toHaveBeenCalled();
});

test('the start checks the session once, and a toast says that it has ended', async () => {
  endSessions(backend.db, ME);
  const arrive = delayResponse(backend, ENDED);
  const checked = store.dispatch(checkSessionAtStart(activeUserAndToken(store.getState()), Promise.resolve()));
  await ask();
  expect(checks()).toBe(1);
  await arrive();
  await checked;
  expect(showToast).toHaveBeenCalledWith({text: EXPIRED});
  expect(showDialog).not.toHaveBeenCalled();
});

test('after a sign-out in another window the end of the next session is reported, even if the token is the same', async () => {
  const {token = ''} = activeUserAndToken(store.getState());
  await store.dispatch(signOutLikeOtherWindow(ME));
  expect(activeUserId(store.getState())).toBeUndefined();
  await store.dispatch(loginWithSessionToken({token}));
  endSessions(backend.db, ME);
  await ask();
  expect(showDialog).toHaveBeenCalledTimes(1);
});

test('a sign-out in another window closes the dialog about the expired session', async () => {
  endSessions(backend.db, ME);
  await ask();
  await store.dispatch(signOutLikeOtherWindow(ME));
  expect([showDialog, hideDialog].map(each => jest.mocked(each).mock.calls.length)).toEqual([1, 1]);

  await logIn();
  endSessions(backend.db, ME);
  const arrive = delayResponse(backend, ENDED);
  await ask();
  await Promise.all([store.dispatch(signOutLikeOtherWindow(ME)), arrive()]);
  expect(showDialog).toHaveBeenCalledTimes(1);
});

test('no dialog opens while this window takes over a new login from another window', async () => {
  endSessions(backend.db, ME);
  const token = openSession(backend.db, ME);
  await keyValueStore.set(`${PERSIST_KEY_PREFIX}user`, JSON.stringify({savedFor: ME, loginSessionKey: 'next'}));
  await secureStore.set(token, ME);
  const follow = jest.spyOn(secureStore, 'get').mockImplementation(async () => {
    await ask();
    return token;
  });
  await store.dispatch(signOutLikeOtherWindow(ME));
  expect([follow.mock.calls.length, activeUserAndToken(store.getState()).token]).toEqual([1, token]);
  expect(showDialog).not.toHaveBeenCalled();
  follow.mockRestore();
  await secureStore.remove();
  await keyValueStore.remove([`${PERSIST_KEY_PREFIX}user`]);
});
