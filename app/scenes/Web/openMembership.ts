import {Colors} from '@/app/constants/Theme';
import {WEB_CDN_URL} from '@/app/environment';
import {ReturnBlack} from '@/app/img';
import {open} from '@/app/router';

/** Opens the web page about memberships, with the id of the signed-in user. */
export const openMembership = (activeUserId?: string) =>
  open('WEB_LINKING', {
    url: `${WEB_CDN_URL}vip-detail/vip_detail.html${activeUserId ? `?userId=${activeUserId}` : ''}`,
    noCache: true,
    showDarkStatusBar: true,
    navBarConfig: {
      isHideShadow: true,
      leftImage: ReturnBlack,
      disabledAutoChangeStatusBar: true,
      containerStyle: {backgroundColor: '#FCCF0F'},
      titleStyle: {color: Colors.mainTextColor},
    },
  });
