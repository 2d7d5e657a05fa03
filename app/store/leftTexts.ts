import {keyValueStore} from '@/app/platform/keyValueStore';
import {windows} from '@/app/platform/windows';
import type {AppStore} from '@/app/services/currentStore';
import {openPageOf} from '@/app/services/openTexts';
import {action} from '@/packages/common/actions';
import {accountOf} from '@/packages/common/slices';
import {isCalled} from '@/packages/content/actions/textTurns';
import {findDraft, wordsOf} from '@/packages/content/model/feed/drafts';
import {type KeptText, keptTexts, unsentTexts} from '@/packages/content/model/feed/keptTexts';
import {deskOf, isSame, keyAt, nameOf, readText, restoring} from './draftKeys';

// What was written in a window that closed, or by somebody who left it, goes on in whichever window he is found next.

/** No window sits at these. Of one text, several may have left a version each. */
const LEFT = [-1, -2, -3, -4, -5, -6];
/** At these somebody works for a moment only. */
const UNTIL_FREE = 50;
const TRIES = 10;
/** Some answers never come. */
const UNTIL_CLOSED = 1000;
const CLOSINGS = 5;

const pass = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** Its last words are still to come, or an answer that may end it. */
const isAtWork = ({draft}: KeptText) => Boolean(openPageOf(draft.textId ?? '')) || isCalled(draft);

const wordsIn = ({article}: KeptText) => wordsOf(article ?? {});

/** Whoever isn't here leaves his texts at a place of their own: he may come back in another window. */
export async function leaveTexts(store: AppStore) {
  const texts = unsentTexts(store.getState().feed);
  for (const {draft} of [...texts.filter(text => !isAtWork(text)), ...texts.filter(isAtWork)]) {
    const find = () => unsentTexts(store.getState().feed).find(text => nameOf(text.draft) === nameOf(draft));
    for (let tries = CLOSINGS; tries && find() && isAtWork({draft}); tries -= 1) await pass(UNTIL_CLOSED);
    for (const desk of LEFT) if (find()) await windows.atFreeDesk(desk, () => leaveAt(desk));
    // he may be in another window already
    windows.tellWaiting();

    async function leaveAt(desk: number) {
      const text = find();
      if (!text) return;
      const key = keyAt(desk, draft);
      const other = await readText(key);
      if (other && wordsIn(other) !== wordsIn(text)) return;
      await keyValueStore.set(key, JSON.stringify(text));
      const {draftId, userId = ''} = text.draft;
      // he may be back here
      if (isSame(find(), text)) store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
      else await keyValueStore.remove([key]);
    }
  }
}

/** Those of whoever is here. `keep` answers whether the device has them at this window's own place. */
export async function takeTexts(store: AppStore, keys: string[], keep: () => Promise<boolean>) {
  for (const desk of new Set(keys.map(deskOf))) {
    const there = keys.filter(key => deskOf(key) === desk);
    const take = () => takeFrom(there).then(() => true);
    for (let tries = desk < 0 ? TRIES : 1; tries && !(await windows.atFreeDesk(desk, take)); tries -= 1) {
      if (desk < 0) await pass(UNTIL_FREE);
    }
  }

  /** As long as both windows were open, this one and the other were as two devices. */
  async function takeFrom(there: string[]) {
    const writer = accountOf(store.getState());
    const found = await Promise.all(there.map(readText));
    const texts = found.filter(text => text !== undefined).filter(({draft}) => draft.userId === writer);
    // who writes on one of them has another version before him
    const {draftById} = store.getState().feed;
    const isOpen = ({textId, draftId}: KeptText['draft']) =>
      [textId, draftId, findDraft(draftById, draftId)?.textId].some(id => id && openPageOf(id));
    for (const one of restoring(texts.filter(({draft}) => !isOpen(draft)))) store.dispatch(one);
    if (!(await keep())) return;
    const held = new Map(keptTexts(store.getState().feed).map(text => [nameOf(text.draft), wordsIn(text)]));
    // of two unsaved versions the other one waits until this one is at the backend
    const isDone = (text?: KeptText) =>
      !text || text.draft.syncFlag === true || held.get(nameOf(text.draft)) === wordsIn(text);
    const done = await Promise.all(there.map(async key => isDone(await readText(key))));
    await keyValueStore.remove(there.filter((_, at) => done[at]));
  }
}
