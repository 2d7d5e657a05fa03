import {osName} from '@/app/platform/os';
import {windows} from '@/app/platform/windows';
import {action, type Thunk} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {type Outcome, outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {type DraftParams, keepFeedDraft, postFeedDraft, updateFeedDraft} from '@/packages/content/actions/feedDrafts';
import {postFeed, updateFeed} from '@/packages/content/actions/feedPublishing';
import {fetchTextThere} from '@/packages/content/actions/textQuestions';
import {draftsIn, findDraft, hereOf} from '@/packages/content/model/feed/drafts';
import {nextStep, type TextHere} from '@/packages/content/model/feed/nextStep';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import type {Draft, Sent} from '@/packages/content/model/records/feed/Draft';
import {getSaving} from './currentStore';
import {openPageOf} from './openTexts';
import {isWaiting, recallPictures, withUploads} from './pickedPictures';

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
 *
 * Nothing here remembers anything of a text but that it is at work on it.
 */

type Ask = Awaited<ReturnType<ReturnType<typeof fetchTextThere>>>;

/** So soon after an answer nobody can have opened the text elsewhere, gone on with it and saved it. */
const FRESH = 3000;

/** The last work on each text that hasn't ended. */
const works = new Map<string, Promise<unknown>>();
/** The saves that haven't begun: whoever asks for another one waits for the same. */
const waitingSaves = new Map<string, Promise<boolean>>();
const answeredAt = new Map<string, number>();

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

/** The draft of a text, as long as its writer is here. */
export const draftOfText = ({feed}: RootState, textId: string): Draft | undefined => findDraft(feed.draftById, textId);

function textHere(state: RootState, textId: string): TextHere | undefined {
  const draft = draftOfText(state, textId);
  return draft && hereOf(state.feed, draft);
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
      return dispatch(saveAll(textId));
    });
    waitingSaves.set(textId, save);
    save.then(() => dispatch(sendPictures(textId)));
    return save;
  };

const saveAll =
  (textId: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isFresh = Math.abs(Date.now() - (answeredAt.get(textId) ?? Number.NEGATIVE_INFINITY)) < FRESH;
    const {draftId = textId} = draftOfText(getState(), textId) ?? {};
    return windows.inOneWindow(`text:${draftId}`, async () => {
      let there: Ask | undefined = isFresh ? {} : undefined;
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
        there = {};
      }
    });
  };

/** What the backend holds; nothing when nobody answers. */
const ask =
  (textId: string, wanted: Sent['as']): Thunk<Promise<Ask | undefined>> =>
  async dispatch => {
    const answer = await dispatch(fetchTextThere({textId, wanted})).catch(() => undefined);
    if (answer) openPageOf(textId)?.onAnswer();
    return answer;
  };

/** An article took the place of the draft, or stands against it. */
const settle =
  (textId: string, step: 'choose' | 'end', {article}: Ask = {}): Thunk<boolean> =>
  (dispatch, getState) => {
    const {draftId = '', userId = ''} = draftOfText(getState(), textId) ?? {};
    if (article && step === 'end') {
      dispatch(action('ADD_FEED_DETAIL', {feedId: article.feed.id ?? draftId, feedDetail: article}));
      dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
    } else if (article && !textHere(getState(), textId)?.hasRival) {
      dispatch(action('ADD_PUBLISHED_RIVAL', {draftId, userId, feed: article.feed, article: article.currArticle}));
    }
    return step === 'end';
  };

/** Notes what goes out before it does, also on the device. */
const note =
  (textId: string, as: Sent['as']): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const noted = () => {
      const here = textHere(getState(), textId);
      return !here || (here.sent?.as === as && here.sent.words === here.words);
    };
    while (!noted()) {
      const {draftId = '', userId = ''} = draftOfText(getState(), textId)!;
      const {words} = textHere(getState(), textId)!;
      dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {sent: {as, words}}}));
      // its writer may go on meanwhile
      await getSaving().keepDrafts();
    }
  };

/** After an answer nothing is in doubt any more; a refusal is one, too. */
const hear =
  (textId: string, userId: string, result: Outcome): Thunk<void> =>
  (dispatch, getState) => {
    const {ok} = result;
    if (ok) answeredAt.set(textId, Date.now());
    const {draftId = '', sent} = draftOfText(getState(), textId) ?? {};
    const isAnswered = ok || (result.error?.error ?? result.error)?.code > 0;
    if (sent && isAnswered) dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {sent: undefined}}));
    openPageOf(textId)?.onAnswer();
  };

const send =
  (textId: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const before = draftOfText(getState(), textId);
    if (before) await recallPictures(paramsOf(getState(), before));
    await dispatch(note(textId, 'draft'));
    const draft = draftOfText(getState(), textId);
    if (!draft) return false;
    const params = paramsOf(getState(), draft);
    const save = draft.isLocalFeed ? postFeedDraft : updateFeedDraft;
    const result = await outcome(bind(save, dispatch), {...params, isPartial: isWaiting(params)});
    dispatch(hear(textId, draft.userId ?? '', result));
    return result.ok;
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
    await withUploads(before);
    const now = current();
    if (!now || isWaiting(now)) return;
    dispatch(keepFeedDraft(await withUploads(now)));
    await dispatch(saveText(textId));
  };

function paramsOf(state: RootState, {draftId, textId, articleId, isLocalFeed, parentOperType, statusId}: Draft) {
  const {
    title = '',
    abstract = '',
    content = '',
    wordCount = 0,
    cover,
    ...chosen
  } = feedDraftDetailInfoById(state, draftId);
  const {tags, ctrbTags, category, subCategory, isGlobal, privacy} = chosen;
  return {
    platform: osName,
    feedType: 'article' as const,
    operType: parentOperType ?? ('create' as const),
    ...{textId, feedId: draftId, articleId, isLocalFeed, statusId},
    ...{title, abstract, content, wordCount, images: cover ? [cover] : []},
    ...{tags, ctrbTags, category: category as '', subCategory, isGlobal, privacy},
  };
}

type Request = Pick<Parameters<typeof postFeed>[0], 'tags' | 'ctrbTags' | 'privacy' | 'subCategory' | 'isGlobal'>;

/** "overtaken" when its writer has to choose first. */
type Published = Outcome | {ok: false; error: 'overtaken'};

/** Makes an article of a text, in the places that its writer chose. */
export const publishText =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  (dispatch, getState) =>
    inOneHand(textId, () => {
      const {draftId = textId} = draftOfText(getState(), textId) ?? {};
      return windows.inOneWindow(`text:${draftId}`, () => dispatch(publish(textId, request)));
    });

const publish =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  async (dispatch, getState) => {
    const here = () => textHere(getState(), textId);
    const {draftId = '', userId = ''} = draftOfText(getState(), textId) ?? {};
    // what another device wrote must not go out in place of what stands on the page
    if (here()?.isSaved) dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {syncFlag: false}}));
    const there = here()?.isNew && !here()?.sent ? {} : await dispatch(ask(textId, 'article'));
    if (!there) return {ok: false, error: {}};
    const step = nextStep(here(), there, 'article');
    if (step === 'choose' || step === 'end') {
      const {draftId: feedId = there.article?.feed.id} = draftOfText(getState(), textId) ?? {};
      return dispatch(settle(textId, step, there)) ? {ok: true, value: {feedId}} : {ok: false, error: 'overtaken'};
    }
    // under a name that the backend gave it can't become two articles
    if (here()?.isNew && !(await dispatch(send(textId))) && here()?.sent) return {ok: false, error: {}};
    await dispatch(note(textId, 'article'));
    const draft = draftOfText(getState(), textId);
    if (!draft) return {ok: false, error: {}};
    const {isLocalFeed, ...params} = paramsOf(getState(), draft);
    const call = draft.parentOperType === 'update' ? updateFeed : postFeed;
    const asked = {...params, ...request, isLocalFeed, isDraft: true, postType: 'fromDraft' as const};
    const result = await outcome(bind(call, dispatch), asked);
    dispatch(hear(textId, draft.userId ?? '', result));
    return result;
  };

/** Once at each start, and when the line is back: what the backend lacks of all that its writer has begun. */
export const saveTexts = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const unsaved = draftsIn(getState().feed.draftById).filter(
    ({draftType, syncFlag, sent}) => draftType === 'feed' && (!syncFlag || sent),
  );
  for (const {textId = ''} of [...unsaved.values()]) {
    await dispatch(saveText(textId));
    await dispatch(sendPictures(textId));
  }
};
