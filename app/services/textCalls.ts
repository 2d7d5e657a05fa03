import {osName} from '@/app/platform/os';
import {action, type Thunk} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {withPatience} from '@/packages/common/withPatience';
import {postFeedDraft, updateFeedDraft} from '@/packages/content/actions/feedDrafts';
import {fetchTextThere} from '@/packages/content/actions/textQuestions';
import {findDraft, hereOf} from '@/packages/content/model/feed/drafts';
import type {TextHere} from '@/packages/content/model/feed/nextStep';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import type {Draft, Sent} from '@/packages/content/model/records/feed/Draft';
import {getSaving} from './currentStore';
import {openPageOf} from './openTexts';
import {isWaiting, recallPictures} from './pickedPictures';

// What `textWorker.ts` asks and tells the backend of a text.

/** So soon after a call went out nobody can have opened the text elsewhere, gone on with it and saved it. */
const FRESH = 3000;
const isNow = (wentOut = Number.NEGATIVE_INFINITY) => Math.abs(Date.now() - wentOut) < FRESH;

/** When the last call went out that the backend did; its answer may have come much later. */
const doneCalls = new Map<string, number | undefined>();
export const isFresh = (textId: string) => isNow(doneCalls.get(textId));

/** No call takes longer to arrive. */
const ON_ITS_WAY = 10_000;

/** The draft of a text, as long as its writer is here. */
export const draftOfText = ({feed}: RootState, textId: string): Draft | undefined => findDraft(feed.draftById, textId);

export function textHere(state: RootState, textId: string): TextHere | undefined {
  const draft = draftOfText(state, textId);
  return draft && hereOf(state.feed, draft);
}

export type Answered = Awaited<ReturnType<ReturnType<typeof fetchTextThere>>>;

/** What the backend holds; nothing when nobody answers. */
export const askBackend =
  (textId: string, wanted: Sent['as']): Thunk<Promise<Answered | undefined>> =>
  async (dispatch, getState) => {
    const ask = () => dispatch(fetchTextThere({textId, wanted})).catch(() => undefined);
    const askedAt = Date.now();
    let answer = await ask();
    const {isNew, sent} = textHere(getState(), textId) ?? {};
    const left = ON_ITS_WAY - Math.abs(Date.now() - (sent?.at ?? Number.NEGATIVE_INFINITY));
    // the last run ended so lately that its call may still arrive
    if (answer && isNew && left > 0) {
      await new Promise(resolve => setTimeout(resolve, left));
      answer = await ask();
    } else if (answer && !isNow(askedAt)) {
      // once: on a slow line the next answer is as late
      answer = await ask();
    }
    if (answer) openPageOf(textId)?.onAnswer();
    return answer;
  };

/** Notes what goes out before it does, also on the device. */
export const note =
  (textId: string, as: Sent['as']): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    for (let before: string | undefined; ; ) {
      const {draftId = '', userId = ''} = draftOfText(getState(), textId) ?? {};
      const {words} = textHere(getState(), textId) ?? {};
      // its writer may have gone on meanwhile
      if (words === undefined || words === before) return;
      before = words;
      const sent = {as, words, at: Date.now()};
      dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {sent}}));
      // a device that doesn't answer keeps nothing from the backend
      await withPatience(getSaving().keepDrafts());
    }
  };

/** After an answer nothing is in doubt any more; a refusal is one, too. The draft is as it was when the call went out. */
export const hear =
  (textId: string, called: Draft, result: Outcome): Thunk<void> =>
  (dispatch, getState) => {
    const {ok} = result;
    const {draftId = '', sent} = draftOfText(getState(), textId) ?? {};
    const isAnswered = ok || isRefused(result.error?.error ?? result.error);
    if (ok) doneCalls.set(textId, called.sent?.at);
    else if (!isAnswered) doneCalls.delete(textId);
    const left = isAnswered ? undefined : {...sent!, at: undefined};
    if (sent) dispatch(action('UPDATE_DRAFT', {draftId, userId: called.userId ?? '', fields: {sent: left}}));
    openPageOf(textId)?.onAnswer();
  };

/** Saves a text as it stands. */
export const send =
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
    dispatch(hear(textId, draft, result));
    return result.ok;
  };

/** A text as the actions for drafts and articles take it. */
export function paramsOf(state: RootState, {draftId, textId, articleId, isLocalFeed, parentOperType, statusId}: Draft) {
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
