import {popIfShowing} from '@/app/router';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {draftSaving} from './draftSaving';
import {editLock} from './editLock';
import {publishing} from './publishing';
import type {PublishPage} from './publishPage';
import {publishSteps} from './publishSteps';
import {getSubmitValue, isInputEmpty, validateSubmitValues} from './submitValue';

/** Everything that the publish page does. */
export function PublishOperations(page: PublishPage) {
  const saving = draftSaving(page);
  const lock = editLock(page);
  const publish = publishing(page, saving, lock);
  return {
    ...saving,
    ...lock,
    ...publish,
    ...publishSteps(page, saving, publish.handlePublish),
    /** Android may end the application while camera or album is open: then the draft knows what the picture is for. */
    awaitPicture(place?: PicturePlace) {
      saving.picks(place !== undefined);
      saving.keepNow();
      const needsDraft = place !== undefined && !page.props.heldDraft(page.textId);
      if (needsDraft) saving.keepNow(true);
      page.props.awaitPicture(page.textId, place, needsDraft);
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
