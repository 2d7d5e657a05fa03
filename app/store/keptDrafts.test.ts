/** @jest-environment node */
import storage from 'expo-sqlite/kv-store';
import * as lastTexts from '@/app/platform/lastTexts';
import {windows} from '@/app/platform/windows';
import {setStore} from '@/app/services/currentStore';
import {textCloses, textOpens} from '@/app/services/openTexts';
import {keepPicture} from '@/app/services/pickedPictures';
import {settle, until} from '@/backend/testBackend';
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

test('each draft has a key of its own, written at once, and gone with it; the feeds wait for a quiet moment', async () => {
  const first = await run();
  first.signIn('a');
  await first.flush();
  const set = jest.spyOn(storage, 'setItemAsync');
  first.write('one', '一');
  first.write('two', '二');
  await first.keepDrafts();
  first.write('two', '二，又');
  await first.keepDrafts();
  const written = set.mock.calls.map(([key]) => key.split(':').at(-1));
  expect(written).toEqual(['one', 'two', 'two']);

  // the application ends here
  const second = await run();
  expect(second.drafts().sort()).toEqual(['一', '二，又']);
  expect(feedDraftDetailInfoById(second.store.getState(), 'one')).toMatchObject({tags: ['日记'], title: '桂花'});
  second.store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  await second.keepDrafts();
  expect([keys('draft:').length, (await run()).drafts()]).toEqual([1, ['二，又']]);
});

test('a draft that goes while the page ends doesn’t come back', async () => {
  const leaveAtEnd = jest.spyOn(lastTexts, 'leaveAtEnd');
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  await first.flush();
  refuse('removeItemAsync', 1);
  first.store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  const [unwritten] = leaveAtEnd.mock.lastCall!;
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

/** Answers which places in the storage open windows have. */
function openDesks() {
  const desks = new Set<number>();
  jest.spyOn(windows, 'takeDesk').mockImplementation(async () => {
    const desk = [0, 1, 2].find(each => !desks.has(each))!;
    desks.add(desk);
    return desk;
  });
  jest.spyOn(windows, 'atFreeDesk').mockImplementation(async (desk, work) => {
    if (desks.has(desk)) return undefined;
    desks.add(desk);
    return work().finally(() => desks.delete(desk));
  });
  return desks;
}

test('two windows write beside each other, and the next start has the texts of both', async () => {
  const desks = openDesks();
  const one = await run();
  one.signIn('a');
  await one.flush();
  const other = await run();
  one.write('one', '一');
  other.write('two', '二');
  await Promise.all([one.flush(), other.flush()]);
  expect([one.drafts(), other.drafts()]).toEqual([['一'], ['二']]);
  desks.delete(1);
  await one.takeOver();
  expect([one.drafts().sort(), keys('draft:1')]).toEqual([['一', '二'], []]);
  desks.clear();
  expect((await run()).drafts().sort()).toEqual(['一', '二']);
});

test('what somebody hasn’t sent when he leaves a window is his in the next one, and nobody else’s', async () => {
  openDesks();
  const one = await run();
  const other = await run();
  one.signIn('a');
  one.write('one', '一');
  await one.keepDrafts();
  for (const next of ['b', 'a']) {
    one.store.dispatch(action('LOGIN_OUT', {}));
    other.signIn(next);
    await until(() => !keys('draft:0').length);
    await other.takeOver();
    expect([other.drafts('a'), other.drafts('b')]).toEqual([next === 'a' ? ['一'] : [], []]);
    if (next === 'b') other.store.dispatch(action('LOGIN_OUT', {}));
  }
  expect(keys('draft:')).toEqual(['wexa_prod:draft:1:a:one']);
  // he comes back to the first one while the second leaves
  other.store.dispatch(action('LOGIN_OUT', {}));
  other.signIn('a');
  await settle();
  expect([other.drafts(), keys('draft:')]).toEqual([['一'], ['wexa_prod:draft:1:a:one']]);
});

test('at the start he finds what he left elsewhere also while texts of others go where they wait', async () => {
  const desks = openDesks();
  const one = await run();
  for (const userId of ['b', 'a']) {
    one.signIn(userId);
    for (const id of ['1', '2', '3']) one.write(userId + id, id, userId);
  }
  one.store.dispatch(action('LOGIN_OUT', {}));
  await until(() => keys('draft:-1').length === 6 && !keys('draft:0').length);
  one.signIn('a');
  await one.flush();
  // those of the other one are still in the window that he left
  for (const key of keys('draft:-1:b')) {
    texts.set(key.replace('-1', '0'), texts.get(key)!);
    texts.delete(key);
  }
  desks.clear();
  const next = await run();
  expect(next.drafts().sort()).toEqual(['1', '2', '3']);
});

test('no start waits for more code because a text lies elsewhere, nor opens without it', async () => {
  const first = await run();
  first.signIn('a');
  first.write('one', '一');
  await first.flush();
  const [key] = keys('draft:');
  texts.set(key.replace('draft:0', 'draft:1'), texts.get(key)!);
  texts.delete(key);
  openDesks();
  // what comes from now on comes over a line that is down
  jest.doMock('./leftTexts', () => {
    throw new Error('no network');
  });
  const next = await run();
  jest.dontMock('./leftTexts');
  expect(next.drafts()).toEqual(['一']);
});

test('a text goes to the next window also when its page waits for an answer for ever, and that window hears of it', async () => {
  openDesks();
  const tell = jest.spyOn(windows, 'tellWaiting');
  const one = await run();
  const other = await run();
  one.signIn('a');
  one.write('one', '一');
  const page = {onAnswer: () => {}, onPublished: () => {}, takePicture: () => {}};
  textOpens('one', page);
  one.store.dispatch(action('LOGIN_OUT', {}));
  other.signIn('a');
  await other.takeOver();
  expect([other.drafts(), tell.mock.calls.length]).toEqual([[], 0]);
  await until(() => tell.mock.calls.length);
  textCloses('one', page);
  await other.takeOver();
  expect(other.drafts()).toEqual(['一']);
});

test('a saved draft goes at the next start when its writer has signed out in another window', async () => {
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

/** A storage that refuses what is asked of the keys with this part, so many times. */
function refuse(what: 'getItemAsync' | 'getAllKeysAsync' | 'removeItemAsync', times: number, part = '') {
  const usual = storage[what] as (key?: string) => Promise<any>;
  let left = times;
  jest.spyOn(storage, what).mockImplementation(async (key = '') => {
    if (!key.includes(part) || left <= 0) return usual(key);
    left -= 1;
    throw new Error('disk I/O error');
  });
}

test('what the storage refuses at one start is there at the next', async () => {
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

test('a draft that a full device can’t delete goes later', async () => {
  const {signIn, write, store, keepDrafts} = await run();
  signIn('a');
  write('one', '一');
  await keepDrafts();
  refuse('removeItemAsync', Number.POSITIVE_INFINITY);
  store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: 'one', userId: 'a'}));
  await keepDrafts();
  expect(keys('draft:')).toHaveLength(1);
  jest.restoreAllMocks();
  await keepDrafts();
  expect(keys('draft:')).toHaveLength(0);
});

test('what earlier versions kept is taken over once, and nothing that was deleted comes back', async () => {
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
  await first.keepDrafts();
  const second = await run();
  expect(second.drafts()).not.toContain('在旧的存档里');
  second.signIn('b');
  expect(second.drafts('b')).toEqual(['别人的']);
});

test('what was written while a full device took over nothing stands at the next start', async () => {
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
  await first.keepDrafts();
  set.mockRestore();
  expect((await run()).drafts()).toEqual(['旧的，和新的']);
});

test('a picture goes at the next start after the last text that names it, whoever wrote that and wherever it goes', async () => {
  const address = () => keepPicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  const first = await run();
  const [kept, left] = [await address(), await address()];
  first.signIn('a');
  first.write('one', `<img src="${kept}">`);
  first.signIn('b');
  await first.flush();
  expect(keys('picked:')).toHaveLength(2);
  openDesks();
  const {getItemAsync} = storage;
  jest.spyOn(storage, 'getItemAsync').mockImplementation(async key => {
    // meanwhile the text moves to where its writer finds it
    const time = key.includes('draft:0') ? 300 : key.includes('draft:-1') ? 100 : 0;
    await new Promise(resolve => setTimeout(resolve, time));
    return getItemAsync.call(storage, key);
  });
  await run();
  await until(() => !keys(left).length && !keys('draft:0').length);
  expect(keys(kept)).toHaveLength(1);
  expect(articleById((await run()).store.getState(), 'one text').content).toBeUndefined();
});
