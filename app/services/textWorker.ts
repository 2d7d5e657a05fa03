import {windows} from '@/app/platform/windows';
import {action, type Thunk} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {withCacheClear} from '@/packages/common/callbacks';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {refreshConflict} from '@/packages/content/actions/backendVersions';
import {type DraftParams, storeFeedDraft} from '@/packages/content/actions/feedDrafts';
import {postFeed, updateFeed} from '@/packages/content/actions/feedPublishing';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import {nextStep} from '@/packages/content/model/feed/nextStep';
import type {SentText} from '@/packages/content/model/records/feed/Draft';
import {editorPageOf} from './editorPages';
import {hasPendingUploads, uploadPictures, withUploadedUrlsIn} from './pickedPictures';
import {
  draftOfText,
  type FetchedVersion,
  isBackendVersionKnown,
  localVersion,
  requestParamsOf,
  sendDraft,
  storeRequestInDraft,
  storeResultInDraft,
  tryFetchBackendVersion,
} from './textCalls';

/*
 * How typed text reaches the backend. A "text" is an article that is being written; its `textId` never changes.
 *
 * 1. Within a second the page writes what was typed into the text's draft in the store (`storeText`). The draft holds
 *    the content, its tags and groups, the version that it is based on, and the last request that got no response. The
 *    device stores each change a moment later (`store/draftStorage.ts`) and restores it at the next start.
 * 2. The text is saved to the backend (`saveText`) when its author pauses, when the page closes, at each start and
 *    after a reconnect. `nextStep` compares the draft with what the backend holds and decides what to do. Each request
 *    is recorded before it is sent, so that after a lost response the backend is asked first.
 * 3. `publishText` publishes the text as an article in the same way.
 * 4. If the response to a first save was lost, the backend may hold the text under an id that is unknown here, and
 *    another device or window may have changed it. Each text is sent with a hidden name (`textNames.ts`), by which it
 *    is then found among the drafts (`draftLists.ts`) and the articles (`backendVersions.ts`).
 *
 * Only one operation at a time works on a text. Further operations wait in a queue in this file (`runExclusive`), and
 * until no other window of the browser works on the text. Requests wait in a second queue (`textQueue.ts`), because
 * pages also send some directly, for instance to delete a draft.
 *
 * This file stores nothing about a text except its running operations.
 */

/** The last operation on each text, until it has ended. */
const works = new Map<string, Promise<unknown>>();
/** Saves that haven't started: further callers get the same promise. */
const waitingSaves = new Map<string, Promise<boolean>>();
/**
 * Texts whose publishing waits for earlier saves. If such a save finds that the text is already published, it must not
 * delete the draft, which `publish` still needs.
 */
const waitingToPublish = new Set<string>();

/** Runs `work` after all earlier operations on the same text. */
function runExclusive<T>(textId: string, work: () => Promise<T>): Promise<T> {
  const before = works.get(textId) ?? Promise.resolve();
  const now = before.then(work, work);
  works.set(textId, now);
  const end = () => {
    if (works.get(textId) === now) works.delete(textId);
  };
  now.then(end, end);
  return now;
}

/** Writes a page's text into its draft. */
export const storeText =
  (text: DraftParams & {textId: string}): Thunk<void> =>
  dispatch =>
    void dispatch(storeFeedDraft(text));

/** Called when the author has cleared a text: deletes its draft if that was never sent. */
export const deleteClearedDraft =
  (textId: string): Thunk<void> =>
  (dispatch, getState) => {
    const {draftId, userId = '', isLocalFeed, parentOperType, sent} = draftOfText(getState(), textId) ?? {};
    if (isLocalFeed && parentOperType === 'create' && !sent) dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
  };

/**
 * Saves a text to the backend as a draft; false when that fails, or when its author must choose between two versions.
 */
export const saveText =
  (textId: string): Thunk<Promise<boolean>> =>
  dispatch => {
    const waiting = waitingSaves.get(textId);
    if (waiting) return waiting;
    const save = runExclusive(textId, () => {
      waitingSaves.delete(textId);
      return dispatch(saveAll(textId)).catch(error => {
        // for instance because a stored picture can't be read; callers must still get a result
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
      const known = (): FetchedVersion | undefined => (isBackendVersionKnown(textId) ? {} : undefined);
      let there = known();
      for (;;) {
        const here = localVersion(getState(), textId);
        const step = nextStep(here, there);
        if (step === 'nothing') return here !== undefined;
        if (step === 'end' && waitingToPublish.has(textId)) return true;
        if (step === 'choose' || step === 'end') return dispatch(applyStep(textId, step, there));
        if (step === 'ask') {
          there = await dispatch(fetchAfterSavingDuplicate(textId, 'draft'));
          if (!there) return false;
          continue;
        }
        if (!(await dispatch(sendDraft(textId)))) return false;
        // the backend has the current text. Pictures may be missing: `sendPictures` uploads them and saves again
        if (localVersion(getState(), textId)?.words === here?.words) return true;
        there = known();
      }
    });
  };

/**
 * Fetches the backend's version of a text. If another draft on this device is the same text, that draft is
 * saved first.
 */
const fetchAfterSavingDuplicate =
  (textId: string, wanted: SentText['as']): Thunk<Promise<FetchedVersion | undefined>> =>
  async dispatch => {
    const there = await dispatch(tryFetchBackendVersion(textId, wanted));
    if (!there?.unsavedDuplicate) return there;
    const now = (await dispatch(saveText(there.unsavedDuplicate)))
      ? await dispatch(tryFetchBackendVersion(textId, wanted))
      : undefined;
    // the duplicate couldn't be saved completely, for instance because its pictures aren't uploaded: give up for now
    return now?.unsavedDuplicate ? undefined : now;
  };

/** Deletes a draft whose text is published, and stores the article. Returns the article's feed id. */
const replaceDraft =
  (textId: string, article: NonNullable<FetchedVersion['article']>): Thunk<string> =>
  (dispatch, getState) => {
    const {draftId = '', userId = ''} = draftOfText(getState(), textId) ?? {};
    const feedId = article.feed.id ?? draftId;
    const published = action('ADD_FEED_DETAIL', {feedId, feedDetail: article});
    dispatch(withCacheClear(published, action('DELETE_LOCAL_DRAFT', {draftId, userId})));
    return feedId;
  };

/** Handles an article that replaces the draft ("end") or is in conflict with it ("choose"). */
const applyStep =
  (textId: string, step: 'choose' | 'end', there: FetchedVersion = {}): Thunk<boolean> =>
  (dispatch, getState) => {
    const {article} = there;
    if (article && step === 'end') {
      const feedId = dispatch(replaceDraft(textId, article));
      editorPageOf(textId)?.onPublished(feedId);
    } else if (article) {
      dispatch(refreshConflict(draftOfText(getState(), textId)?.draftId ?? '', there));
    }
    return step === 'end';
  };

/** Uploads a text's pictures and saves it again, because other devices can only load uploaded ones. */
const sendPictures =
  (textId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const current = () => {
      const draft = draftOfText(getState(), textId);
      return draft && requestParamsOf(getState(), draft);
    };
    const before = current();
    if (!before || !hasPendingUploads(before)) return;
    await uploadPictures(before);
    const after = current();
    const now = after && withUploadedUrlsIn(after);
    if (!now || hasPendingUploads(now)) return;
    // no `await` between `current()` and this dispatch, or it would overwrite text that was typed meanwhile
    dispatch(storeFeedDraft(now));
    await dispatch(saveText(textId));
  };

type Chosen = 'tags' | 'ctrbTags' | 'knownTags' | 'privacy' | 'subCategory' | 'isGlobal';
type Request = Pick<Parameters<typeof postFeed>[0], Chosen>;

/** "overtaken": the author must first choose between two versions. "public": the article can't become private again. */
type Published = Outcome | {ok: false; error: 'overtaken' | 'public'};

/** Publishes a text with the tags and groups that its author has chosen. */
export const publishText =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  (dispatch, getState) => {
    waitingToPublish.add(textId);
    return runExclusive(textId, () => {
      waitingToPublish.delete(textId);
      const {draftId = textId} = draftOfText(getState(), textId) ?? {};
      const published = windows.inOneWindow(`text:${draftId}`, () => dispatch(publish(textId, request)));
      return published.catch(error => ({ok: false, error}));
    });
  };

const publish =
  (textId: string, request: Request): Thunk<Promise<Published>> =>
  async (dispatch, getState) => {
    const here = () => localVersion(getState(), textId);
    const {draftId = '', userId = '', knownTags = []} = draftOfText(getState(), textId) ?? {};
    // mark the text as unsaved, or a newer version from the backend would replace it and be published
    if (here()?.isSaved) dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {syncFlag: false}}));
    const there = here()?.isNew && !here()?.sent ? {} : await dispatch(fetchAfterSavingDuplicate(textId, 'article'));
    if (!there) return {ok: false, error: {}};
    const step = nextStep(here(), there, 'article');
    dispatch(refreshConflict(draftOfText(getState(), textId)?.draftId ?? '', there));
    if (step === 'choose') return {ok: false, error: 'overtaken'};
    // a public article can't become private again, so everybody could read text that is meant to be private
    const shown = there.article?.feed.privacy ? undefined : there.article;
    if (request.privacy && shown && shown.words !== here()?.words) return {ok: false, error: 'public'};
    // save a new text first: once it has an id from the backend, repeating a failed publish can't create a second
    // article
    if (here()?.isNew && !(await dispatch(sendDraft(textId))) && here()?.sent) return {ok: false, error: {}};
    const lists = [...knownTags, ...(request.knownTags ?? []), request.ctrbTags];
    const known = {knownTags: [...new Map(lists.map(tags => [JSON.stringify(tags), tags])).values()]};
    dispatch(action('UPDATE_DRAFT', {draftId: draftOfText(getState(), textId)?.draftId ?? '', userId, fields: known}));
    await dispatch(storeRequestInDraft(textId, 'article'));
    const draft = draftOfText(getState(), textId);
    if (!draft) return {ok: false, error: {}};
    const {isLocalFeed, ...params} = requestParamsOf(getState(), draft);
    const call = draft.parentOperType === 'update' ? updateFeed : postFeed;
    const newest = there.article?.feed;
    const asked = {...params, ...request, ...known, newest, isLocalFeed, isDraft: true, postType: 'fromDraft' as const};
    const result = await outcome(bindActionCreator(call, dispatch), asked);
    dispatch(storeResultInDraft(textId, draft, result));
    if (!here()?.sent) return result;
    // the response was lost, but the text may be published: its author must not be told that publishing has failed
    const found = await dispatch(tryFetchBackendVersion(textId, 'draft'));
    if (!found) return result;
    const {article} = found;
    // the backend has no such article: an empty error makes the page report a failed publish, not a network error
    if (!article || article.id === there.article?.id) return {ok: false, error: {}};
    // the text is published, but its author has continued writing: the draft stays, as the article's next version
    if (article.words !== here()?.words) return result;
    const {privacy, relatedActivityId: activityId} = article.feed;
    return {ok: true, value: {feedId: dispatch(replaceDraft(textId, article)), privacy, activityId}};
  };

/**
 * Saves all drafts that the backend lacks. `UnsentTextSender` calls this, for instance at each start and after a
 * reconnect.
 */
export const saveTexts = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const unsaved = draftsIn(getState().feed.draftById).filter(
    ({draftType, syncFlag, sent}) => draftType === 'feed' && (!syncFlag || sent),
  );
  const ids = [...unsaved.values()].map(({textId = ''}) => textId);
  for (const textId of ids) await dispatch(saveText(textId));
  await Promise.all(ids.map(textId => dispatch(sendPictures(textId))));
};
