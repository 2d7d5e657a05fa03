import {setBadge} from '@/app/platform/push';
import {open} from '@/app/router';
import {isHere} from '@/packages/common/slices';
import {
  conversationWithCustomService,
  createChatConversation,
  enterConversation,
  getMessageServerUserId,
} from '@/packages/messaging/actions/MessengerActions';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import {begin, getStore} from './currentStore';

const ENTER_AFTER = 500;

let entering: {page: string; timer: ReturnType<typeof setTimeout>} | undefined;

/**
 * What is new on a page counts as read a moment after it has opened, when people have seen that it was new. A chat names
 * itself: the one before it may still be closing.
 */
export function enterSoon(enter: () => void, page = '') {
  clearTimeout(entering?.timer);
  entering = {page, timer: setTimeout(enter, ENTER_AFTER)};
}

/** The page has closed before. */
export function dropEntering(page = '') {
  if (entering?.page === page) clearTimeout(entering.timer);
}

interface Partner {
  userId: string;
  title?: string;
  otherInfo?: unknown[];
  /** Whether the chat is still wanted when it is ready. */
  isWanted?: () => boolean;
}

const always = () => true;

/** The chat of the active user with somebody, made if there is none; false when it can't be had. */
export async function openChat({userId, title, otherInfo, isWanted = always}: Partner): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const made = await dispatch(createChatConversation({memberIds: [userId, activeUserId(getState())!]}));
  if (!made) return false;
  if (!isWanted()) return true;
  const convIds = [made.convId];
  open('CHAT_DETAIL', {conversationId: made.convId, title, otherInfo});
  enterSoon(() => dispatch(enterConversation({convIds, success: setBadge})), made.convId);
  return true;
}

type Desk = Parameters<typeof getMessageServerUserId>[0]['type'];

/** Opens a chat with those who help: about a school that is missing, for instance. False when nobody can be reached. */
export async function openServiceDesk(type: Desk, isWanted = always): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const userId = activeUserId(getState());
  if (!userId) {
    open('LOGIN_VIEW');
    return true;
  }
  const begun = begin();
  const desk = await dispatch(getMessageServerUserId({type}));
  if (!desk) return false;
  if (!isHere(begun)) return true;
  dispatch(fetchUserInfo({userId: desk.userId})).catch(() => undefined);
  const made = await dispatch(createChatConversation({memberIds: [desk.userId, userId]}));
  if (!made) return false;
  const {convId} = made;
  if (!isHere(begun)) return true;
  dispatch(conversationWithCustomService({userId, convId, type}));
  if (!isWanted()) return true;
  dispatch(enterConversation({convIds: [convId], success: setBadge}));
  open('CHAT_DETAIL', {conversationId: convId, title: desk.nickname});
  return true;
}
