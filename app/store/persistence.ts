import {AppState} from 'react-native';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import type {AppStore, Saving} from '@/app/services/currentStore';
import {action, batchActions, type PlainAction, type Restored} from '@/packages/common/actions';
import {isPlainObject} from '@/packages/common/keep';
import {error as logError} from '@/packages/common/log';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import {accountOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {earlierDrafts} from './earlierDrafts';
import {openDrafts} from './keptDrafts';

/** The slices that outlive a run. */
const WHITELIST = ['user', 'config', 'guide', 'LOG', 'REALTIME', 'feed', 'feedList', 'group'] as const;
type SavedKey = (typeof WHITELIST)[number];

/** What can be fetched again waits for a quiet moment: these are heavy. */
const FETCHED: readonly SavedKey[] = ['feed', 'feedList', 'group'];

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
  let saved = {} as Partial<RootState>;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let quietTimer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve(true);
  const failing = new Set<SavedKey>();

  const changed = () => WHITELIST.filter(key => store.getState()[key] !== saved[key]);

  async function saveSlice(key: SavedKey) {
    const state = store.getState();
    const slice = state[key];
    const write = async (lean: boolean) => {
      const value = await transformersOf(transforms, key).reduce(
        async (before, transform) => transform.save(await before, lean),
        Promise.resolve<unknown>(slice),
      );
      const labelled = {...plain<object>(value), savedFor: accountOf(state)};
      await keyValueStore.set(PERSIST_KEY_PREFIX + key, JSON.stringify(labelled));
    };
    try {
      // a full store may still take the slice without its cached articles; what the user wrote is never left out
      await write(false).catch(() => write(true));
      saved = {...saved, [key]: slice};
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

  async function saveChanged(keys: readonly SavedKey[]) {
    for (const key of changed()) if (keys.includes(key)) await saveSlice(key);
    schedule();
    return !failing.size;
  }

  function write(keys = WHITELIST as readonly SavedKey[]) {
    clearTimeout(timer);
    timer = undefined;
    writing = writing.then(() => saveChanged(keys));
    return writing;
  }

  function schedule() {
    const left = changed();
    if (!left.length) return;
    const soon = left.filter(key => !FETCHED.includes(key));
    const isFailing = soon.every(key => failing.has(key));
    // each try puts off the quiet moment for which the others wait, so they are tried along with what fails
    if (soon.length)
      timer ??= isFailing ? setTimeout(write, PAUSE_AFTER_FAILURE) : setTimeout(() => write(soon), PAUSE);
    clearTimeout(quietTimer);
    if (soon.length < left.length) quietTimer = setTimeout(write, QUIET);
  }

  async function restore() {
    const drafts = await openDrafts(store);
    const names = await readNames();
    const earlier = names && (await earlierDrafts(names));
    const [slices, kept] = await Promise.all([readSaved(transforms), drafts.restored()]);
    const own = earlier ? slices : slices.map(withoutDrafts);
    const others = savedForOthers(own);
    // a full device may have kept drafts and yet not have ended with what an earlier version left: the newest come first
    const newer = earlier ? [...kept, ...earlier.texts] : [];
    store.dispatch(batchActions([...newer, restoring(own, others), ...kept]));
    drafts.follow();
    const isTakenOver = !earlier || ((await drafts.keep()) && (await earlier.end()));
    saved = {...store.getState()};
    for (const {key} of others) delete saved[key];
    schedule();
    store.subscribe(() => {
      // who is signed in can't wait: after signing out the next start must not find him again
      if (accountOf(store.getState()) !== accountOf(saved)) write();
      else schedule();
    });
    // in the background the system may end us at any moment
    AppState.addEventListener('change', appState => appState !== 'active' && write());
    await drafts.takeOverAll();
    if (isTakenOver) drafts.dropPictures().catch(error => console.warn('Pictures were left', error?.name));
    return drafts;
  }

  const restored = restore();
  const keepDrafts = async () => (await restored).keep();
  return {
    restored: restored.then(() => undefined),
    keepDrafts,
    takeOver: async () => (await restored).takeOverAll(),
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

/** They have keys of their own. */
const withoutDrafts = (slice: SavedSlice): SavedSlice =>
  slice.key === 'feed' ? {...slice, value: {...slice.value, draftById: undefined, unsent: undefined}} : slice;

const transformersOf = (transforms: PersistTransform[], key: string) => transforms.filter(each => each.key === key);

interface SavedSlice {
  key: SavedKey;
  value: any;
  /** Who was signed in when it was saved. */
  savedFor?: string;
}

async function readSaved(transforms: PersistTransform[]): Promise<SavedSlice[]> {
  const slices = await Promise.all(WHITELIST.map(key => readSlice(transforms, key)));
  return slices.filter(slice => slice !== undefined);
}

/** What can't be read counts as never saved. */
async function readSlice(transforms: PersistTransform[], key: SavedKey): Promise<SavedSlice | undefined> {
  try {
    const text = await keyValueStore.get(PERSIST_KEY_PREFIX + key);
    const saved: unknown = text && JSON.parse(text);
    if (!isPlainObject(saved)) return undefined;
    const {savedFor, ...slice} = saved;
    const value = await transformersOf(transforms, key).reduceRight(
      async (before, transform) => transform.restore(await before),
      Promise.resolve<unknown>(slice),
    );
    return {key, value, savedFor: savedFor as string | undefined};
  } catch {
    return undefined;
  }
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
