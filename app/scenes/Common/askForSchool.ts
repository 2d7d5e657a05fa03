import {showGuidance} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';

/** Who hasn't said at which school he is can't publish. */
export const askForSchool = () =>
  showGuidance({
    imageType: 'PHOTO01',
    guidanceText: '你的学校信息为空 \n 完善资料后才可以发文章哦',
    nextText: '完善资料',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });
