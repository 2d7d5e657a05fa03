import {open} from '@/app/router';
import {showGuidance} from './DialogManager';

/** To whoever wants to write before he has said which school he is at. */
export const askForSchool = () =>
  showGuidance({
    imageType: 'PHOTO01',
    guidanceText: '你的学校信息为空 \n 完善资料后才可以发文章哦',
    nextText: '完善资料',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });
