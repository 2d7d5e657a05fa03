import {getSaving} from '@/app/services/currentStore';
import type {Thunk} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {
  continueFeedDraft,
  type DraftParams,
  keepFeedDraft,
  postFeedDraft,
  updateFeedDraft,
} from '@/packages/content/actions/feedDrafts';
import {fetchUserDrafts} from '@/packages/content/actions/feedLists';
import {currentId} from '@/packages/content/actions/textTurns';
import {remoteCopyOf, wordsOf} from '@/packages/content/model/feed/drafts';
import {articleById, draftById} from '@/packages/content/model/feed/lookups';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import type {Article} from '@/packages/content/model/records/feed/Article';
import {activeUserId} from '@/packages/user/selectors/session';
import {changeText, dropText, keepText, type OpenText, readText} from './openTexts';

/** What a text is known by from now on. */
export type TextIds = Partial<Pick<DraftParams, 'feedId' | 'articleId' | 'statusId' | 'isLocalFeed' | 'savedAt'>>;

interface Hearing {
  /** Hears at once how the save ended. */
  onEnd?: (ok: boolean, ids: TextIds) => void;
  /** Whether nothing was written since. */
  isLatest?: () => boolean;
  /** Whether the text may take the place of the one at the backend. */
  mayReplace?: () => Promise<boolean>;
}

/** The backend knows nothing of it yet, or hasn't said so. */
export const isNew = ({params}: OpenText) => params.operType === 'create' && params.isLocalFeed !== false;

const idsIn = ({feedId, articleId, statusId, isLocalFeed, savedAt}: TextIds): TextIds => ({
  ...(feedId && {feedId}),
  ...(articleId && {articleId}),
  ...(statusId && {statusId}),
  ...(isLocalFeed !== undefined && {isLocalFeed}),
  ...(savedAt && {savedAt}),
});

const withIds = (text: OpenText, ids: TextIds): OpenText => ({
  ...text,
  isDraft: true,
  // the draft has these ids, but isn't written yet
  isKept: undefined,
  params: {...text.params, ...idsIn(ids)} as OpenText['params'],
});

/** Whether the draft of this device still is this text: nothing newer was written, and its writer chose no other. */
export const isHeld =
  ({params}: OpenText): Thunk<boolean> =>
  (_dispatch, getState) =>
    wordsOf(articleById(getState(), draftById(getState(), currentId(params.feedId)).articleId)) === wordsOf(params);

const isWriterHere = (state: RootState, {writer}: OpenText) => activeUserId(state) === writer;

/** Makes the text a draft of this device at once, if its writer is here: whoever opens it next finds every word. */
export const keepDraft =
  (text: OpenText): Thunk<boolean> =>
  (dispatch, getState) => {
    const isHere = isWriterHere(getState(), text);
    if (isHere) dispatch(keepFeedDraft(text.params));
    return isHere;
  };

/** Whether the text is at the backend as it was when its page opened. */
export const isTextSaved =
  ({isDraft, params}: OpenText): Thunk<boolean> =>
  (_dispatch, getState) =>
    isDraft ? draftById(getState(), params.feedId).syncFlag === true : params.operType === 'update';

/** When the backend saved the text that a draft goes on from; one from the page of its article may come by itself. */
export const savedTimeOf =
  ({feedId, articleId}: TextIds): Thunk<string | undefined> =>
  (_dispatch, getState) => {
    const {draftId, savedAt} = draftById(getState(), currentId(feedId));
    return draftId ? savedAt : articleById(getState(), articleId).updatedAt;
  };

/** What the backend holds of a draft, as far as that is known here. */
export const savedCopyOf =
  (feedId?: string): Thunk<Partial<Article> | undefined> =>
  (_dispatch, getState) => {
    const state = getState();
    const {syncFlag, articleId} = draftById(state, currentId(feedId));
    return syncFlag
      ? articleById(state, articleId)
      : remoteCopyOf(state.feed.draftById, currentId(feedId))?.status.article;
  };

/** Whether the text outlives the run: a full device may take neither the draft nor the small record. */
export const isTextKept = async ({id, params}: OpenText): Promise<boolean> =>
  (await getSaving().flush()) || (await readText(id))?.params.content === params.content;

/** The draft that the backend made of what was sent, "unknown" when it can't be asked. */
const draftOfSent =
  ({writer, params}: OpenText, sent: NonNullable<OpenText['sent']>): Thunk<Promise<TextIds | 'unknown' | undefined>> =>
  async (dispatch, getState) => {
    const find = () => {
      const found = getUserFeedDrafts(getState(), writer).find(
        draft => draft.draftId !== params.feedId && draft.syncFlag && wordsOf(draft) === wordsOf(sent),
      );
      return found && {...idsIn(found), feedId: found.draftId, isLocalFeed: false};
    };
    const held = find();
    if (held) return held;
    const {ok} = await outcome(bind(fetchUserDrafts, dispatch), {userId: writer, pagingMode: 'pageLoad'});
    return ok ? find() : 'unknown';
  };

/**
 * A new text goes to the backend only once: when an answer was lost, on its way or with the end of the application, the
 * text goes on as the draft that was made then. Answers nothing when that can't be told now.
 */
export const beforeFirstSave =
  (text: OpenText): Thunk<Promise<OpenText | undefined>> =>
  async (dispatch, getState) => {
    if (!isNew(text)) return text;
    const sent = (await readText(text.id))?.sent;
    const made = sent && (await dispatch(draftOfSent(text, sent)));
    if (made === 'unknown' || !isWriterHere(getState(), text)) return undefined;
    if (made?.feedId) {
      const known = withIds(text, made);
      dispatch(continueFeedDraft({draftId: text.params.feedId, savedId: made.feedId}));
      dispatch(keepFeedDraft(known.params));
      await changeText(known, held => ({...withIds(held, made), sent: undefined}));
      return known;
    }
    const {title, content} = text.params;
    await changeText(text, () => ({sent: {title, content}}));
    return text;
  };

/** Saves a text that a draft of this device holds. */
export const saveText =
  (
    open: OpenText,
    {onEnd, isLatest = () => true, mayReplace = async () => true}: Hearing = {},
  ): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (isLatest()) keepText(open);
    const isHere = () => isWriterHere(getState(), open);
    const isWanted = () => isHere() && dispatch(isHeld(open));
    const text = isWanted() && (await mayReplace()) && isWanted() ? await dispatch(beforeFirstSave(open)) : undefined;
    // the record waits for its writer
    if (!isHere()) return false;
    if (!isWanted()) {
      // whoever wrote something newer saves that
      await dispatch(settleText(open, isLatest));
      return false;
    }
    if (!text) {
      const feedId = dispatch(keepFeedDraft(open.params));
      onEnd?.(false, {feedId, isLocalFeed: open.params.isLocalFeed ?? true});
      await dispatch(settleText(open, isLatest));
      return false;
    }
    const {title, content} = text.params;
    if (!isNew(text)) await changeText(text, () => ({sent: {title, content}}));
    const result = await outcome(bind(text.isDraft ? updateFeedDraft : postFeedDraft, dispatch), text.params);
    const {ok} = result;
    // told by the answer: the writer, and his texts with him, may have left
    const ids = idsIn({...text.params, ...(ok ? result.value : result.error)});
    onEnd?.(ok, ids);
    // a refusal is an answer too
    const hasAnswered = ok || (result.error?.error ?? result.error)?.code > 0;
    await changeText(text, held => ({...withIds(held, ids), ...(hasAnswered && {sent: undefined})}));
    await dispatch(settleText(text, isLatest));
    return ok;
  };

/** Once a draft holds the text for good, the record goes, or stays only for an answer that never came. */
export const settleText =
  ({id, params}: OpenText, isLatest: () => boolean): Thunk<Promise<void>> =>
  async () => {
    if (!(await getSaving().flush())) return;
    const held = await readText(id);
    if (!held) return;
    if (isLatest() && !held.sent) await dropText(id);
    // what was written since may be there already
    else await changeText(held, now => (isLatest() || wordsOf(now.params) === wordsOf(params) ? {isKept: true} : {}));
  };
