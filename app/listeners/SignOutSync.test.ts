/** @jest-environment node */
import * as SecureStore from 'expo-secure-store';
import storage from 'expo-sqlite/kv-store';
import {windows} from '@/app/platform/windows';
import {open} from '@/app/router';
import {setPersistence, setStore} from '@/app/services/currentStore';
import {saveText, storeText} from '@/app/services/textWorker';
import {createAppStore} from '@/app/store/createAppStore';
import {AppPersistSetup} from '@/app/store/persistSetup';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {createTestBackend, delayResponse, settle, until} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {deleteDraft} from '@/packages/content/actions';
import {allContents} from '@/packages/content/actions/startContent.fixture';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithPwd, loginWithSessionToken} from '@/packages/user/actions/session';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {SignOutSync} from './SignOutSync';

jest.mock('@/packages/messaging/runWithMessaging', () => ({runWithMessaging: async () => true}));
jest.mock('@/app/components/overlays/withLoadingOverlay', () => ({withLoadingOverlay: (work: unknown) => work}));
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: jest.fn()}));

const {texts} = storage as unknown as {texts: Map<string, string>};
const {secrets} = SecureStore as unknown as {secrets: Map<string, string>};
const ME = idFromName('林小满');
const NEXT = idFromName('沈砚秋');

let backend: Backend;
const models: SignOutSync[] = [];

/** Connects windows as in one browser: `announceSignOut` in one of them reaches all. */
function connectWindows() {
  const listeners = new Set<(userId: string) => void>();
  jest.spyOn(windows, 'onSignOut').mockImplementation(listener => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  });
  return jest.spyOn(windows, 'announceSignOut').mockImplementation(userId => {
    for (const listener of listeners) listener(userId);
  });
}

async function openWindow() {
  const store = createAppStore();
  setStore(store);
  const saving = AppPersistSetup(store);
  setPersistence(saving);
  models.push(new SignOutSync(store));
  await saving.restored;
  return {...saving, store, state: store.getState};
}

const text: Parameters<typeof storeText>[0] = {
  ...{textId: 'one', feedId: 'one', platform: 'android', feedType: 'article', operType: 'create'},
  ...{title: '桂花', content: '一', abstract: '一', wordCount: 1, images: []},
  ...{category: '', tags: [], ctrbTags: [], privacy: false, isGlobal: false},
};

beforeEach(async () => {
  texts.clear();
  secrets.clear();
  jest.mocked(open).mockClear();
  backend = await createTestBackend();
});
afterEach(() => {
  for (const model of models.splice(0)) model.removeModel();
  jest.restoreAllMocks();
});

test.each([
  ['nobody signs in', undefined, false],
  ['nobody signs in, and the save is refused', undefined, true],
  ['the same user signs in again', ME, false],
  ['another user signs in', NEXT, false],
  ['another user signs in, and the save is refused', NEXT, true],
])('a sign-out reaches the other window; while that window still saves, %s', async (_what, nextUser, isRefused) => {
  const announceSignOut = connectWindows();
  const slow = await openWindow();
  await slow.store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await slow.flush();
  const other = await openWindow();
  expect(activeUserId(other.state())).toBe(ME);
  slow.store.dispatch(storeText(text));
  const error = isRefused ? {error: {code: 1, message: 'refused'}} : {};
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft', times: undefined, ...error});

  // not `logOut`: it would also sign out the backend's client library, which the windows of this test share
  other.store.dispatch(action('LOGIN_OUT', {}));
  await until(() => jest.mocked(open).mock.calls.length);
  expect(open).toHaveBeenCalledWith('HOME_TABS', {type: 'reset'});
  const token = nextUser && openSession(backend.db, nextUser);
  if (nextUser) {
    const userInfo = new UserInfo({id: nextUser, token});
    other.store.dispatch(action('LOGIN_SUCCEED', {userInfo, userDetail: new UserDetail({id: 'd'})}));
    await other.flush();
  }
  expect(activeUserId(slow.state())).toBe(ME);
  await answer();
  await until(() => activeUserAndToken(slow.state()).token === (nextUser === ME ? token : undefined));
  expect(activeUserId(slow.state())).toBe(nextUser === ME ? ME : undefined);
  await slow.flush();
  expect([JSON.parse(texts.get('wexa_prod:user')!).activeUser, ...secrets.values()]).toEqual(
    nextUser ? [nextUser, `${token} ${nextUser}`] : [undefined],
  );
  // a second call would sign out a user who has signed in again
  expect(announceSignOut).toHaveBeenCalledTimes(1);

  expect(allContents(backend).includes('一')).toBe(!isRefused);
  const drafts = (id: string) => getUserFeedDrafts(slow.state(), id).length;
  if (nextUser !== ME) expect([drafts(ME), drafts(NEXT)]).toEqual([0, 0]);
  if (!isRefused) return;
  await slow.store.dispatch(loginWithSessionToken({token: openSession(backend.db, NEXT)}));
  expect([drafts(ME), drafts(NEXT)]).toEqual([0, 0]);
  await slow.store.dispatch(loginWithSessionToken({token: openSession(backend.db, ME)}));
  expect(getUserFeedDrafts(slow.state(), ME)).toMatchObject([{content: '一'}]);
});

test('a window that is still opening during a sign-out elsewhere signs the user out, too', async () => {
  connectWindows();
  const first = await openWindow();
  await first.store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await first.flush();
  const opening = openWindow();
  windows.announceSignOut(ME);
  const {state} = await opening;
  await until(() => !activeUserId(state()));
});

test('after failing to follow a sign-out, a window still follows the next one', async () => {
  connectWindows();
  const {store, state} = await openWindow();
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  jest.mocked(open).mockImplementationOnce(() => {
    throw new Error('no page');
  });
  windows.announceSignOut(ME);
  windows.announceSignOut(ME);
  await until(() => !activeUserId(state()));
});

test('a draft that is deleted during the sign-out doesn’t reappear in another window', async () => {
  let opened = -1;
  jest.spyOn(windows, 'takeSlot').mockImplementation(async () => (opened += 1));
  jest.spyOn(windows, 'withFreeSlot').mockImplementation(async (slot, work) => (slot < 0 ? work() : undefined));
  const account = {username: '13800000001', password: 'wexa1234'};
  const {store, state} = await openWindow();
  await store.dispatch(loginWithPwd(account));
  store.dispatch(storeText(text));
  await store.dispatch(saveText('one'));
  store.dispatch(storeText({...text, content: '一，又'}));
  const [{feedId = ''}] = getUserFeedDrafts(state(), ME);
  const answer = delayResponse(backend, {func: 'wexaDeleteDraft'});
  const deletion = store.dispatch(deleteDraft({parentId: feedId, parentType: 'feed'}));
  await settle();
  store.dispatch(action('LOGIN_OUT', {}));
  await Promise.all([deletion, answer()]);
  const other = await openWindow();
  await other.store.dispatch(loginWithPwd(account));
  await other.adoptReleasedDrafts();
  expect(getUserFeedDrafts(other.state(), ME)).toEqual([]);
});
