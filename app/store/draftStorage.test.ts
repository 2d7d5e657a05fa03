/** @jest-environment node */
import storage from 'expo-sqlite/kv-store';
import * as lastTexts from '@/app/platform/pageEndWrites';
import {windows} from '@/app/platform/windows';
import {setStore} from '@/app/services/currentStore';
import {registerEditorPage, unregisterEditorPage} from '@/app/services/editorPages';
import {storePicture} from '@/app/services/pickedPictures';
import {settle, until} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {articleById, feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {feedTransformer} from '@/packages/content/model/persistTransforms';
import {persistTransformer} from '@/packages/user/persistTransform';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {createAppStore} from './createAppStore';
import {startPersistence} from './persistence';

const {texts} = storage as unknown as {texts: Map<string, string>};
const keys = (part: string) => [...texts.keys()].filter(key => key.includes(part));

async function run() {
  const store = createAppStore();
  setStore(store);
  const secureStore = {get: async () => 'token', set: async () => {}, remove: async () => {}};
  const persistence = startPersistence(store, [persistTransformer({secureStore}), feedTransformer()]);
  await persistence.restored;
  return {
    ...persistence,
    store,
    signIn: (id: string) =>
      store.dispatch(
        action('LOGIN_SUCCEED', {userInfo: new UserInfo({id, token: id}), userDetail: new UserDetail({id: `${id}1`})}),
      ),
    write: (id: string, content: string, userId = 'a') =>
      store.dispatch(
        action('CREATE_LOCAL_FEED', {
          userId,
          operType: 'create',
          feed: {id, creatorId: userId, tags: ['日记']},
          article: {id: `${id} text`, title: '桂花', content},
        }),
      ),
    drafts: (userId = 'a') => getUserFeedDrafts(store.getState(), userId).map(({content}) => content),
  };
}

beforeEach(() => texts.clear());
afterEach(() => jest.restoreAllMocks());

test('each draft has its own key, written at once and deleted with the draft; the feed slice is saved later', async () => {
  const first = await run();
  first.signIn('a');
  await first.flush();
  const set = jest.spyOn(storage, 'setItemAsync');
  first.write('one', '一');
  first.write('two', '二');
  await first.saveDrafts();
  first.write('two', '二，又');
  await first.saveDrafts();
  const written = set.mock.calls.map(([key]) => key.split(':').at(-1));
  expect(written).toEqual(['one', 'two', 'two']);

  // restart the app
  const second = await run();
  expect(second.drafts().sort()).toEqual(['一', '二，又']);
  expect(feedDraftDetailInfoById(second.store.getState(), 'one')).toMatchObject({tags: ['日记'], title: '桂花'});
  second.store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  await second.saveDrafts();
  expect([keys('draft:').length, (await run()).drafts()]).toEqual([1, ['二，又']]);
});

test('a draft that is deleted while the page unloads doesn’t come back', async () => {
  const writeAtPageEnd = jest.spyOn(lastTexts, 'writeAtPageEnd');
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  await first.flush();
  refuse('removeItemAsync', 1);
  first.store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  const [unwritten] = writeAtPageEnd.mock.lastCall!;
  for (const [key, text] of unwritten()) texts.set(key, text);
  expect((await run()).drafts()).toEqual([]);
  await until(() => !keys('draft:').length);
});

test('two people who edit the same article on one device keep a draft each', async () => {
  const first = await run();
  for (const userId of ['a', 'b']) {
    first.signIn(userId);
    const article = {id: `text of ${userId}`, title: '桂花', content: userId};
    first.store.dispatch(action('UPDATE_LOCAL_FEED', {userId, feedId: 'one', operType: 'update', article}));
  }
  await first.flush();
  const second = await run();
  const found = ['a', 'b'].map(userId => {
    second.signIn(userId);
    return second.drafts(userId);
  });
  expect(found).toEqual([['a'], ['b']]);
});

/** Fakes the slots of open windows; returns those that are taken. */
function fakeSlots() {
  const slots = new Set<number>();
  jest.spyOn(windows, 'takeSlot').mockImplementation(async () => {
    const slot = [0, 1, 2].find(each => !slots.has(each))!;
    slots.add(slot);
    return slot;
  });
  jest.spyOn(windows, 'withFreeSlot').mockImplementation(async (slot, work) => {
    if (slots.has(slot)) return undefined;
    slots.add(slot);
    return work().finally(() => slots.delete(slot));
  });
  return slots;
}

test('two windows save separately, and the next start restores the texts of both', async () => {
  const slots = fakeSlots();
  const one = await run();
  one.signIn('a');
  await one.flush();
  const other = await run();
  one.write('one', '一');
  other.write('two', '二');
  await Promise.all([one.flush(), other.flush()]);
  expect([one.drafts(), other.drafts()]).toEqual([['一'], ['二']]);
  slots.delete(1);
  await one.adoptReleasedDrafts();
  expect([one.drafts().sort(), keys('draft:1')]).toEqual([['一', '二'], []]);
  slots.clear();
  expect((await run()).drafts().sort()).toEqual(['一', '二']);
});

test('if a window closes while another one takes over its drafts, its last letters aren’t missing', async () => {
  const slots = fakeSlots();
  const writeAtPageEnd = jest.spyOn(lastTexts, 'writeAtPageEnd');
  const one = await run();
  const [unwritten] = writeAtPageEnd.mock.lastCall!;
  one.signIn('a');
  one.write('one', '一');
  await one.flush();
  const other = await run();
  jest.spyOn(storage, 'setItemAsync').mockRejectedValueOnce(new Error('closed'));
  one.write('one', '一二三');
  const last = unwritten();
  // the window closes after the keys were listed; listing them again also finds its last text
  const {getAllKeysAsync} = storage;
  jest.spyOn(storage, 'getAllKeysAsync').mockImplementationOnce(async () => {
    const found = await getAllKeysAsync.call(storage);
    slots.delete(0);
    jest.spyOn(storage, 'getAllKeysAsync').mockImplementationOnce(async () => {
      for (const [key, text] of last) texts.set(key, text);
      return getAllKeysAsync.call(storage);
    });
    return found;
  });
  await other.adoptReleasedDrafts();
  expect([other.drafts(), keys('draft:0')]).toEqual([['一二三'], []]);
});

test('texts that are unsent at a sign-out are restored for their author in another window, and for nobody else', async () => {
  fakeSlots();
  const one = await run();
  const other = await run();
  one.signIn('a');
  one.write('one', '一');
  await one.saveDrafts();
  for (const next of ['b', 'a']) {
    one.store.dispatch(action('LOGIN_OUT', {}));
    other.signIn(next);
    await until(() => !keys('draft:0').length);
    await other.adoptReleasedDrafts();
    expect([other.drafts('a'), other.drafts('b')]).toEqual([next === 'a' ? ['一'] : [], []]);
    if (next === 'b') other.store.dispatch(action('LOGIN_OUT', {}));
  }
  expect(keys('draft:')).toEqual(['wexa_prod:draft:1:a:one']);
  // the author signs in again while his texts are still being moved
  other.store.dispatch(action('LOGIN_OUT', {}));
  other.signIn('a');
  await settle();
  expect([other.drafts(), keys('draft:')]).toEqual([['一'], ['wexa_prod:draft:1:a:one']]);
});

test('the start restores an author’s texts even if another user’s texts haven’t been moved yet', async () => {
  const slots = fakeSlots();
  const one = await run();
  for (const userId of ['b', 'a']) {
    one.signIn(userId);
    for (const id of ['1', '2', '3']) one.write(userId + id, id, userId);
  }
  one.store.dispatch(action('LOGIN_OUT', {}));
  await until(() => keys('draft:-1').length === 6 && !keys('draft:0').length);
  one.signIn('a');
  await one.flush();
  // move the texts of user "b" back to slot 0, as if the app had ended before it released them
  for (const key of keys('draft:-1:b')) {
    texts.set(key.replace('-1', '0'), texts.get(key)!);
    texts.delete(key);
  }
  slots.clear();
  const next = await run();
  expect(next.drafts().sort()).toEqual(['1', '2', '3']);
});

test('the start restores a text of another window without loading more code', async () => {
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  await first.flush();
  const [key] = keys('draft:');
  texts.set(key.replace('draft:0', 'draft:1'), texts.get(key)!);
  texts.delete(key);
  fakeSlots();
  // make every later import of `releasedDrafts` fail
  jest.doMock('./releasedDrafts', () => {
    throw new Error('no network');
  });
  const next = await run();
  jest.dontMock('./releasedDrafts');
  expect(next.drafts()).toEqual(['一']);
});

test('a text moves to the next window even if its page waits forever for a response, and that window is told', async () => {
  fakeSlots();
  const tell = jest.spyOn(windows, 'announceReleasedDrafts');
  const one = await run();
  const other = await run();
  one.signIn('a');
  one.write('one', '一');
  const page = {onAnswer: () => {}, onPublished: () => {}, insertPicture: () => {}};
  registerEditorPage('one', page);
  one.store.dispatch(action('LOGIN_OUT', {}));
  other.signIn('a');
  await other.adoptReleasedDrafts();
  expect([other.drafts(), tell.mock.calls.length]).toEqual([[], 0]);
  await until(() => tell.mock.calls.length);
  unregisterEditorPage('one', page);
  await other.adoptReleasedDrafts();
  expect(other.drafts()).toEqual(['一']);
});

test('a saved draft is deleted at the next start if its author has signed out in another window', async () => {
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  first.signIn('b');
  await first.flush();
  const [key] = keys('draft:');
  const {draft, ...text} = JSON.parse(texts.get(key)!);
  texts.set(key, JSON.stringify({...text, draft: {...draft, syncFlag: true}}));
  await run();
  await settle();
  expect(keys('draft:')).toEqual([]);
});

/** Makes a storage function fail `times` times for keys that contain `part`. */
function refuse(what: 'getItemAsync' | 'getAllKeysAsync' | 'removeItemAsync', times: number, part = '') {
  const usual = storage[what] as (key?: string) => Promise<any>;
  let left = times;
  jest.spyOn(storage, what).mockImplementation(async (key = '') => {
    if (!key.includes(part) || left <= 0) return usual(key);
    left -= 1;
    throw new Error('disk I/O error');
  });
}

test('drafts that can’t be read at one start are restored at the next', async () => {
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  await first.flush();

  refuse('getAllKeysAsync', 2);
  refuse('getItemAsync', 1, 'draft:');
  const second = await run();
  second.write('two', '二');
  await second.flush();
  expect(second.drafts()).toEqual(['二']);
  expect((await run()).drafts().sort()).toEqual(['一', '二']);
});

test('a draft that a full device can’t delete is deleted later', async () => {
  const {signIn, write, store, saveDrafts} = await run();
  signIn('a');
  write('one', '一');
  await saveDrafts();
  refuse('removeItemAsync', Number.POSITIVE_INFINITY);
  store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  await saveDrafts();
  expect(keys('draft:')).toHaveLength(1);
  jest.restoreAllMocks();
  await saveDrafts();
  expect(keys('draft:')).toHaveLength(0);
});

test('drafts of earlier versions are migrated once, and deleted ones don’t come back', async () => {
  const before = await run();
  before.signIn('a');
  before.write('saved', '在旧的存档里');
  before.write('open', '旧的开头');
  before.write('other', '别人的', 'b');
  await before.flush();
  for (const key of [...keys('draft:'), ...keys('draftsApart')]) texts.delete(key);
  const record = (id: string, writer: string, content: string, isKept?: boolean) =>
    texts.set(
      `wexa_prod:openText:${id}`,
      JSON.stringify({id, writer, isKept, params: {feedId: id, operType: 'create', title: '桂花', content}}),
    );
  record('open', 'a', '旧的开头，和后来写的');
  record('new', 'a', '没来得及存的');
  record('deleted', 'a', '早就删了的', true);

  const first = await run();
  expect(first.drafts().sort()).toEqual(['在旧的存档里', '旧的开头，和后来写的', '没来得及存的'].sort());
  expect(keys('openText')).toEqual([]);
  first.store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'saved', userId: 'a'}));
  await first.saveDrafts();
  const second = await run();
  expect(second.drafts()).not.toContain('在旧的存档里');
  second.signIn('b');
  expect(second.drafts('b')).toEqual(['别人的']);
});

test('if a full device can’t complete the migration, newly typed text is still restored at the next start', async () => {
  const before = await run();
  before.signIn('a');
  before.write('one', '旧');
  await before.flush();
  for (const key of [...keys('draft:'), ...keys('draftsApart')]) texts.delete(key);

  const {setItemAsync} = storage;
  const set = jest.spyOn(storage, 'setItemAsync').mockImplementation(async (key, value) => {
    if (!key.includes('draft:')) throw new Error('full');
    return setItemAsync.call(storage, key, value);
  });
  const first = await run();
  first.write('one', '旧的，和新的');
  await first.saveDrafts();
  set.mockRestore();
  expect((await run()).drafts()).toEqual(['旧的，和新的']);
});

test('the start deletes a picture once no text uses it, even while another user’s texts are being moved', async () => {
  const address = () => storePicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  const first = await run();
  const [kept, left] = [await address(), await address()];
  first.signIn('a');
  first.write('one', `<img src="${kept}">`);
  first.signIn('b');
  await first.flush();
  expect(keys('picked:')).toHaveLength(2);
  fakeSlots();
  const {getItemAsync} = storage;
  jest.spyOn(storage, 'getItemAsync').mockImplementation(async key => {
    // read slowly, so that texts move to another slot meanwhile
    const time = key.includes('draft:0') ? 300 : key.includes('draft:-1') ? 100 : 0;
    await new Promise(resolve => setTimeout(resolve, time));
    return getItemAsync.call(storage, key);
  });
  await run();
  await until(() => !keys(left).length && !keys('draft:0').length);
  expect(keys(kept)).toHaveLength(1);
  expect(articleById((await run()).store.getState(), 'one text').content).toBeUndefined();
});
