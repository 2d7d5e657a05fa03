import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {noteUse} from '@/app/platform/inUse';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {leaveAtEnd} from '@/app/platform/lastTexts';
import {windows} from '@/app/platform/windows';
import type {AppStore} from '@/app/services/currentStore';
import type {PlainAction} from '@/packages/common/actions';
import {type KeptText, keptTexts} from '@/packages/content/model/feed/keptTexts';
import type {Draft} from '@/packages/content/model/records/feed/Draft';
import {isSame, keyAt, readKeys, readText, restoring} from './draftKeys';
import {leaveTexts, takeTexts} from './leftTexts';

const PICTURES = `${PERSIST_KEY_PREFIX}picked:`;
const PAUSE_AFTER_FAILURE = 5000;

/** All of them. One that moves stands at its new place before it leaves the old one: whoever misses it looks again. */
async function readTexts(): Promise<string> {
  const texts = await Promise.all((await readKeys(() => true)).map(key => keyValueStore.get(key)));
  return texts.includes(undefined) ? readTexts() : texts.join();
}

/** What the device keeps of all that anybody has begun on it. */
export async function openDrafts(store: AppStore) {
  const desk = await windows.takeDesk();
  const written = new Map<string, KeptText | undefined>();
  let waiting: Promise<boolean> | undefined;
  let writing = Promise.resolve(true);
  let timer: ReturnType<typeof setTimeout> | undefined;

  const textsNow = () =>
    new Map<string, KeptText & {draft: Draft}>(
      keptTexts(store.getState().feed).map(text => [keyAt(desk, text.draft), text]),
    );

  async function write(): Promise<boolean> {
    const texts = textsNow();
    let isDone = true;
    for (const [key, text] of texts) {
      if (isSame(written.get(key), text)) continue;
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
      // a full phone can't even delete, and what is left would come back at the next start
      isTidy = false;
    }
    clearTimeout(timer);
    if (!isDone || !isTidy) timer = setTimeout(keep, PAUSE_AFTER_FAILURE);
    return isDone;
  }

  /** Writes what has changed since; false when the device doesn't take everything. */
  function keep(): Promise<boolean> {
    waiting ??= writing.then(() => {
      waiting = undefined;
      writing = write();
      return writing;
    });
    return waiting;
  }

  let taking = Promise.resolve();
  /** One after the other: what came while the last one looked must not be passed over. */
  function takeOver() {
    taking = taking.then(async () => {
      try {
        const keys = await readKeys(other => other !== desk);
        if (keys.length) await takeTexts(store, keys, keep);
      } catch (error: any) {
        console.warn('Drafts were left for later', error?.name);
      }
    });
    return taking;
  }

  let leaving = Promise.resolve();
  function leave() {
    if (!store.getState().feed.unsent.size) return;
    leaving = leaving
      .then(() => leaveTexts(store))
      .catch(error => console.warn('Texts stay in their window', error?.name));
  }

  /** Pictures are kept as long as a text on this device names them, whoever wrote it. */
  async function dropPictures() {
    // most have none, and the first screen does without the code
    if (!(await keyValueStore.keys()).some(key => key.startsWith(PICTURES))) return;
    // the editor of another window may name some that no draft has yet
    if (!(await windows.isAlone())) return;
    const {dropUnnamed} = await import('@/app/services/pickedPictures');
    await dropUnnamed(readTexts);
  }

  return {
    keep,
    takeOver,
    dropPictures,
    /** The drafts of the last run, to be restored with everything else. */
    async restored(): Promise<PlainAction[]> {
      const keys = await readKeys(each => each === desk).catch(() => []);
      const texts = await Promise.all(
        keys.map(async key => {
          try {
            const text = await readText(key);
            // what holds no text, or isn't restored, goes with the next writing
            written.set(key, undefined);
            return text;
          } catch {
            // the next start may read it
            return undefined;
          }
        }),
      );
      return restoring(texts.filter(text => text !== undefined));
    },
    /** From now on every change of a draft is written at once. */
    follow() {
      const tablesNow = () => {
        const {draftById, articleById, feedById, reviewById, unsent} = store.getState().feed;
        return [draftById, articleById, feedById, reviewById, unsent];
      };
      let seen = tablesNow();
      const first = textsNow();
      leaveAtEnd(() => {
        const texts = textsNow();
        const unwritten: [string, string][] = [];
        for (const [key, text] of texts) {
          if (!isSame(written.get(key) ?? first.get(key), text)) unwritten.push([key, JSON.stringify(text)]);
        }
        // what holds no text goes at the next start
        for (const key of written.keys()) if (!texts.has(key)) unwritten.push([key, '']);
        return unwritten;
      });
      store.subscribe(() => {
        const now = tablesNow();
        if (now.every((table, at) => table === seen[at])) return;
        if (now.at(-1) !== seen.at(-1)) leave();
        seen = now;
        const texts = textsNow();
        const isChanged = [...texts].some(([key, text]) => !isSame(written.get(key), text));
        if (!isChanged && texts.size === written.size) return;
        // the keys of a text are pressed in a page of its own
        noteUse();
        keep();
      });
      // what wasn't restored: its writer has signed out in another window
      if (textsNow().size !== written.size) keep();
      leave();
    },
  };
}
