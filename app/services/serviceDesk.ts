import {open} from '@/app/router';
import {getStore} from '@/app/store/current';
import {activeUserId} from '@/packages/user/selectors/session';

/** Opens a chat with those who help: about a school that is missing, for instance. */
export function openServiceDesk(_type: 'school') {
  if (!activeUserId(getStore().getState())) return open('LOGIN_VIEW');
  open('CHAT_DETAIL');
}
