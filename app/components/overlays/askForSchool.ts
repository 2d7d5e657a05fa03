import {open} from '@/app/router';
import {showGuidance} from './DialogManager';

/** Who says of himself that he belongs to a school writes only once it is known which. */
export const askForSchool = () =>
  showGuidance({
    imageType: 'PHOTO01',
    guidanceText: '你的学校信息为空 \n 完善资料后才可以发文章哦',
    nextText: '完善资料',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });
