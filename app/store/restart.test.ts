/** @jest-environment node */
import * as SecureStore from 'expo-secure-store';
import storage from 'expo-sqlite/kv-store';
import AV from 'leancloud-storage/core';
import {AppState} from 'react-native';
import {markUserActive} from '@/app/platform/userActivity';
import {purgeCacheData, setStore} from '@/app/services/currentStore';
import {createTestBackend, settle, until} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {Feed} from '@/packages/content/model/records/feed/Feed';
import {msgStatus, msgTypes} from '@/packages/messaging/MessengerConstants';
import {Conversation} from '@/packages/messaging/records/Conversation';
import {Message, type MsgStatus} from '@/packages/messaging/records/Message';
import {loginWithPwd, loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {activeUserAndToken, activeUserId, getVerifyTokenResult} from '@/packages/user/selectors/session';
import {createAppStore} from './createAppStore';
import {AppPersistSetup} from './persistSetup';

const {texts} = storage as unknown as {texts: Map<string, string>};
const {secrets} = SecureStore as unknown as {secrets: Map<string, string>};

type Backend = Awaited<ReturnType<typeof createTestBackend>>;
let backend: Backend;

const flushes: (() => Promise<boolean>)[] = [];

/** Starts the app without screens. */
async function run() {
  Object.assign(AV.User, {_currentUser: null, _currentUserMatchesDisk: true});
  const store = createAppStore();
  setStore(store);
  const persistence = AppPersistSetup(store);
  flushes.push(persistence.flush);
  await persistence.restored;
  return {store, state: store.getState, ...persistence};
}

const account = {username: '13800000001', password: 'wexa1234'};
const kept = ({token, activeUser}: {token?: string; activeUser?: string}) => [`${token} ${activeUser}`];

beforeEach(async () => {
  texts.clear();
  secrets.clear();
  backend = await createTestBackend();
});

// failed saves are tried again without end, and would run on in the next test
afterEach(async () => {
  jest.restoreAllMocks();
  await Promise.all(flushes.splice(0).map(flush => flush()));
});

test('a user stays signed in after a restart, and the token is only in the secure storage', async () => {
  const first = await run();
  await first.store.dispatch(loginWithPwd(account));
  const {token, activeUser} = activeUserAndToken(first.state());
  await first.flush();
  expect(JSON.parse(texts.get('wexa_prod:user')!).activeUser).toBe(activeUser);
  expect([...secrets.values()]).toEqual(kept({token, activeUser}));
  expect([...texts.values()].join()).not.toContain(token);

  const second = await run();
  expect(activeUserAndToken(second.state())).toMatchObject({token, activeUser});
  // the first requests use the restored session
  await until(() =>
    backend.control.calls().some(({func, userId}) => func === 'wexaGetUserPermissions' && userId === activeUser),
  );
});

test('a token that the backend refuses ends the session; an unreachable backend does not', async () => {
  const first = await run();
  await first.store.dispatch(loginWithPwd(account));
  await first.flush();

  backend.control.answer({func: 'GET /users/me', error: {code: 1, message: 'offline'}, times: 1});
  const offline = await run();
  await until(() => backend.control.calls().some(({func}) => func === 'GET /users/me'));
  expect(activeUserId(offline.state())).toBeTruthy();

  backend.control.answer({func: 'GET /users/me', error: {code: 211, message: 'dead'}, times: 1});
  const refused = await run();
  await until(() => !activeUserId(refused.state()));
  expect(getVerifyTokenResult(refused.state())).toBe('fail');
  await refused.flush();
  expect(secrets.size).toBe(0);
});

test('a token that can’t be read at the start is read again; meanwhile nobody is signed out', async () => {
  const first = await run();
  await first.store.dispatch(loginWithPwd(account));
  const session = activeUserAndToken(first.state());
  await first.flush();

  const asked = () => backend.control.calls().map(({func}) => func);
  const read = jest.spyOn(SecureStore, 'getItemAsync').mockRejectedValue(new Error('locked'));
  const appState = jest.spyOn(AppState, 'addEventListener');
  const before = asked().length;
  const {state, flush} = await run();
  await until(() => read.mock.calls.length === 2);
  await flush();
  expect(activeUserId(state())).toBe(session.activeUser);
  expect([...secrets.values()]).toEqual(kept(session));
  expect(asked().slice(before)).not.toContain('GET /users/me');

  read.mockRestore();
  for (const [, listener] of appState.mock.calls) listener('active');
  await until(() => activeUserAndToken(state()).token === session.token);
  await until(() => asked().slice(before).includes('GET /users/me'));
  expect(activeUserId(state())).toBe(session.activeUser);

  await flush();
  secrets.clear();
  const without = await run();
  await until(() => !activeUserId(without.state()));
});

test('a session that a full device couldn’t save is never mixed up with the last user’s', async () => {
  const first = await run();
  await first.store.dispatch(loginWithPwd(account));
  await first.flush();
  jest.spyOn(storage, 'setItemAsync').mockRejectedValue(new Error('full'));
  await first.store.dispatch(logOut());
  await first.store.dispatch(loginWithPwd({...account, username: '13800000002'}));
  const {token} = activeUserAndToken(first.state());
  await first.flush();

  const {state} = await run();
  expect(activeUserAndToken(state()).token).not.toBe(token);
  await until(() => !activeUserId(state()));
});

test('nothing is saved before the restore has finished, and slices that can’t be read count as never saved', async () => {
  texts.set('wexa_prod:user', '{"activeUser":');
  texts.set('wexa_prod:guide', 'nonsense');
  texts.set('wexa_prod:LOG', '{"entries":[{"at":"2026-01-01","level":"error","message":"昨天："}]}');
  secrets.set('wexa.session', 'kept');
  const store = createAppStore();
  const {restored, flush} = AppPersistSetup(store);
  store.dispatch({type: 'UPDATE_THIRD_APP_INSTALLED', payload: {thirdAppInstalled: {isInstallQQ: '1'}}});
  expect(secrets.get('wexa.session')).toBe('kept');
  await restored;
  expect(store.getState().LOG.entries[0].message).toBe('昨天：');
  await flush();
});

test('a failed save is tried again without content that can be fetched again', async () => {
  const {store, flush} = await run();
  const set = jest.spyOn(storage, 'setItemAsync');
  set.mockRejectedValueOnce(new Error('full'));
  store.dispatch({type: 'UPDATE_THIRD_APP_INSTALLED', payload: {thirdAppInstalled: {isInstallQQ: '1'}}});
  await flush();
  expect(JSON.parse(texts.get('wexa_prod:config')!).thirdAppInstalled).toEqual({isInstallQQ: '1'});
  set.mockRestore();
});

test('a slice that can’t be saved is logged once, and the others are saved', async () => {
  const {store, state, flush} = await run();
  const save = storage.setItemAsync;
  const set = jest.spyOn(storage, 'setItemAsync').mockImplementation(async (key, value) => {
    if (key === 'wexa_prod:config') throw new Error('full');
    return save(key, value);
  });
  store.dispatch({type: 'UPDATE_THIRD_APP_INSTALLED', payload: {thirdAppInstalled: {isInstallQQ: '1'}}});
  for (let times = 0; times < 4; times += 1) await flush();
  expect(state().LOG.entries).toEqual([expect.not.objectContaining({times: expect.anything()})]);
  expect(JSON.parse(texts.get('wexa_prod:LOG')!)).toEqual(state().LOG);
  set.mockRestore();
});

test('a slice that can’t be saved doesn’t keep others from being saved later', async () => {
  const {store} = await run();
  jest.useFakeTimers();
  const save = storage.setItemAsync;
  const set = jest.spyOn(storage, 'setItemAsync').mockImplementation(async (key, value) => {
    if (key === 'wexa_prod:config') throw new Error('full');
    return save(key, value);
  });
  store.dispatch({type: 'UPDATE_THIRD_APP_INSTALLED', payload: {thirdAppInstalled: {isInstallQQ: '1'}}});
  store.dispatch(action('ADD_FEEDLIST_DATAS', {feeds: [new Feed({id: 'f1', title: '桂花'})]}));
  await jest.advanceTimersByTimeAsync(12_000);
  jest.useRealTimers();
  expect(texts.get('wexa_prod:feed')).toContain('桂花');
  expect(set.mock.calls.filter(([key]) => key === 'wexa_prod:config').length).toBeLessThan(10);
});

const said = (id: string, status: MsgStatus) => ({
  message: new Message({id, conversation: 'c1', type: msgTypes.MSG_TEXT, text: '你好', status}),
  conversation: new Conversation({id: 'c1', convType: 1}),
  activeUser: 'u1',
});

test('a received message is saved when the screen isn’t in use, a written one at once', async () => {
  const {store, flush} = await run();
  await flush();
  jest.useFakeTimers();
  const saved = () =>
    Object.keys(JSON.parse(texts.get('wexa_prod:REALTIME') ?? '{}').messageByUserId?.u1?.msgById ?? {});
  store.dispatch(action('ON_MESSAGE_RECEIVED', said('came', msgStatus.MSG_SEND_SUCCESSED)));
  await jest.advanceTimersByTimeAsync(4000);
  markUserActive();
  await jest.advanceTimersByTimeAsync(4000);
  expect(saved()).toEqual([]);
  await jest.advanceTimersByTimeAsync(4000);
  expect(saved()).toEqual(['came']);
  store.dispatch(action('ON_MESSAGE_CREATED', said('written', msgStatus.MSG_SENDING)));
  await jest.advanceTimersByTimeAsync(400);
  jest.useRealTimers();
  expect(saved()).toEqual(['came', 'written']);
});

test('a phone merges with the saved messages only if it couldn’t read them at the start', async () => {
  const name = 'wexa_prod:REALTIME';
  const say = async ({store, flush}: Awaited<ReturnType<typeof run>>, id: string) => {
    store.dispatch(action('ON_MESSAGE_CREATED', said(id, msgStatus.MSG_SENDING)));
    await flush();
  };
  const first = await run();
  const read = jest.spyOn(storage, 'getItemAsync');
  await say(first, 'one');
  await say(first, 'two');
  expect(read.mock.calls.flat()).not.toContain(name);

  read.mockImplementation(async key => {
    if (key === name) throw new Error('closed');
    return texts.get(key) ?? null;
  });
  const second = await run();
  read.mockRestore();
  await say(second, 'three');
  await say(second, 'four');
  const {msgById} = JSON.parse(texts.get(name)!).messageByUserId.u1;
  expect(Object.keys(msgById).sort()).toEqual(['four', 'one', 'three', 'two']);
});

test('a user’s page data survives a restart and is deleted when he signs out', async () => {
  const first = await run();
  await first.store.dispatch(loginWithPwd(account));
  texts.set('wexa_local_storage_prod:page', '{}');
  await first.flush();
  const {store} = await run();
  await until(() => backend.control.calls().some(({func}) => func === 'wexaGetUserPermissions'));
  expect(texts.has('wexa_local_storage_prod:page')).toBe(true);
  await store.dispatch(logOut());
  await until(() => !texts.has('wexa_local_storage_prod:page'));
});

test('clearing the cache signs out and keeps the configuration, the log and the guides', async () => {
  const {store, state} = await run();
  await store.dispatch(loginWithPwd(account));
  const {config, LOG, guide} = state();
  purgeCacheData();
  expect(activeUserId(state())).toBeUndefined();
  expect(state()).toMatchObject({});
  expect([state().config, state().LOG, state().guide]).toEqual([config, LOG, guide]);
});

test('a response that arrives during the restore is saved, too', async () => {
  const read = jest.spyOn(storage, 'getAllKeysAsync').mockImplementationOnce(async () => {
    await settle();
    return [];
  });
  const {flush, state} = await run();
  expect(read).toHaveBeenCalled();
  expect(state().config.mainPage).toBeTruthy();
  await flush();
  expect(texts.get('wexa_prod:config')).toContain('mainPage');
});

test('with two users in two windows, signing out ends only one’s own session', async () => {
  const one = await run();
  await one.store.dispatch(loginWithPwd(account));
  await one.flush();
  const other = await run();
  await other.store.dispatch(loginWithPwd({...account, username: '13800000002'}));
  await other.flush();
  const theirs = activeUserAndToken(other.state());

  const mine = activeUserAndToken(one.state());
  await one.store.dispatch(logOut());
  await one.flush();
  expect([...secrets.values()]).toEqual(kept(theirs));
  expect(activeUserAndToken((await run()).state())).toEqual(theirs);

  // some backends return the same token at the next login
  await one.store.dispatch(loginWithSessionToken({token: mine.token!}));
  await one.flush();
  expect(activeUserAndToken((await run()).state())).toEqual(mine);

  const third = await run();
  await third.store.dispatch(logOut());
  await third.flush();
  await other.store.dispatch(logOut());
  await other.flush();
  expect(activeUserId((await run()).state())).toBeUndefined();
  expect(secrets.size).toBe(0);
});
