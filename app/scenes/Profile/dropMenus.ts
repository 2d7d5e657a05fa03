import type {PopupMenuItem} from '@/app/components/menus/PopupMenu';
import {sharePage} from '@/app/components/share/sharePage';
import {HomepageApplyTeacher, HomepageHomepageShare} from '@/app/img';
import {open} from '@/app/router';
import type {ProfileProps} from './profileProps';

/** The items of the menu on a profile. */
export function dropMenus({userId = '', userInfo, userDetail, activeUserDetail}: ProfileProps): PopupMenuItem[] {
  const share = () =>
    sharePage({
      shareUrl: `/user/${userId}`,
      title: userInfo?.nickname,
      text: userDetail?.personalSign,
      picture: userInfo?.avatar,
    });
  const isCertified = ({teacherIdentifiedStatus}: {teacherIdentifiedStatus?: string} = {}) =>
    teacherIdentifiedStatus === 'review_passed';
  // without an id, `userDetail` hasn't loaded yet
  const mayNeedIt = Boolean(userDetail?.id) && !isCertified(userDetail) && userInfo?.type === 'teacher';
  const canCertify = isCertified(activeUserDetail) && mayNeedIt;
  return [
    {icon: HomepageHomepageShare, text: '分享主页', clickEvent: () => void share()},
    ...(canCertify
      ? [
          {
            icon: HomepageApplyTeacher,
            text: '帮Ta认证',
            customAnalPayload: {event: '个人主页-点击帮ta认证'},
            clickEvent: () => open('APPLY_CERTIFICATION', {userId}),
          },
        ]
      : []),
  ];
}
