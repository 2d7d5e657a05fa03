import {windows} from '@/app/platform/windows';
import {action, type Thunk} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {type DraftParams, keepFeedDraft} from '@/packages/content/actions/feedDrafts';
import {postFeed, updateFeed} from '@/packages/content/actions/feedPublishing';
import {renewRival} from '@/packages/content/actions/textQuestions';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import {nextStep} from '@/packages/content/model/feed/nextStep';
import type {Sent} from '@/packages/content/model/records/feed/Draft';
import {openPageOf} from './openTexts';
import {addressed, isWaiting, uploadPictures} from './pickedPictures';
import {type Answered, askBackend, draftOfText, hear, isFresh, note, paramsOf, send, textHere} from './textCalls';

/*
 * What happens between a key press and the backend.
 *
 * 1. A page hands over what was typed, within a second (`keepText`). From then on the draft in the store is the text: its
 *    words, where they are to go, the version that they go on from, and what went out and wasn't answered. The device
 *    has each change a moment later (`store/keptDrafts.ts`), and gives it back at the next start.
 * 2. After a pause of its writer the text is saved (`saveText`), and again when his page closes, at each start and when
 *    the line is back. `nextStep` tells what to do, from the draft and from what the backend holds. Whatever goes out is
 *    noted first, so that after a lost answer the next step is to ask.
 * 3. `publishText` makes an article of it in the same way.
 * 4. When the answer to a first save was lost, the backend may hold the text, and another device or window may have gone on
 *    with it. Its name, which goes out with it (`textNames.ts`), tells: the next question looks for it among drafts
 *    (`draftLists.ts`) and articles (`textQuestions.ts`), and the text goes on as what it finds.
 *
 * A text is in one hand at a time. All work on it waits in a queue here, and for the other windows of a browser. Its calls
 * wait in a second queue (`textTurns.ts`), since pages make some themselves: deleting a draft, say.
 *
 * Nothing here remembers anything of a text but that it is at work on it.
 */

/** The last work on each text that hasn't ended. */
const works = new Map<string, Promise<unknown>>();
/** The saves that haven't begun: whoever asks for another one waits for the same. */
const waitingSaves = new Map<string, Promise<boolean>>();

/** One thing after the other. */
function inOneHand<T>(textId: string, work: () => Promise<T>): Promise<T> {
  const before = works.get(textId) ?? Promise.resolve();
  const now = before.then(work, work);
  works.set(textId, now);
  const end = () => {
    if (works.get(textId) === now) works.delete(textId);
  };
  now.then(end, end);
  return now;
}

/** Takes over what a page has. */
export const keepText =
  (text: DraftParams & {textId: string}): Thunk<void> =>
  dispatch =>
    void dispatch(keepFeedDraft(text));

/** Its writer has emptied a text: of one that never went out nothing is left. */
export const emptyText =
  (textId: string): Thunk<void> =>
  (dispatch, getState) => {
    const {draftId, userId = '', isLocalFeed, parentOperType, sent} = draftOfText(getState(), textId) ?? {};
    if (isLocalFeed && parentOperType === 'create' && !sent) dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
  };

/** Brings a text to the backend as a draft; false when it isn't there, or its writer has to choose. */
export const saveText =
  (textId: string): Thunk<Promise<boolean>> =>
  dispatch => {
    const waiting = waitingSaves.get(textId);
    if (waiting) return waiting;
    const save = inOneHand(textId, () => {
      waitingSaves.delete(textId);
      return dispatch(saveAll(textId)).catch(error => {
        // its pictures, say, couldn't be read: whoever waits must go on
        console.warn('A text was not saved', error?.name);
        return false;
      });
    });
    waitingSaves.set(textId, save);
    save.then(() => dispatch(sendPictures(textId))).catch(() => undefined);
    return save;
  };

const saveAll =
  (textId: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const {draftId = textId} = draftOfText(getState(), textId) ?? {};
    return windows.inOneWindow(`text:${draftId}`, async () => {
      const known = (): Answered | undefined => (isFresh(textId) ? {} : undefined);
      let there = known();
      for (;;) {
        const here = textHere(getState(), textId);
        const step = nextStep(here, there);
        if (step === 'nothing') return here !== undefined;
        if (step === 'choose' || step === 'end') return dispatch(settle(textId, step, there));
        if (step === 'ask') {
          there = await dispatch(ask(textId, 'draft'));
          if (!there) return false;
          continue;
        }
        if (!(await dispatch(send(textId)))) return false;
        // pictures may be left, which take their time
        if (textHere(getState(), textId)?.words === here?.words) return true;
        there = known();
      }
    });
  };

/** What the backend holds. Of two drafts that are the same text, the one that it knows is saved first. */
const ask =
  (textId: string, wanted: Sent['as']): Thunk<Promise<Answered | undefined>> =>
  async dispatch => {
    const there = await dispatch(askBackend(textId, wanted));
    if (!there?.twin) return there;
    const now = (await dispatch(saveText(there.twin))) ? await dispatch(askBackend(textId, wanted)) : undefined;
    // its pictures may still be on their way
    return now?.twin ? undefined : now;
  };

/** An article took the place of the draft, or stands against it. */
const settle =
  (textId: string, step: 'choose' | 'end', there: Answered = {}): Thunk<boolean> =>
  (dispatch, getState) => {
    const {article} = there;
    const {draftId = '', userId = ''} = draftOfText(getState(), textId) ?? {};
    if (article && step === 'end') {
      dispatch(action('ADD_FEED_DETAIL', {feedId: article.feed.id ?? draftId, feedDetail: article}));
      dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
      openPageOf(textId)?.onPublished(article.feed.id ?? draftId);
    } else if (article) {
      dispatch(renewRival(draftId, there));
    }
    return step === 'end';
  };

/** Other devices have no pictures but those that are uploaded. */
const sendPictures =
  (textId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const current = () => {
      const draft = draftOfText(getState(), textId);
      return draft && paramsOf(getState(), draft);
    };
    const before = current();
    if (!before || !isWaiting(before)) return;
    await uploadPictures(before);
    const after = current();
    const now = after && addressed(after);
    if (!now || isWaiting(now)) return;
    // at once: its writer may be typing
    dispatch(keepFeedDraft(now));
    await dispatch(saveText(textId));
  };

type Chosen = 'tags' | 'ctrbTags' | 'knownTags' | 'privacy' | 'subCategory' | 'isGlobal';
type Request = Pick<Parameters<typeof postFeed>[0], Chosen>;

/** "overtaken" when its writer has to choose first, "public" when it can't be kept from others any more. */
type Published = Outcome | {ok: false; error: 'overtaken' | 'public'};

/** Makes an article of a text, in the places that its writer chose. */
export const publishText =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  (dispatch, getState) =>
    inOneHand(textId, () => {
      const {draftId = textId} = draftOfText(getState(), textId) ?? {};
      const published = windows.inOneWindow(`text:${draftId}`, () => dispatch(publish(textId, request)));
      return published.catch(error => ({ok: false, error}));
    });

const publish =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  async (dispatch, getState) => {
    const here = () => textHere(getState(), textId);
    const {draftId = '', userId = '', knownTags = []} = draftOfText(getState(), textId) ?? {};
    // what another device wrote must not go out in place of what stands on the page
    if (here()?.isSaved) dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {syncFlag: false}}));
    const there = here()?.isNew && !here()?.sent ? {} : await dispatch(ask(textId, 'article'));
    if (!there) return {ok: false, error: {}};
    const step = nextStep(here(), there, 'article');
    dispatch(renewRival(draftOfText(getState(), textId)?.draftId ?? '', there));
    if (step === 'choose') return {ok: false, error: 'overtaken'};
    // what is public stays so: everybody would read what is meant for himself or his class
    const shown = there.article?.feed.privacy ? undefined : there.article;
    if (request.privacy && shown && shown.words !== here()?.words) return {ok: false, error: 'public'};
    // under a name that the backend gave it can't become two articles
    if (here()?.isNew && !(await dispatch(send(textId))) && here()?.sent) return {ok: false, error: {}};
    const lists = [...knownTags, ...(request.knownTags ?? []), request.ctrbTags];
    const known = {knownTags: [...new Map(lists.map(tags => [JSON.stringify(tags), tags])).values()]};
    dispatch(action('UPDATE_DRAFT', {draftId: draftOfText(getState(), textId)?.draftId ?? '', userId, fields: known}));
    await dispatch(note(textId, 'article'));
    const draft = draftOfText(getState(), textId);
    if (!draft) return {ok: false, error: {}};
    const {isLocalFeed, ...params} = paramsOf(getState(), draft);
    const call = draft.parentOperType === 'update' ? updateFeed : postFeed;
    const newest = there.article?.feed;
    const asked = {...params, ...request, ...known, newest, isLocalFeed, isDraft: true, postType: 'fromDraft' as const};
    const result = await outcome(bind(call, dispatch), asked);
    dispatch(hear(textId, draft, result));
    return result;
  };

/** Once at each start, and when the line is back: what the backend lacks of all that its writer has begun. */
export const saveTexts = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const unsaved = draftsIn(getState().feed.draftById).filter(
    ({draftType, syncFlag, sent}) => draftType === 'feed' && (!syncFlag || sent),
  );
  const ids = [...unsaved.values()].map(({textId = ''}) => textId);
  for (const textId of ids) await dispatch(saveText(textId));
  await Promise.all(ids.map(textId => dispatch(sendPictures(textId))));
};
