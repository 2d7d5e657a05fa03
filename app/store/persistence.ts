import {AppState} from 'react-native';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {isInUse} from '@/app/platform/inUse';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {isBrowser} from '@/app/platform/os';
import {windows} from '@/app/platform/windows';
import type {AppStore, Saving} from '@/app/services/currentStore';
import {action, batchActions, type PlainAction, type Restored} from '@/packages/common/actions';
import {error as logError} from '@/packages/common/log';
import type {PersistTransform} from '@/packages/common/persist';
import {accountOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {earlierDrafts} from './earlierDrafts';
import {openDrafts} from './keptDrafts';
import {hasOtherUnsent, parsed, type ReadSlice, readSlice, savedForIn, textOf, textOver} from './savedSlice';

/** The slices that outlive a run. */
const WHITELIST = ['user', 'config', 'guide', 'LOG', 'REALTIME', 'feed', 'feedList', 'group'] as const;
type SavedKey = (typeof WHITELIST)[number];

/** What can be fetched again waits for a quiet moment: these are heavy. */
const FETCHED: readonly SavedKey[] = ['feed', 'feedList', 'group', 'REALTIME'];

/** Windows of one browser share what is saved: of these, what another one wrote is looked at first. */
const SHARED: readonly SavedKey[] = ['user', 'REALTIME'];

const PAUSE = 300;
const QUIET = 5000;
const PAUSE_AFTER_FAILURE = 5000;
/** To read, at the start: after some seconds nobody waits any longer. */
const TRIES = 20;

/**
 * Brings the saved slices back, then saves each one a moment after it changed. Nothing is saved before the restore has
 * finished: an empty state would overwrite the saved one.
 */
export function startPersistence(store: AppStore, transforms: PersistTransform[]): Saving {
  const first = store.getState();
  let saved = {} as Partial<RootState>;
  /** Whom the saved session named when this window read or wrote it. */
  let savedAccount: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let quietTimer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve(true);
  const failing = new Set<SavedKey>();
  /** What the start couldn't read. */
  const unread = new Set<SavedKey>();

  const changed = () => WHITELIST.filter(key => store.getState()[key] !== saved[key]);

  /** A phone has no other windows: of its messages it may only lack those that it couldn't read. */
  const isLookedAt = (key: SavedKey) =>
    SHARED.includes(key) && (isBrowser || key !== 'REALTIME' || unread.has('REALTIME'));

  async function saveSlice(key: SavedKey) {
    const state = store.getState();
    const slice = state[key];
    const name = PERSIST_KEY_PREFIX + key;
    const account = accountOf(state);
    /** Somebody signed in or out in another window since. Who signs out here ends no session but his own. */
    function isOthers(stored?: string): stored is string {
      const savedFor = savedForIn(stored);
      if (key !== 'user' || !stored || savedFor === account) return false;
      return account === savedAccount || (!account && savedFor !== savedAccount);
    }
    async function write(lean: boolean) {
      if (!isLookedAt(key)) return keyValueStore.set(name, await textOf(state, key, transforms, lean));
      // the session's token, which goes into a storage of its own before the text, stays as well
      if (key === 'user' && isOthers(await keyValueStore.get(name))) return;
      const text = await textOver(state, key, transforms, lean);
      await keyValueStore.update(name, stored => (isOthers(stored) ? stored : text(stored)));
    }
    try {
      // a full store may still take the slice without its cached articles; what the user wrote is never left out
      const save = () => write(false).catch(() => write(true));
      // between the look and the writing nobody else may sign in
      await (key === 'user' ? windows.inOneWindow('session', save) : save());
      saved = {...saved, [key]: slice};
      if (key === 'user') savedAccount = account;
      failing.delete(key);
    } catch (failure) {
      // told once: the log is saved like the others, so telling of every try would cause the next one
      if (failing.has(key)) return;
      failing.add(key);
      store.dispatch(
        logError('保存数据失败：', JSON.stringify({type: key}), ' ', JSON.stringify({message: String(failure)})),
      );
    }
  }

  const canWait = (key: SavedKey) =>
    FETCHED.includes(key) && !hasOtherUnsent(transforms, key, saved[key], store.getState()[key]);

  async function saveChanged(isQuiet: boolean) {
    for (const key of changed()) if (isQuiet || !canWait(key)) await saveSlice(key);
    schedule();
    return !failing.size;
  }

  function write(isQuiet = true) {
    clearTimeout(timer);
    timer = undefined;
    if (isQuiet) {
      clearTimeout(quietTimer);
      quietTimer = undefined;
    }
    writing = writing.then(() => saveChanged(isQuiet));
    return writing;
  }

  function schedule() {
    const left = changed();
    const soon = left.filter(key => !canWait(key));
    const isFailing = soon.every(key => failing.has(key));
    if (soon.length) timer ??= setTimeout(() => write(false), isFailing ? PAUSE_AFTER_FAILURE : PAUSE);
    if (soon.length < left.length) quietTimer ??= setTimeout(writeInQuiet, QUIET);
  }

  function writeInQuiet() {
    quietTimer = undefined;
    if (isInUse()) schedule();
    else write();
  }

  async function restore() {
    const drafts = await openDrafts(store);
    const names = await readNames();
    const earlier = names && (await earlierDrafts(names));
    const [slices, kept] = await Promise.all([readSaved(transforms, unread), drafts.restored()]);
    const own = earlier ? slices : slices.map(withoutDrafts);
    const others = savedForOthers(own);
    savedAccount = own.find(({key}) => key === 'user')?.savedFor;
    // a full device may have kept drafts and yet not have ended with what an earlier version left: the newest come first
    const newer = earlier ? [...kept, ...earlier.texts] : [];
    const before = store.getState();
    store.dispatch(batchActions([...newer, restoring(own, others), ...kept]));
    saved = {...store.getState()};
    // what was answered while the device was still read stands only here
    const isNew = (key: SavedKey) => before[key] !== first[key];
    for (const key of [...others.map(slice => slice.key), ...WHITELIST.filter(isNew)]) delete saved[key];
    drafts.follow();
    const isTakenOver = !earlier || ((await drafts.keep()) && (await earlier.end()));
    schedule();
    store.subscribe(() => {
      // who is signed in can't wait: after signing out the next start must not find him again
      if (accountOf(store.getState()) !== accountOf(saved)) write();
      else schedule();
    });
    // in the background the system may end us at any moment
    AppState.addEventListener('change', appState => appState !== 'active' && write());
    await drafts.takeOver();
    if (isTakenOver) drafts.dropPictures().catch(error => console.warn('Pictures were left', error?.name));
    return drafts;
  }

  const restored = restore();
  const keepDrafts = async () => (await restored).keep();
  return {
    restored: restored.then(() => undefined),
    keepDrafts,
    takeOver: async () => (await restored).takeOver(),
    flush: async () => (await Promise.all([keepDrafts(), restored.then(() => write())])).every(Boolean),
  };
}

/** A store that is closed for a moment would count as an empty one, and be written over. Nothing when it stays closed. */
async function readNames(): Promise<string[] | undefined> {
  for (let tries = 0; tries < TRIES; tries += 1) {
    try {
      return await keyValueStore.keys();
    } catch {
      await new Promise(resolve => setTimeout(resolve, PAUSE));
    }
  }
  return undefined;
}

/** The session that the windows of this browser share. */
export const savedSession = async () => parsed(await keyValueStore.get(`${PERSIST_KEY_PREFIX}user`));

/** They have keys of their own. */
const withoutDrafts = (slice: SavedSlice): SavedSlice =>
  slice.key === 'feed' ? {...slice, value: {...slice.value, draftById: undefined, unsent: undefined}} : slice;

interface SavedSlice extends ReadSlice {
  key: SavedKey;
}

/** What can't be read counts as never saved, and is noted. */
async function readSaved(transforms: PersistTransform[], unread: Set<SavedKey>): Promise<SavedSlice[]> {
  const read = (key: SavedKey) => readKey(transforms, key).catch(() => void unread.add(key));
  const slices = await Promise.all(WHITELIST.map(read));
  return slices.filter(slice => slice !== undefined);
}

async function readKey(transforms: PersistTransform[], key: SavedKey): Promise<SavedSlice | undefined> {
  const slice = await readSlice(await keyValueStore.get(PERSIST_KEY_PREFIX + key), key, transforms);
  return slice && {key, ...slice};
}

const contentOf = (slices: SavedSlice[]): Restored => Object.fromEntries(slices.map(({key, value}) => [key, value]));

/** What was saved under another account is restored as his who left, so that it goes with him. */
function restoring(slices: SavedSlice[], others: SavedSlice[]): PlainAction {
  if (!others.length) return action('REHYDRATE', contentOf(slices));
  const asOwners = [...new Set(others.map(({savedFor}) => savedFor))].map(activeUser =>
    action('REHYDRATE', {...contentOf(others.filter(({savedFor}) => savedFor === activeUser)), user: {activeUser}}),
  );
  const own = slices.filter(slice => !others.includes(slice));
  return batchActions([...asOwners, action('REHYDRATE', {user: {}, ...contentOf(own)})]);
}

/** The end of a run may fall between the writes that follow a logout or login. */
function savedForOthers(slices: SavedSlice[]): SavedSlice[] {
  const account = slices.find(({key}) => key === 'user')?.value?.activeUser;
  return slices.filter(({key, savedFor}) => key !== 'user' && savedFor !== account);
}
