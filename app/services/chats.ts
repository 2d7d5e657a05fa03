import {currentScene, open} from '@/app/router';
import {isSameUser} from '@/packages/common/slices';
import {
  conversationWithCustomService,
  createChatConversation,
  getMessageServerUserId,
} from '@/packages/messaging/actions/MessengerActions';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import {captureState, getStore} from './currentStore';

const MARK_READ_AFTER = 500;

let pendingMarkRead: {page: string; timer: ReturnType<typeof setTimeout>} | undefined;

/**
 * Calls `markRead` half a second after a page has opened and loaded, so that the user still sees which entries are new.
 * For a chat, `page` is its id: closing the previous chat must not cancel the timer of the current one.
 */
export function markReadSoon(markRead: () => void, page = '') {
  clearTimeout(pendingMarkRead?.timer);
  pendingMarkRead = {page, timer: setTimeout(markRead, MARK_READ_AFTER)};
}

/** Cancels the `markReadSoon` of a page. Called when the page closes. */
export function cancelMarkRead(page = '') {
  if (pendingMarkRead?.page === page) clearTimeout(pendingMarkRead.timer);
}

interface Partner {
  userId: string;
  title?: string;
  otherInfo?: unknown[];
}

/**
 * Opens the chat with another user. Returns false if the chat can't be created. If the user leaves the page first,
 * nothing opens.
 */
export async function openChat({userId, title, otherInfo}: Partner): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const page = currentScene()?.id;
  const made = await dispatch(createChatConversation({memberIds: [userId, activeUserId(getState())!]}));
  if (!made) return false;
  if (currentScene()?.id !== page) return true;
  open('CHAT_DETAIL', {conversationId: made.convId, title, otherInfo});
  return true;
}

type Desk = Parameters<typeof getMessageServerUserId>[0]['type'];

/**
 * Opens a chat with customer service, for instance about a missing school. Returns false if the chat can't be created.
 * If the user leaves the page first, nothing opens.
 */
export async function openSupportChat(type: Desk): Promise<boolean> {
  const page = currentScene()?.id;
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
  if (currentScene()?.id !== page) return true;
  open('CHAT_DETAIL', {conversationId: convId, title: desk.nickname});
  return true;
}
