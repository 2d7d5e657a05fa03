import {popIfShowing} from '@/app/router';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {createDraftSaving} from './createDraftSaving';
import {createEditLock} from './createEditLock';
import {createPublishing} from './createPublishing';
import {createPublishSteps} from './createPublishSteps';
import type {PublishPage} from './publishPage';
import {getSubmitValue, isInputEmpty, validateSubmitValues} from './submitValue';

/** Returns all functions that a publish page calls, for example to save the draft or to publish it. */
export function PublishOperations(page: PublishPage) {
  const saving = createDraftSaving(page);
  const lock = createEditLock(page);
  const publish = createPublishing(page, saving, lock);
  return {
    ...saving,
    ...lock,
    ...publish,
    ...createPublishSteps(page, saving, publish.handlePublish),
    /**
     * Called with "cover" or "text" when the camera or album opens, and without a value when it has closed. Android may
     * kill the app in between, so the draft records what the picture is for.
     */
    setAwaitedPicture(place?: PicturePlace) {
      saving.setPicking(place !== undefined);
      saving.storeNow();
      const needsDraft = place !== undefined && !page.props.storedDraft(page.textId);
      if (needsDraft) saving.storeNow(true);
      page.props.setAwaitedPicture(page.textId, place, needsDraft);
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
