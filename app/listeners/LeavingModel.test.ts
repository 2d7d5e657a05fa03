/** @jest-environment node */
import * as SecureStore from 'expo-secure-store';
import storage from 'expo-sqlite/kv-store';
import {windows} from '@/app/platform/windows';
import {open} from '@/app/router';
import {setSaving, setStore} from '@/app/services/currentStore';
import {keepText, saveText} from '@/app/services/textWorker';
import {createAppStore} from '@/app/store/createAppStore';
import {AppPersistSetup} from '@/app/store/persistSetup';
import type {Backend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {holdBack, settle, testBackend, until} from '@/backend/testBackend';
import {action} from '@/packages/common/actions';
import {deleteDraft} from '@/packages/content/actions';
import {allContents} from '@/packages/content/actions/testing';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithPwd, loginWithSessionToken} from '@/packages/user/actions/session';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {LeavingModel} from './LeavingModel';

jest.mock('@/packages/messaging/withLine', () => ({withLine: async () => true}));
jest.mock('@/app/components/overlays/whileLoading', () => ({whileLoading: (work: unknown) => work}));
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: jest.fn()}));

const {texts} = storage as unknown as {texts: Map<string, string>};
const {secrets} = SecureStore as unknown as {secrets: Map<string, string>};
const ME = idOf('林小满');
const NEXT = idOf('沈砚秋');

let backend: Backend;
const models: LeavingModel[] = [];

/** Windows of one browser: what one of them tells, all others hear. */
function connect() {
  const ears = new Set<(userId: string) => void>();
  jest.spyOn(windows, 'onLeft').mockImplementation(hear => {
    ears.add(hear);
    return () => void ears.delete(hear);
  });
  return jest.spyOn(windows, 'tellLeft').mockImplementation(userId => {
    for (const hear of ears) hear(userId);
  });
}

async function openWindow() {
  const store = createAppStore();
  setStore(store);
  const saving = AppPersistSetup(store);
  setSaving(saving);
  models.push(new LeavingModel(store));
  await saving.restored;
  return {...saving, store, state: store.getState};
}

const text: Parameters<typeof keepText>[0] = {
  ...{textId: 'one', feedId: 'one', platform: 'android', feedType: 'article', operType: 'create'},
  ...{title: '桂花', content: '一', abstract: '一', wordCount: 1, images: []},
  ...{category: '', tags: [], ctrbTags: [], privacy: false, isGlobal: false},
};

beforeEach(async () => {
  texts.clear();
  secrets.clear();
  jest.mocked(open).mockClear();
  backend = await testBackend();
});
afterEach(() => {
  for (const model of models.splice(0)) model.removeModel();
  jest.restoreAllMocks();
});

test.each([
  ['nobody comes', undefined, false],
  ['nobody comes, and the save is refused', undefined, true],
  ['he is back', ME, false],
  ['somebody else comes', NEXT, false],
  ['somebody else comes, and the save is refused', NEXT, true],
])('who signs out in one window leaves the other; while that one saves, %s', async (_what, comes, isRefused) => {
  const tell = connect();
  const slow = await openWindow();
  await slow.store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await slow.flush();
  const other = await openWindow();
  expect(activeUserId(other.state())).toBe(ME);
  slow.store.dispatch(keepText(text));
  const error = isRefused ? {error: {code: 1, message: 'refused'}} : {};
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft', times: undefined, ...error});

  // without the library, which the windows of this test share
  other.store.dispatch(action('LOGIN_OUT', {}));
  await until(() => jest.mocked(open).mock.calls.length);
  expect(open).toHaveBeenCalledWith('HOME_TABS', {type: 'reset'});
  const token = comes && openSession(backend.db, comes);
  if (comes) {
    const userInfo = new UserInfo({id: comes, token});
    other.store.dispatch(action('LOGIN_SUCCEED', {userInfo, userDetail: new UserDetail({id: 'd'})}));
    await other.flush();
  }
  expect(activeUserId(slow.state())).toBe(ME);
  await answer();
  await until(() => activeUserAndToken(slow.state()).token === (comes === ME ? token : undefined));
  expect(activeUserId(slow.state())).toBe(comes === ME ? ME : undefined);
  await slow.flush();
  expect([JSON.parse(texts.get('wexa_prod:user')!).activeUser, ...secrets.values()]).toEqual(
    comes ? [comes, `${token} ${comes}`] : [undefined],
  );
  // one word is enough: the answer would send him home who is back
  expect(tell).toHaveBeenCalledTimes(1);

  expect(allContents(backend).includes('一')).toBe(!isRefused);
  const drafts = (id: string) => getUserFeedDrafts(slow.state(), id).length;
  if (comes !== ME) expect([drafts(ME), drafts(NEXT)]).toEqual([0, 0]);
  if (!isRefused) return;
  await slow.store.dispatch(loginWithSessionToken({token: openSession(backend.db, NEXT)}));
  expect([drafts(ME), drafts(NEXT)]).toEqual([0, 0]);
  await slow.store.dispatch(loginWithSessionToken({token: openSession(backend.db, ME)}));
  expect(getUserFeedDrafts(slow.state(), ME)).toMatchObject([{content: '一'}]);
});

test('a window that is only opening while somebody signs out doesn’t let him in', async () => {
  connect();
  const first = await openWindow();
  await first.store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await first.flush();
  const opening = openWindow();
  windows.tellLeft(ME);
  const {state} = await opening;
  await until(() => !activeUserId(state()));
});

test('a sign-out that couldn’t be followed doesn’t keep the next one from being followed', async () => {
  connect();
  const {store, state} = await openWindow();
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  jest.mocked(open).mockImplementationOnce(() => {
    throw new Error('no page');
  });
  windows.tellLeft(ME);
  windows.tellLeft(ME);
  await until(() => !activeUserId(state()));
});

test('a draft that its writer deletes as he leaves doesn’t wait for him in another window', async () => {
  let opened = -1;
  jest.spyOn(windows, 'takeDesk').mockImplementation(async () => (opened += 1));
  jest.spyOn(windows, 'atFreeDesk').mockImplementation(async (desk, work) => (desk < 0 ? work() : undefined));
  const account = {username: '13800000001', password: 'wexa1234'};
  const {store, state} = await openWindow();
  await store.dispatch(loginWithPwd(account));
  store.dispatch(keepText(text));
  await store.dispatch(saveText('one'));
  store.dispatch(keepText({...text, content: '一，又'}));
  const [{feedId = ''}] = getUserFeedDrafts(state(), ME);
  const answer = holdBack(backend, {func: 'wexaDeleteDraft'});
  const deletion = store.dispatch(deleteDraft({parentId: feedId, parentType: 'feed'}));
  await settle();
  store.dispatch(action('LOGIN_OUT', {}));
  await Promise.all([deletion, answer()]);
  const other = await openWindow();
  await other.store.dispatch(loginWithPwd(account));
  await other.takeOver();
  expect(getUserFeedDrafts(other.state(), ME)).toEqual([]);
});
