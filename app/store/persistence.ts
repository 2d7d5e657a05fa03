import {AppState} from 'react-native';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {isBrowser} from '@/app/platform/os';
import {isUserActive} from '@/app/platform/userActivity';
import {windows} from '@/app/platform/windows';
import type {AppStore, StorePersistence} from '@/app/services/currentStore';
import {action, batchActions, type PlainAction, type RestoredState} from '@/packages/common/actions';
import {error as logError} from '@/packages/common/log';
import type {PersistTransform} from '@/packages/common/persist';
import {accountIdOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {openDraftStorage} from './draftStorage';
import {legacyDrafts} from './legacyDrafts';
import {
  hasUnsentChanged,
  parseSlice,
  type RestoredSlice,
  readSlice,
  savedUserIn,
  serializeMerged,
  serializeSlice,
} from './savedSlice';

/** The slices that are saved on the device. */
const WHITELIST = ['user', 'config', 'guide', 'LOG', 'REALTIME', 'feed', 'feedList', 'group'] as const;
type SavedKey = (typeof WHITELIST)[number];

/**
 * Large slices that can be fetched again. They are saved while the app isn't in use, or at once when unsent content
 * changes.
 */
const REFETCHABLE: readonly SavedKey[] = ['feed', 'feedList', 'group', 'REALTIME'];

/** Slices that the windows of a browser share: before saving, another window's version is checked. */
const SHARED: readonly SavedKey[] = ['user', 'REALTIME'];

const PAUSE = 300;
const QUIET = 5000;
const PAUSE_AFTER_FAILURE = 5000;
/** How often the app tries to read the storage at its start, with `PAUSE` after each failure. */
const TRIES = 20;

/**
 * Restores the saved slices, then saves each one a moment after it has changed. Nothing is saved before the restore has
 * finished: an empty state would overwrite the saved one.
 */
export function startPersistence(store: AppStore, transforms: PersistTransform[]): StorePersistence {
  const first = store.getState();
  let saved = {} as Partial<RootState>;
  /** The user of the saved session when this window last read or wrote it. */
  let savedAccount: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let quietTimer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve(true);
  const failing = new Set<SavedKey>();
  /** Slices that couldn't be read at the start. */
  const unread = new Set<SavedKey>();

  const changed = () => WHITELIST.filter(key => store.getState()[key] !== saved[key]);

  /**
   * Whether the stored slice is checked before saving. A phone has no other windows, so it checks messages only if it
   * couldn't read them at the start.
   */
  const isCheckedBeforeSave = (key: SavedKey) =>
    SHARED.includes(key) && (isBrowser || key !== 'REALTIME' || unread.has('REALTIME'));

  async function saveSlice(key: SavedKey) {
    const state = store.getState();
    const slice = state[key];
    const name = PERSIST_KEY_PREFIX + key;
    const account = accountIdOf(state);
    /**
     * Whether another window has signed a user in or out since `savedAccount` was set. Saving this window's session
     * would undo that change.
     */
    function isOtherSession(stored?: string): stored is string {
      const savedFor = savedUserIn(stored);
      if (key !== 'user' || !stored || savedFor === account) return false;
      return account === savedAccount || (!account && savedFor !== savedAccount);
    }
    async function write(lean: boolean) {
      if (!isCheckedBeforeSave(key)) return keyValueStore.set(name, await serializeSlice(state, key, transforms, lean));
      // return before `serializeMerged`, which writes this window's token into the secure storage
      if (key === 'user' && isOtherSession(await keyValueStore.get(name))) return;
      const text = await serializeMerged(state, key, transforms, lean);
      await keyValueStore.update(name, stored => (isOtherSession(stored) ? stored : text(stored)));
    }
    try {
      // a full storage may still take the slice without cached articles; what the user wrote is never left out
      const save = () => write(false).catch(() => write(true));
      // no other window may change the session between the check and the write
      await (key === 'user' ? windows.inOneWindow('session', save) : save());
      saved = {...saved, [key]: slice};
      if (key === 'user') savedAccount = account;
      failing.delete(key);
    } catch (failure) {
      // log only the first failure: the log is saved too, so each entry would cause the next try
      if (failing.has(key)) return;
      failing.add(key);
      store.dispatch(
        logError('保存数据失败：', JSON.stringify({type: key}), ' ', JSON.stringify({message: String(failure)})),
      );
    }
  }

  const canWait = (key: SavedKey) =>
    REFETCHABLE.includes(key) && !hasUnsentChanged(transforms, key, saved[key], store.getState()[key]);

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
    if (isUserActive()) schedule();
    else write();
  }

  async function restore() {
    const drafts = await openDraftStorage(store);
    const names = await readNames();
    const earlier = names && (await legacyDrafts(names));
    const [slices, kept] = await Promise.all([readSaved(transforms, unread), drafts.getRestoreActions()]);
    const own = earlier ? slices : slices.map(withoutDrafts);
    const others = savedForOthers(own);
    savedAccount = own.find(({key}) => key === 'user')?.savedFor;
    // If a full device couldn't end the migration at an earlier start, the feed slice still has old drafts. They don't
    // replace the newer ones in `kept` if `kept` is restored first.
    const newer = earlier ? [...kept, ...earlier.restoreActions] : [];
    const before = store.getState();
    store.dispatch(batchActions([...newer, restoreSlices(own, others), ...kept]));
    saved = {...store.getState()};
    // slices that changed during the restore aren't saved yet
    const isNew = (key: SavedKey) => before[key] !== first[key];
    for (const key of [...others.map(slice => slice.key), ...WHITELIST.filter(isNew)]) delete saved[key];
    drafts.startSaving();
    const isMigrated = !earlier || ((await drafts.saveDrafts()) && (await earlier.endMigration()));
    schedule();
    store.subscribe(() => {
      // save a change of the user at once: after a sign-out the next start must not restore him
      if (accountIdOf(store.getState()) !== accountIdOf(saved)) write();
      else schedule();
    });
    // in the background the system may end the app at any moment
    AppState.addEventListener('change', appState => appState !== 'active' && write());
    await drafts.adoptReleasedDrafts();
    if (isMigrated) drafts.dropPictures().catch(error => console.warn('Unused pictures were not deleted', error?.name));
    return drafts;
  }

  const restored = restore();
  const saveDrafts = async () => (await restored).saveDrafts();
  return {
    restored: restored.then(() => undefined),
    saveDrafts,
    adoptReleasedDrafts: async () => (await restored).adoptReleasedDrafts(),
    flush: async () => (await Promise.all([saveDrafts(), restored.then(() => write())])).every(Boolean),
  };
}

/**
 * Lists the storage keys. Retries while the storage is unavailable, because it would count as empty and be overwritten.
 * Undefined when all tries fail.
 */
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
export const savedSession = async () => parseSlice(await keyValueStore.get(`${PERSIST_KEY_PREFIX}user`));

/** Drafts have their own keys: see `draftKeys.ts`. */
const withoutDrafts = (slice: SavedSlice): SavedSlice =>
  slice.key === 'feed' ? {...slice, value: {...slice.value, draftById: undefined, unsent: undefined}} : slice;

interface SavedSlice extends RestoredSlice {
  key: SavedKey;
}

/** Slices that can't be read count as never saved and are added to `unread`. */
async function readSaved(transforms: PersistTransform[], unread: Set<SavedKey>): Promise<SavedSlice[]> {
  const read = (key: SavedKey) => readKey(transforms, key).catch(() => void unread.add(key));
  const slices = await Promise.all(WHITELIST.map(read));
  return slices.filter(slice => slice !== undefined);
}

async function readKey(transforms: PersistTransform[], key: SavedKey): Promise<SavedSlice | undefined> {
  const slice = await readSlice(await keyValueStore.get(PERSIST_KEY_PREFIX + key), key, transforms);
  return slice && {key, ...slice};
}

const contentOf = (slices: SavedSlice[]): RestoredState =>
  Object.fromEntries(slices.map(({key, value}) => [key, value]));

/**
 * Slices that were saved for another user are first restored as his. Switching to the current user then removes all
 * private data from them.
 */
function restoreSlices(slices: SavedSlice[], others: SavedSlice[]): PlainAction {
  if (!others.length) return action('REHYDRATE', contentOf(slices));
  const asOwners = [...new Set(others.map(({savedFor}) => savedFor))].map(activeUser =>
    action('REHYDRATE', {...contentOf(others.filter(({savedFor}) => savedFor === activeUser)), user: {activeUser}}),
  );
  const own = slices.filter(slice => !others.includes(slice));
  return batchActions([...asOwners, action('REHYDRATE', {user: {}, ...contentOf(own)})]);
}

/** Slices that were saved for another user: the app may have ended between the writes after a login or logout. */
function savedForOthers(slices: SavedSlice[]): SavedSlice[] {
  const account = slices.find(({key}) => key === 'user')?.value?.activeUser;
  return slices.filter(({key, savedFor}) => key !== 'user' && savedFor !== account);
}
