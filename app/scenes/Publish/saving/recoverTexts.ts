import {getSaving} from '@/app/services/currentStore';
import {withUploads} from '@/app/services/pickedPictures';
import type {Thunk} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {timeOf} from '@/packages/common/dateFormat';
import {outcome} from '@/packages/common/outcome';
import {continueFeedDraft, keepFeedDraft} from '@/packages/content/actions/feedDrafts';
import {fetchUserDrafts} from '@/packages/content/actions/feedLists';
import {currentId} from '@/packages/content/actions/textTurns';
import {remoteCopyOf} from '@/packages/content/model/feed/drafts';
import {articleById, draftById} from '@/packages/content/model/feed/lookups';
import {activeUserId} from '@/packages/user/selectors/session';
import {changeText, dropText, isOpen, type OpenText, textsLeftBy} from './openTexts';
import {saveText} from './saveText';

let running: Promise<void> = Promise.resolve();

/** What was written last in an earlier run, and never saved, becomes a draft of its writer. */
export const recoverTexts = (): Thunk<Promise<void>> => dispatch => {
  // the backend may take long: whoever opens a draft before finds every word
  const kept = dispatch(keepAll());
  running = Promise.all([running, kept])
    .then(() => dispatch(recoverAll()))
    .catch(error => console.warn('Texts were left', error?.name));
  return running;
};

const keepAll = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const writer = activeUserId(getState());
  if (!writer) return;
  const texts = await textsLeftBy(writer);
  for (const [index, text] of texts.entries()) {
    // he may have left meanwhile, or gone on with it
    if (activeUserId(getState()) !== writer || isOpen(text)) continue;
    // two pages of one draft leave two records
    const isOld = texts.slice(index + 1).some(({params}) => params.feedId === text.params.feedId);
    if (isOld) await dropText(text.id);
    else if (!text.isKept) await dispatch(keepLeft(text));
  }
};

const keepLeft =
  (text: OpenText): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {id, params, keptAt} = text;
    if (id !== params.feedId && draftById(getState(), id).draftId) {
      dispatch(continueFeedDraft({draftId: id, savedId: params.feedId}));
    }
    dispatch(keepFeedDraft(params));
    if (await getSaving().flush()) await changeText(text, held => (held.keptAt === keptAt ? {isKept: true} : {}));
  };

const recoverAll = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const writer = activeUserId(getState());
  if (!writer) return;
  for (const text of await textsLeftBy(writer)) {
    if (text.isKept && activeUserId(getState()) === writer && !isOpen(text)) await dispatch(recoverText(text));
  }
};

const recoverText =
  (text: OpenText): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const {id, writer, params} = text;
    const heldDraft = (draftId: string) => draftById(getState(), draftId);
    const {articleId, draftId} = heldDraft(params.feedId);
    const held = articleById(getState(), articleId);
    // the draft was deleted, published or written on since
    if (!draftId || held.content !== params.content) return dropText(id);
    const {ok} = await outcome(bind(fetchUserDrafts, dispatch), {userId: writer, pagingMode: 'pageLoad'});
    if (!ok) return undefined;
    // written on another device meanwhile: the list of drafts lets the writer choose
    const copy = remoteCopyOf(getState().feed.draftById, params.feedId);
    const {content, updatedAt} = copy?.status.article ?? {};
    const isOwn = [params.content, text.sent?.content].includes(content) || timeOf(updatedAt) <= timeOf(params.savedAt);
    if (copy && !isOwn) return dropText(id);
    const sent = await withUploads(params);
    // its writer opened the draft meanwhile: what he writes there is newer
    const now = articleById(getState(), heldDraft(currentId(params.feedId)).articleId);
    if (isOpen(text) || now.content !== params.content) return undefined;
    dispatch(keepFeedDraft(sent));
    return dispatch(saveText({...text, params: sent, isDraft: true}));
  };
