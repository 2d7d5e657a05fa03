import {lostPick, USUAL_PICTURE} from '@/app/platform/imagePicker';
import {action, type Thunk} from '@/packages/common/actions';
import {keepFeedDraft} from '@/packages/content/actions/feedDrafts';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {keepPicture} from './pickedPictures';
import {draftOfText, paramsOf} from './textCalls';
import {saveText} from './textWorker';

/** A picture is being picked for this place of a text; without a place that has ended. */
export const awaitPicture =
  (textId: string, place?: PicturePlace): Thunk<void> =>
  (dispatch, getState) => {
    const {draftId, userId = ''} = draftOfText(getState(), textId) ?? {};
    const awaits = place && {place, since: Date.now()};
    if (draftId) dispatch(action('UPDATE_DRAFT', {draftId, userId, fields: {awaits}}));
  };

/** At the start: what was picked when the system ended the application comes into its text. */
export const takeAwaitedPicture = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const {textId = '', awaits} = draftsIn(getState().feed.draftById).find(draft => draft.awaits !== undefined) ?? {};
  if (!awaits) return;
  const image = await lostPick({...USUAL_PICTURE, includeBase64: true}, awaits.since);
  dispatch(awaitPicture(textId));
  const address = image && (await keepPicture(image));
  const draft = draftOfText(getState(), textId);
  if (!address || !draft) return;
  const text = paramsOf(getState(), draft);
  const withPicture =
    awaits.place === 'cover' ? {images: [address]} : {content: `${text.content}<p><img src="${address}"></p>`};
  dispatch(keepFeedDraft({...text, ...withPicture}));
  await dispatch(saveText(textId));
};
