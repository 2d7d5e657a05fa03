import {currentScene, open} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {bind} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {withPatience} from '@/packages/common/withPatience';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import {showGuidance} from './DialogManager';
import {whileLoading} from './whileLoading';

/** Who says of himself that he belongs to a school writes only once it is known which. */
export const askForSchool = () =>
  showGuidance({
    imageType: 'PHOTO01',
    guidanceText: '你的学校信息为空 \n 完善资料后才可以发文章哦',
    nextText: '完善资料',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });

/** His detail as it is now: a class that took him in has told his school. Nothing when nobody answers. */
export async function fetchOwnDetail() {
  const {dispatch, getState} = getStore();
  const result = await outcome(bind(fetchUserInfo, dispatch), {userId: activeUserId(getState()) ?? ''});
  return result.ok ? result.value?.userDetail : undefined;
}

/** Lets somebody write whose school isn't known here, unless he really has none. */
export async function writeWithSchool(write: () => void) {
  const scene = currentScene()?.id;
  const detail = await whileLoading(withPatience(fetchOwnDetail()));
  if (currentScene()?.id !== scene) return;
  if (detail && !detail.school) askForSchool();
  else write();
}
