import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {noteUse} from '@/app/platform/inUse';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {windows} from '@/app/platform/windows';
import type {AppStore} from '@/app/services/currentStore';
import {openPageOf} from '@/app/services/openTexts';
import {action, type PlainAction} from '@/packages/common/actions';
import {isObject} from '@/packages/common/kinds';
import {findDraft, wordsOf} from '@/packages/content/model/feed/drafts';
import {type KeptText, keptTexts} from '@/packages/content/model/feed/keptTexts';
import type {Draft} from '@/packages/content/model/records/feed/Draft';

// Each draft has a key of its own, so that a key press writes no more than its text. What stands there decides about the
// drafts, whatever the saved slices say.
const PREFIX = `${PERSIST_KEY_PREFIX}draft:`;
const PICTURES = `${PERSIST_KEY_PREFIX}picked:`;
const PAUSE_AFTER_FAILURE = 5000;

/** Each open window has a desk of its own; what closed windows left is taken over. */
const deskOf = (key: string) => Number(key.slice(PREFIX.length).split(':')[0]);

/** Nothing when it holds no text; it fails when the storage does. */
async function read(key: string): Promise<KeptText | undefined> {
  const kept = await keyValueStore.get(key);
  try {
    const text: unknown = JSON.parse(kept ?? '');
    return isObject(text) && isObject(text.draft) ? (text as unknown as KeptText) : undefined;
  } catch {
    return undefined;
  }
}

/** Two people may edit the same article on one device. */
const nameOf = ({userId = '', textId}: KeptText['draft']) => `${userId}:${textId}`;

const readKeys = async (isWanted: (desk: number) => boolean) =>
  (await keyValueStore.keys()).filter(key => key.startsWith(PREFIX) && isWanted(deskOf(key)));

/** Brings back what was written, each text to its writer. */
function restoring(texts: KeptText[]): PlainAction[] {
  const writers = new Set(texts.map(({draft}) => draft.userId));
  return [...writers].map(userId =>
    action('RESTORE_DRAFTS', {userId: userId ?? '', texts: texts.filter(({draft}) => draft.userId === userId)}),
  );
}

const isSame = (one: KeptText | undefined, other: KeptText) =>
  one !== undefined && (['draft', 'article', 'feed', 'review'] as const).every(part => one[part] === other[part]);

/** What the device keeps of all that anybody has begun on it. */
export async function openDrafts(store: AppStore) {
  const desk = await windows.takeDesk();
  const written = new Map<string, KeptText | undefined>();
  let waiting: Promise<boolean> | undefined;
  let writing = Promise.resolve(true);
  let timer: ReturnType<typeof setTimeout> | undefined;

  const textsNow = () =>
    new Map<string, KeptText & {draft: Draft}>(
      keptTexts(store.getState().feed).map(text => [`${PREFIX}${desk}:${nameOf(text.draft)}`, text]),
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

  /** As long as both windows were open, this one and the other were as two devices. */
  async function takeOver(other: number) {
    const keys = await readKeys(each => each === other);
    const texts = (await Promise.all(keys.map(read))).filter(text => text !== undefined);
    // who writes on one of them has another version before him
    const {draftById} = store.getState().feed;
    const isOpen = ({textId, draftId}: KeptText['draft']) =>
      [textId, draftId, findDraft(draftById, draftId)?.textId].some(id => id && openPageOf(id));
    for (const one of restoring(texts.filter(({draft}) => !isOpen(draft)))) store.dispatch(one);
    if (!(await keep())) return;
    const held = new Map([...textsNow().values()].map(text => [nameOf(text.draft), wordsOf(text.article ?? {})]));
    // of two unsaved versions the other one waits until this one is at the backend
    const isDone = (text?: KeptText) =>
      !text || text.draft.syncFlag === true || held.get(nameOf(text.draft)) === wordsOf(text.article ?? {});
    const done = await Promise.all(keys.map(async key => isDone(await read(key))));
    await keyValueStore.remove(keys.filter((_, at) => done[at]));
  }

  async function takeOverAll() {
    try {
      const others = new Set((await readKeys(other => other !== desk)).map(deskOf));
      for (const other of others) await windows.atFreeDesk(other, () => takeOver(other));
    } catch (error: any) {
      console.warn('Drafts were left for later', error?.name);
    }
  }

  /** Pictures are kept as long as a text on this device names them, whoever wrote it. */
  async function dropPictures() {
    // most have none, and the first screen does without the code
    if (!(await keyValueStore.keys()).some(key => key.startsWith(PICTURES))) return;
    // the editor of another window may name some that no draft has yet
    if (!(await windows.isAlone())) return;
    const {dropUnnamed} = await import('@/app/services/pickedPictures');
    const readTexts = async () => Promise.all((await readKeys(() => true)).map(key => keyValueStore.get(key)));
    await dropUnnamed(async () => (await readTexts()).join());
  }

  return {
    keep,
    takeOverAll,
    dropPictures,
    /** The drafts of the last run, to be restored with everything else. */
    async restored(): Promise<PlainAction[]> {
      const keys = await readKeys(each => each === desk).catch(() => []);
      const texts = await Promise.all(
        keys.map(async key => {
          try {
            const text = await read(key);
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
      store.subscribe(() => {
        const now = tablesNow();
        if (now.every((table, at) => table === seen[at])) return;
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
    },
  };
}
