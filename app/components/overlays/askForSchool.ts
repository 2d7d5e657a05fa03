import {currentScene, open} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import {showGuidance} from './DialogManager';
import {withLoadingOverlay} from './withLoadingOverlay';

/** Asks a student or teacher to enter his school, without which he can't publish. */
export const askForSchool = () =>
  showGuidance({
    imageType: 'PHOTO01',
    guidanceText: '你的学校信息为空 \n 完善资料后才可以发文章哦',
    nextText: '完善资料',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });

/** Loads the user's current details: joining a class may have set his school. Resolves with undefined if that fails. */
export async function fetchOwnDetail() {
  const {dispatch, getState} = getStore();
  const result = await outcome(bindActionCreator(fetchUserInfo, dispatch), {userId: activeUserId(getState()) ?? ''});
  return result.ok ? result.value?.userDetail : undefined;
}

/**
 * For users whose school isn't stored on this device: requests it from the backend, then calls `write`, or
 * `askForSchool` if the backend has no school either.
 */
export async function checkSchoolBeforeWriting(write: () => void) {
  const scene = currentScene()?.id;
  const detail = await withLoadingOverlay(withTimeout(fetchOwnDetail()));
  if (currentScene()?.id !== scene) return;
  if (detail && !detail.school) askForSchool();
  else write();
}
