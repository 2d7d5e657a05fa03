import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {writeAtPageEnd} from '@/app/platform/pageEndWrites';
import {markUserActive} from '@/app/platform/userActivity';
import {windows} from '@/app/platform/windows';
import type {AppStore} from '@/app/services/currentStore';
import type {PlainAction} from '@/packages/common/actions';
import {type StoredDraft, storedDrafts} from '@/packages/content/model/feed/storedDrafts';
import type {Draft} from '@/packages/content/model/records/feed/Draft';
import {actionsToRestoreDrafts, draftKey, isUnchangedDraft, readDraft, readDraftKeys} from './draftKeys';
import {adoptDrafts, releaseDrafts} from './releasedDrafts';

const PICTURES = `${PERSIST_KEY_PREFIX}picked:`;
const PAUSE_AFTER_FAILURE = 5000;

/**
 * Reads all drafts as one string. If a listed key is gone, its draft may have moved to a new key, so everything is read
 * again.
 */
async function readTexts(): Promise<string> {
  const texts = await Promise.all((await readDraftKeys(() => true)).map(key => keyValueStore.get(key)));
  return texts.includes(undefined) ? readTexts() : texts.join();
}

/** Reserves a slot for this window, and returns the functions that save and restore its drafts. */
export async function openDraftStorage(store: AppStore) {
  const slot = await windows.takeSlot();
  const written = new Map<string, StoredDraft | undefined>();
  let waiting: Promise<boolean> | undefined;
  let writing = Promise.resolve(true);
  let timer: ReturnType<typeof setTimeout> | undefined;

  const textsNow = () =>
    new Map<string, StoredDraft & {draft: Draft}>(
      storedDrafts(store.getState().feed).map(text => [draftKey(slot, text.draft), text]),
    );

  async function write(): Promise<boolean> {
    const texts = textsNow();
    let isDone = true;
    for (const [key, text] of texts) {
      if (isUnchangedDraft(written.get(key), text)) continue;
      try {
        await keyValueStore.set(key, JSON.stringify(text));
        written.set(key, text);
      } catch (error: any) {
        console.warn('A draft was not written', error?.name);
        isDone = false;
      }
    }
    const gone = [...written.keys()].filter(key => !texts.has(key));
    let isTidy = true;
    try {
      if (gone.length) await keyValueStore.remove(gone);
      for (const key of gone) written.delete(key);
    } catch {
      // a full phone can't even delete: try again, or the draft would come back at the next start
      isTidy = false;
    }
    clearTimeout(timer);
    if (!isDone || !isTidy) timer = setTimeout(saveDrafts, PAUSE_AFTER_FAILURE);
    return isDone;
  }

  /** Writes all changed drafts; false when some couldn't be stored. */
  function saveDrafts(): Promise<boolean> {
    waiting ??= writing.then(() => {
      waiting = undefined;
      writing = write();
      return writing;
    });
    return waiting;
  }

  let adopting = Promise.resolve();
  /**
   * Moves the current user's drafts from other slots to this window's. Calls run one after the other, so that drafts
   * which arrive during one call aren't missed.
   */
  function adoptReleasedDrafts() {
    adopting = adopting.then(async () => {
      try {
        const keys = await readDraftKeys(other => other !== slot);
        if (keys.length) await adoptDrafts(store, keys, saveDrafts);
      } catch (error: any) {
        console.warn('Drafts of other windows were not restored', error?.name);
      }
    });
    return adopting;
  }

  let releasing = Promise.resolve();
  function release() {
    if (!store.getState().feed.unsent.size) return;
    releasing = releasing
      .then(() => releaseDrafts(store))
      .catch(error => console.warn('Drafts were not released to other windows', error?.name));
  }

  /** Deletes picked pictures that no user's draft on this device refers to. */
  async function dropPictures() {
    // most devices have no such pictures, and needn't load `pickedPictures` at the start
    if (!(await keyValueStore.keys()).some(key => key.startsWith(PICTURES))) return;
    // an editor in another window may use a picture that isn't in a draft yet
    if (!(await windows.isAlone())) return;
    const {deleteUnusedPictures} = await import('@/app/services/pickedPictures');
    await deleteUnusedPictures(readTexts);
  }

  return {
    saveDrafts,
    adoptReleasedDrafts,
    dropPictures,
    /** Returns actions that restore the drafts saved under this window's slot. */
    async getRestoreActions(): Promise<PlainAction[]> {
      const keys = await readDraftKeys(each => each === slot).catch(() => []);
      const texts = await Promise.all(
        keys.map(async key => {
          try {
            const text = await readDraft(key);
            // with the key in `written`, the next write deletes it from the storage if the draft isn't restored
            written.set(key, undefined);
            return text;
          } catch {
            // the key stays, because the next start may be able to read it
            return undefined;
          }
        }),
      );
      return actionsToRestoreDrafts(texts.filter(text => text !== undefined));
    },
    /** From now on every change of a draft is written at once. */
    startSaving() {
      const tablesNow = () => {
        const {draftById, articleById, feedById, reviewById, unsent} = store.getState().feed;
        return [draftById, articleById, feedById, reviewById, unsent];
      };
      let seen = tablesNow();
      const first = textsNow();
      writeAtPageEnd(() => {
        const texts = textsNow();
        const unwritten: [string, string][] = [];
        for (const [key, text] of texts) {
          if (!isUnchangedDraft(written.get(key) ?? first.get(key), text)) unwritten.push([key, JSON.stringify(text)]);
        }
        // a page that is closing can't delete keys: an empty text makes the next start delete the key
        for (const key of written.keys()) if (!texts.has(key)) unwritten.push([key, '']);
        return unwritten;
      });
      store.subscribe(() => {
        const now = tablesNow();
        if (now.every((table, at) => table === seen[at])) return;
        if (now.at(-1) !== seen.at(-1)) release();
        seen = now;
        const texts = textsNow();
        const isChanged = [...texts].some(([key, text]) => !isUnchangedDraft(written.get(key), text));
        if (!isChanged && texts.size === written.size) return;
        // the editor is a separate web page, so `userActivity` doesn't notice key presses in it
        markUserActive();
        saveDrafts();
      });
      // deletes drafts that weren't restored because their author has signed out in another window
      if (textsNow().size !== written.size) saveDrafts();
      release();
    },
  };
}
