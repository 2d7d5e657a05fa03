import {calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import {goGroupDetailPage} from '../groups/goGroupDetailPage';

export interface NotifyLink {
  jumpType?: string;
  jumpId?: string;
  groupType?: string;
}

/** Tells analytics that a page was opened from a notice. */
export const noticeAttribution = (kind: 'user' | 'feed') =>
  calcuStatFromParam(kind, {source: 'message', subSource: '', objectId: ''});

const OWN_PAGES = ['wallet', 'score', 'miles'];

/** Opens the target of a link in a notice, if its kind is known. Only the pages in `OWN_PAGES` open without an id. */
export function jumpNotify({jumpType = '', jumpId = '', groupType}: NotifyLink = {}) {
  if (!jumpId && !OWN_PAGES.includes(jumpType)) return;
  switch (jumpType) {
    case 'user':
      return open('PERSONAL_PROFILE', {userId: jumpId, from: noticeAttribution('user')});
    case 'group':
      return goGroupDetailPage({groupId: jumpId, SocialType: groupType});
    case 'feed':
      return open('FEED_DETAIL', {feedId: jumpId, feedType: 'article', from: noticeAttribution('feed')});
    case 'status':
      return open('TIME_LINE_DETAIL', {statusId: jumpId});
    case 'wallet':
      return open('MY_WALLET');
    case 'score':
      return open('INTERGRAL_VIEW');
    case 'miles':
      return open('MILEAGE_WEXA');
  }
}
