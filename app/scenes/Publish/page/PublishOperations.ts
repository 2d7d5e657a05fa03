import {popIfShowing} from '@/app/router';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {draftSaving} from './draftSaving';
import {editLock} from './editLock';
import {publishing} from './publishing';
import type {PublishPage} from './publishPage';
import {publishSteps} from './publishSteps';
import {getSubmitValue, isInputEmpty, validateSubmitValues} from './submitValue';

/** Returns all functions that a publish page calls, for example to save the draft or to publish it. */
export function PublishOperations(page: PublishPage) {
  const saving = draftSaving(page);
  const lock = editLock(page);
  const publish = publishing(page, saving, lock);
  return {
    ...saving,
    ...lock,
    ...publish,
    ...publishSteps(page, saving, publish.handlePublish),
    /**
     * Called with "cover" or "text" when the camera or album opens, and without a value when it has closed. Android may
     * kill the app in between, so the draft records what the picture is for.
     */
    setPendingPicture(place?: PicturePlace) {
      saving.setPicking(place !== undefined);
      saving.storeNow();
      const needsDraft = place !== undefined && !page.props.storedDraft(page.textId);
      if (needsDraft) saving.storeNow(true);
      page.props.setPendingPicture(page.textId, place, needsDraft);
    },
    getSubmitValue: () => getSubmitValue(page),
    isInputEmpty: () => isInputEmpty(page),
    validateSubmitValues: () => validateSubmitValues(page),
    handleNetInfoChange: (isConnected: boolean) => {
      if (isConnected && !page.state.isConnected) page.publishEditor?.uploadPictures();
      page.setState({isConnected});
    },
    handleClickBack: () => {
      if (isInputEmpty(page)) popIfShowing(page.sceneId);
      else if (!page.isSubmitting) saving.doSaveDraft(true);
    },
  };
}
