import {calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import {goGroupDetailPage} from './groupPage';

export interface NotifyLink {
  jumpType?: string;
  jumpId?: string;
  groupType?: string;
}

const from = (kind: string) => calcuStatFromParam(kind, {source: 'message', subSource: '', objectId: ''});

/** Opens what a link in a notification points to; an unknown kind opens nothing. */
export function jumpNotify({jumpType, jumpId = '', groupType}: NotifyLink = {}) {
  switch (jumpType) {
    case 'user':
      return open('PERSONAL_PROFILE', {userId: jumpId, from: from('user')});
    case 'group':
      return goGroupDetailPage({groupId: jumpId, SocialType: groupType});
    case 'feed':
      return open('FEED_DETAIL', {feedId: jumpId, feedType: 'article', from: from('feed')});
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
