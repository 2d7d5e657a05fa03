import {keyValueStore} from '@/app/platform/keyValueStore';
import {windows} from '@/app/platform/windows';
import type {AppStore} from '@/app/services/currentStore';
import {editorPageOf} from '@/app/services/editorPages';
import {action} from '@/packages/common/actions';
import {accountIdOf} from '@/packages/common/slices';
import {hasPendingCall} from '@/packages/content/actions/textQueue';
import {comparableText, findDraft} from '@/packages/content/model/feed/drafts';
import {draftsOfSignedOutUsers, type StoredDraft, storedDrafts} from '@/packages/content/model/feed/storedDrafts';
import {
  actionsToRestoreDrafts,
  draftKey,
  isUnchangedDraft,
  readDraft,
  readDraftKeys,
  slotOf,
  userAndTextIdOf,
} from './draftKeys';

// Moves texts from closed windows, and from users who have signed out, to the window where their author is signed in
// next.

/**
 * Slots for the texts of users who have signed out; windows use no negative numbers. There are several, because windows
 * may leave different versions of the same text.
 */
const RELEASED_SLOTS = [-1, -2, -3, -4, -5, -6];
/** Milliseconds between tries to lock one of the `RELEASED_SLOTS`: other windows lock them only for a moment. */
const LOCK_PAUSE = 50;
const LOCK_TRIES = 10;
/**
 * Milliseconds between checks whether a text is still open or being sent. `CLOSED_CHECKS` limits the checks, since some
 * responses never come.
 */
const CLOSED_PAUSE = 1000;
const CLOSED_CHECKS = 5;

const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** Whether the text's page is still open or a request for it is running. */
const isBeingEdited = ({draft}: StoredDraft) => Boolean(editorPageOf(draft.textId ?? '')) || hasPendingCall(draft);

const wordsIn = ({article}: StoredDraft) => comparableText(article ?? {});

/** Moves the texts of users who have signed out to the `RELEASED_SLOTS`, where every window can find them. */
export async function releaseDrafts(store: AppStore) {
  const texts = draftsOfSignedOutUsers(store.getState().feed);
  for (const {draft} of [...texts.filter(text => !isBeingEdited(text)), ...texts.filter(isBeingEdited)]) {
    const find = () =>
      draftsOfSignedOutUsers(store.getState().feed).find(
        text => userAndTextIdOf(text.draft) === userAndTextIdOf(draft),
      );
    for (let tries = CLOSED_CHECKS; tries && find() && isBeingEdited({draft}); tries -= 1) await wait(CLOSED_PAUSE);
    for (const slot of RELEASED_SLOTS) if (find()) await windows.withFreeSlot(slot, () => moveTo(slot));
    // another window takes over the text at once if the author is signed in there
    windows.announceReleasedDrafts();

    async function moveTo(slot: number) {
      const text = find();
      if (!text) return;
      const key = draftKey(slot, draft);
      const other = await readDraft(key);
      if (other && wordsIn(other) !== wordsIn(text)) return;
      await keyValueStore.set(key, JSON.stringify(text));
      const {draftId, userId = ''} = text.draft;
      // if the author has signed in here again meanwhile, the text stays in this window
      if (isUnchangedDraft(find(), text)) store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
      else await keyValueStore.remove([key]);
    }
  }
}

/**
 * Takes over the current user's texts from other slots. `saveDrafts` saves them under this window's slot, and returns
 * false if that fails.
 */
export async function adoptDrafts(store: AppStore, keys: string[], saveDrafts: () => Promise<boolean>) {
  for (const slot of new Set(keys.map(slotOf))) {
    // read the keys again: if the other window has only just closed, this also restores its last texts, see
    // `writeAtPageEnd`
    const take = async () => {
      await adoptFrom(await readDraftKeys(each => each === slot));
      return true;
    };
    for (let tries = slot < 0 ? LOCK_TRIES : 1; tries && !(await windows.withFreeSlot(slot, take)); tries -= 1) {
      if (slot < 0) await wait(LOCK_PAUSE);
    }
  }

  /**
   * Restores the current user's texts. If two windows have edited the same text, that is a conflict, as between two
   * devices.
   */
  async function adoptFrom(slotKeys: string[]) {
    const writer = accountIdOf(store.getState());
    const found = await Promise.all(slotKeys.map(readDraft));
    const texts = found.filter(text => text !== undefined).filter(({draft}) => draft.userId === writer);
    // a text that is open on a publish page isn't restored: that could replace the version that the page shows
    const {draftById} = store.getState().feed;
    const isOpen = ({textId, draftId}: StoredDraft['draft']) =>
      [textId, draftId, findDraft(draftById, draftId)?.textId].some(id => id && editorPageOf(id));
    for (const one of actionsToRestoreDrafts(texts.filter(({draft}) => !isOpen(draft)))) store.dispatch(one);
    if (!(await saveDrafts())) return;
    const held = new Map(storedDrafts(store.getState().feed).map(text => [userAndTextIdOf(text.draft), wordsIn(text)]));
    // delete a text from its slot only if the backend has it (`syncFlag`), or this window has stored the same words
    const isDone = (text?: StoredDraft) =>
      !text || text.draft.syncFlag === true || held.get(userAndTextIdOf(text.draft)) === wordsIn(text);
    const done = await Promise.all(slotKeys.map(async key => isDone(await readDraft(key))));
    await keyValueStore.remove(slotKeys.filter((_, at) => done[at]));
  }
}
