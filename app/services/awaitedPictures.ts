import {lostPick, type PickedImage, USUAL_PICTURE, WHOLE_PICTURE} from '@/app/platform/imagePicker';
import {action, type Thunk} from '@/packages/common/actions';
import {keepFeedDraft} from '@/packages/content/actions/feedDrafts';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {openPageOf} from './openTexts';
import {keepPicture} from './pickedPictures';
import {draftOfText, paramsOf} from './textCalls';
import {saveText} from './textWorker';

/**
 * A picture is being picked for this place of a text; without a place that has ended. A draft that was made for the
 * picture alone counts as saved, so that nothing of it goes out or is listed, and vanishes when nothing came of it.
 */
export const awaitPicture =
  (textId: string, place?: PicturePlace, isMadeForIt = false): Thunk<void> =>
  (dispatch, getState) => {
    const {draftId, userId = '', syncFlag, isLocalFeed} = draftOfText(getState(), textId) ?? {};
    if (!draftId) return;
    if (!place && syncFlag && isLocalFeed) return void dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
    const awaits = place && {place, since: Date.now()};
    const fields = {awaits, ...(isMadeForIt && {syncFlag: true})};
    dispatch(action('UPDATE_DRAFT', {draftId, userId, fields}));
  };

/** At the start: what was picked when the system ended the application comes into its text. */
export const takeAwaitedPictures = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const texts = draftsIn(getState().feed.draftById)
    .toList()
    .flatMap(({textId = '', awaits}) => (awaits ? [{textId, ...awaits}] : []))
    .sortBy(({since}) => -since);
  let until: number | undefined;
  for (const {textId, place, since} of texts) {
    const options = {...(place === 'cover' ? USUAL_PICTURE : WHOLE_PICTURE), includeBase64: true};
    const image = await lostPick(options, since, until).catch(() => undefined);
    if (image) await dispatch(addPicture(textId, place, image));
    dispatch(awaitPicture(textId));
    until = since;
  }
};

const addPicture =
  (textId: string, place: PicturePlace, image: PickedImage): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const address = await keepPicture(image);
    const page = openPageOf(textId);
    // whoever writes on it already has a text before him that lacks the picture
    if (page) return page.takePicture(address, place);
    const draft = draftOfText(getState(), textId);
    if (!draft) return;
    const text = paramsOf(getState(), draft);
    const withPicture =
      place === 'cover' ? {images: [address]} : {content: `${text.content}<p><img src="${address}"></p>`};
    dispatch(keepFeedDraft({...text, ...withPicture}));
    dispatch(saveText(textId)).catch(() => undefined);
  };
