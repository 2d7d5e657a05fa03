/** @jest-environment node */
import {hideDialog, showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {secureStore} from '@/app/platform/secureStore';
import {currentScene, open} from '@/app/router';
import {type AppStore, setStore} from '@/app/services/currentStore';
import type {Backend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {endSessions, openSession} from '@/backend/people/sessions';
import {holdBack, refusal, settle, testBackend} from '@/backend/testBackend';
import {onSessionMissed, runCloudFunc} from '@/packages/common/cloud/run';
import {loginWithPwd, loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {createAppStore} from './createAppStore';
import {checkAtStart, checkRefusal, leaveToo} from './sessionCheck';

jest.mock('@/packages/messaging/withLine', () => ({withLine: async () => true}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn(), hideDialog: jest.fn()}));
jest.mock('@/app/components/overlays/whileLoading', () => ({whileLoading: (work: unknown) => work}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: jest.fn()}));

const ME = idOf('林小满');
const EXPIRED = '登陆信息已过期，请重新登陆';
const ENDED = {func: 'GET /users/me', error: {code: 211, message: 'ended'}};

let backend: Backend;
let store: AppStore;

const logIn = () => store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
const checks = () => backend.control.calls().filter(({func}) => func === 'GET /users/me').length;

/** What a page asks when it opens. */
async function ask() {
  const answers = [1, 2].map(() => refusal(runCloudFunc('wexaFetchUserBindedInfo', {})));
  const [code] = await Promise.all(answers);
  await settle();
  return code;
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.mocked(currentScene).mockReturnValue(undefined);
  backend = await testBackend();
  store = createAppStore();
  setStore(store);
  onSessionMissed(() => store.dispatch(checkRefusal()));
  await logIn();
});

test.each([
  ['changed his password elsewhere', () => endSessions(backend.db, ME)],
  ['was frozen', () => backend.db.update('_User', ME, {frozen: true})],
])('who %s is told so once, and can sign in again', async (_what, end) => {
  end();
  expect(await ask()).toBe(206);
  expect(checks()).toBe(1);
  await ask();
  expect(jest.mocked(showDialog).mock.calls).toEqual([
    [expect.objectContaining({bodyText: EXPIRED, outlivesPage: true})],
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

test('who has signed in again in another window goes on with that session', async () => {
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

test('nobody else is told', async () => {
  backend.control.answer({func: 'wexaFetchUserBindedInfo', error: {code: 206, message: '请先登录'}, times: 2});
  await ask();
  expect(checks()).toBe(1);

  endSessions(backend.db, ME);
  jest.mocked(currentScene).mockReturnValue({key: 'FINDPASSWORD_STEP_THREE_VIEW', id: 's'});
  await ask();
  expect(checks()).toBe(1);

  jest.mocked(currentScene).mockReturnValue(undefined);
  const arrive = holdBack(backend, ENDED);
  const asked = ask();
  await store.dispatch(logOut());
  await asked;
  await arrive();
  await ask();
  expect(showDialog).not.toHaveBeenCalled();
});

test('the start asks alone, and says that it ended a session', async () => {
  endSessions(backend.db, ME);
  const arrive = holdBack(backend, ENDED);
  const checked = store.dispatch(checkAtStart(activeUserAndToken(store.getState()), Promise.resolve()));
  await ask();
  expect(checks()).toBe(1);
  await arrive();
  await checked;
  expect(showToast).toHaveBeenCalledWith({text: EXPIRED});
  expect(showDialog).not.toHaveBeenCalled();
});

test('who left with another window hears of the end of his next session, also when that has the same token', async () => {
  const {token = ''} = activeUserAndToken(store.getState());
  await store.dispatch(leaveToo(ME));
  expect(activeUserId(store.getState())).toBeUndefined();
  await store.dispatch(loginWithSessionToken({token}));
  endSessions(backend.db, ME);
  await ask();
  expect(showDialog).toHaveBeenCalledTimes(1);
});

test('who leaves with another window finds no question about the session that a new password ended', async () => {
  endSessions(backend.db, ME);
  await ask();
  await store.dispatch(leaveToo(ME));
  expect([showDialog, hideDialog].map(each => jest.mocked(each).mock.calls.length)).toEqual([1, 1]);

  await logIn();
  endSessions(backend.db, ME);
  const arrive = holdBack(backend, ENDED);
  await ask();
  await Promise.all([store.dispatch(leaveToo(ME)), arrive()]);
  expect(showDialog).toHaveBeenCalledTimes(1);
});

test('who is back in the other window isn’t asked here while this one takes up his new session', async () => {
  endSessions(backend.db, ME);
  const token = openSession(backend.db, ME);
  await keyValueStore.set(`${PERSIST_KEY_PREFIX}user`, JSON.stringify({savedFor: ME, loginSessionKey: 'next'}));
  await secureStore.set(token, ME);
  const follow = jest.spyOn(secureStore, 'get').mockImplementation(async () => {
    await ask();
    return token;
  });
  await store.dispatch(leaveToo(ME));
  expect([follow.mock.calls.length, activeUserAndToken(store.getState()).token]).toEqual([1, token]);
  expect(showDialog).not.toHaveBeenCalled();
  follow.mockRestore();
  await secureStore.remove();
  await keyValueStore.remove([`${PERSIST_KEY_PREFIX}user`]);
});
