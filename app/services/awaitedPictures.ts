import {
  type PickedImage,
  recoverPickedImage,
  SQUARE_PICTURE_OPTIONS,
  WHOLE_PICTURE_OPTIONS,
} from '@/app/platform/imagePicker';
import {action, type Thunk} from '@/packages/common/actions';
import {storeFeedDraft} from '@/packages/content/actions/feedDrafts';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {editorPageOf} from './editorPages';
import {storePicture} from './pickedPictures';
import {draftOfText, requestParamsOf} from './textCalls';
import {saveText} from './textWorker';

/** Records in the draft that the user is picking a picture for `place`, or, without `place`, that he has finished. */
export const setAwaitedPicture =
  (textId: string, place?: PicturePlace, isOnlyForPicture = false): Thunk<void> =>
  (dispatch, getState) => {
    const {draftId, userId = '', syncFlag, isLocalFeed} = draftOfText(getState(), textId) ?? {};
    if (!draftId) return;
    // the draft was created only for the picture, and the user has picked none
    if (!place && syncFlag && isLocalFeed) return void dispatch(action('DELETE_LOCAL_DRAFT', {draftId, userId}));
    const awaits = place && {place, since: Date.now()};
    // with `syncFlag`, a draft that was created only for the picture is neither sent nor listed
    const fields = {awaits, ...(isOnlyForPicture && {syncFlag: true})};
    dispatch(action('UPDATE_DRAFT', {draftId, userId, fields}));
  };

/**
 * Finds the pictures that users picked while Android had ended the app, and adds them to their texts. Called when an
 * author signs in, also at the app start.
 */
export const recoverAwaitedPictures = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const texts = draftsIn(getState().feed.draftById)
    .toList()
    .flatMap(({textId = '', awaits}) => (awaits ? [{textId, ...awaits}] : []))
    .sortBy(({since}) => -since);
  let until: number | undefined;
  for (const {textId, place, since} of texts) {
    const options = {...(place === 'cover' ? SQUARE_PICTURE_OPTIONS : WHOLE_PICTURE_OPTIONS), includeBase64: true};
    const image = await recoverPickedImage(options, since, until).catch(() => undefined);
    if (image) await dispatch(addPicture(textId, place, image));
    dispatch(setAwaitedPicture(textId));
    until = since;
  }
};

const addPicture =
  (textId: string, place: PicturePlace, image: PickedImage): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const address = await storePicture(image);
    const page = editorPageOf(textId);
    // an open editor has its own copy of the text, so the picture must be added there
    if (page) return page.insertPicture(address, place);
    const draft = draftOfText(getState(), textId);
    if (!draft) return;
    const text = requestParamsOf(getState(), draft);
    const withPicture =
      place === 'cover' ? {images: [address]} : {content: `${text.content}<p><img src="${address}"></p>`};
    dispatch(storeFeedDraft({...text, ...withPicture}));
    dispatch(saveText(textId)).catch(() => undefined);
  };
