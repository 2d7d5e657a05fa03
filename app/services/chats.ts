import {setBadge} from '@/app/platform/push';
import {open} from '@/app/router';
import {isSameUser} from '@/packages/common/slices';
import {
  conversationWithCustomService,
  createChatConversation,
  enterConversation,
  getMessageServerUserId,
} from '@/packages/messaging/actions/MessengerActions';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import {captureState, getStore} from './currentStore';

const ENTER_AFTER = 500;

let pendingMarkRead: {page: string; timer: ReturnType<typeof setTimeout>} | undefined;

/**
 * Marks what is new on a page as read half a second after it has opened, so that the user still sees what was new.
 * `page` is the id of a chat: closing the previous chat must not cancel this one's timer.
 */
export function markReadSoon(enter: () => void, page = '') {
  clearTimeout(pendingMarkRead?.timer);
  pendingMarkRead = {page, timer: setTimeout(enter, ENTER_AFTER)};
}

/** Called when a page closes: cancels its `markReadSoon`. */
export function cancelMarkRead(page = '') {
  if (pendingMarkRead?.page === page) clearTimeout(pendingMarkRead.timer);
}

interface Partner {
  userId: string;
  title?: string;
  otherInfo?: unknown[];
  /** Checked when the chat has been created: if false, the chat isn't opened. */
  isWanted?: () => boolean;
}

const always = () => true;

/** Opens the chat with another user, and creates it if there is none; false when that fails. */
export async function openChat({userId, title, otherInfo, isWanted = always}: Partner): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const made = await dispatch(createChatConversation({memberIds: [userId, activeUserId(getState())!]}));
  if (!made) return false;
  if (!isWanted()) return true;
  const convIds = [made.convId];
  open('CHAT_DETAIL', {conversationId: made.convId, title, otherInfo});
  markReadSoon(() => dispatch(enterConversation({convIds, success: setBadge})), made.convId);
  return true;
}

type Desk = Parameters<typeof getMessageServerUserId>[0]['type'];

/** Opens a chat with customer service, for instance about a missing school; false when that fails. */
export async function openServiceDesk(type: Desk, isWanted = always): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const userId = activeUserId(getState());
  if (!userId) {
    open('LOGIN_VIEW');
    return true;
  }
  const atStart = captureState();
  const desk = await dispatch(getMessageServerUserId({type}));
  if (!desk) return false;
  if (!isSameUser(atStart)) return true;
  dispatch(fetchUserInfo({userId: desk.userId})).catch(() => undefined);
  const made = await dispatch(createChatConversation({memberIds: [desk.userId, userId]}));
  if (!made) return false;
  const {convId} = made;
  if (!isSameUser(atStart)) return true;
  dispatch(conversationWithCustomService({userId, convId, type}));
  if (!isWanted()) return true;
  dispatch(enterConversation({convIds: [convId], success: setBadge}));
  open('CHAT_DETAIL', {conversationId: convId, title: desk.nickname});
  return true;
}
