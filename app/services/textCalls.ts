import {osName} from '@/app/platform/os';
import {action, type Thunk} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {withTimeout} from '@/packages/common/withTimeout';
import {fetchBackendVersion} from '@/packages/content/actions/backendVersions';
import {postFeedDraft, updateFeedDraft} from '@/packages/content/actions/feedDrafts';
import {comparableTargets, findDraft, localVersionOf} from '@/packages/content/model/feed/drafts';
import type {LocalVersion} from '@/packages/content/model/feed/nextStep';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import type {Draft, SentText} from '@/packages/content/model/records/feed/Draft';
import {getPersistence} from './currentStore';
import {editorPageOf} from './editorPages';
import {hasPendingUploads, loadStoredPictures} from './pickedPictures';

// The requests that `textWorker.ts` makes for a text.

/**
 * For this many milliseconds after a request, the backend's version of a text counts as known: no other device can
 * open, change and save the text so quickly.
 */
const FRESH = 3000;
const isRecent = (sentAt = Number.NEGATIVE_INFINITY) => Math.abs(Date.now() - sentAt) < FRESH;

/** For each `textId`, when the last successful request was sent. Its response may have come much later. */
const sentAtByText = new Map<string, number | undefined>();
export const isBackendVersionKnown = (textId: string) => isRecent(sentAtByText.get(textId));

/** Milliseconds after which a request without a response can no longer reach the backend. */
const LONGEST_DELAY = 10_000;

/** The draft of a text; undefined when its author isn't signed in. */
export const draftOfText = ({feed}: RootState, textId: string): Draft | undefined => findDraft(feed.draftById, textId);

export function localVersion(state: RootState, textId: string): LocalVersion | undefined {
  const draft = draftOfText(state, textId);
  return draft && localVersionOf(state.feed, draft);
}

export type FetchedVersion = Awaited<ReturnType<ReturnType<typeof fetchBackendVersion>>>;

/** Fetches the backend's version of a text. Returns undefined if there was no response. */
export const tryFetchBackendVersion =
  (textId: string, wanted: SentText['as']): Thunk<Promise<FetchedVersion | undefined>> =>
  async (dispatch, getState) => {
    const ask = () => dispatch(fetchBackendVersion({textId, wanted})).catch(() => undefined);
    const askedAt = Date.now();
    let answer = await ask();
    const {isNew, sent} = localVersion(getState(), textId) ?? {};
    const left = LONGEST_DELAY - Math.abs(Date.now() - (sent?.at ?? Number.NEGATIVE_INFINITY));
    // the app ended while it was sending this text, and the request may still reach the backend: wait, then ask again
    if (answer && isNew && left > 0) {
      await new Promise(resolve => setTimeout(resolve, left));
      answer = await ask();
    } else if (answer && !isRecent(askedAt)) {
      // the response was slow and may be outdated; ask only once more, because the next one may be as slow
      answer = await ask();
    }
    if (answer) editorPageOf(textId)?.onAnswer();
    return answer;
  };

/**
 * Records in the draft, and on the device, which text is about to be sent. If the response is lost, the app can find
 * out later whether the text has arrived.
 */
export const storeRequestInDraft =
  (textId: string, as: SentText['as']): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    for (let before: string | undefined; ; ) {
      const {draftId = '', userId = '', feedId = '', knownTargets = []} = draftOfText(getState(), textId) ?? {};
      const {words} = localVersion(getState(), textId) ?? {};
      const targets = comparableTargets(getState().feed.feedById.get(feedId));
      // the author may type while the draft is being stored: repeat until the current text is recorded
      if (words === undefined || (words === before && knownTargets.includes(targets))) return;
      before = words;
      const sent = {as, words, at: Date.now()};
      const fields = {sent, knownTargets: [...new Set([...knownTargets, targets])]};
      dispatch(action('UPDATE_DRAFT', {draftId, userId, fields}));
      // a storage that doesn't respond must not block the request
      await withTimeout(getPersistence().saveDrafts());
    }
  };

/**
 * Records the result of a request. `sent` stays in the draft only if there was no response, because the text may have
 * arrived or not. `called` is the draft as it was sent.
 */
export const storeResultInDraft =
  (textId: string, called: Draft, result: Outcome): Thunk<void> =>
  (dispatch, getState) => {
    const {ok} = result;
    const {draftId = '', sent} = draftOfText(getState(), textId) ?? {};
    const isAnswered = ok || isRefused(result.error?.error ?? result.error);
    if (ok) sentAtByText.set(textId, called.sent?.at);
    else if (!isAnswered) sentAtByText.delete(textId);
    const left = isAnswered ? undefined : {...sent!, at: undefined};
    if (sent) dispatch(action('UPDATE_DRAFT', {draftId, userId: called.userId ?? '', fields: {sent: left}}));
    editorPageOf(textId)?.onAnswer();
  };

/** Saves the current text to the backend as a draft. */
export const sendDraft =
  (textId: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const before = draftOfText(getState(), textId);
    if (before) await loadStoredPictures(requestParamsOf(getState(), before));
    await dispatch(storeRequestInDraft(textId, 'draft'));
    const draft = draftOfText(getState(), textId);
    if (!draft) return false;
    const params = requestParamsOf(getState(), draft);
    const save = draft.isLocalFeed ? postFeedDraft : updateFeedDraft;
    const result = await outcome(bindActionCreator(save, dispatch), {...params, isPartial: hasPendingUploads(params)});
    dispatch(storeResultInDraft(textId, draft, result));
    return result.ok;
  };

/** The parameters with which a text is saved or published. */
export function requestParamsOf(
  state: RootState,
  {draftId, textId, articleId, isLocalFeed, parentOperType, statusId}: Draft,
) {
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
