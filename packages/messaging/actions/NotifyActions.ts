import {action, type Thunk} from '@/packages/common/actions';
import {inTime} from '@/packages/common/asyncAction';
import {accountOf} from '@/packages/common/slices';
import {fetchLcConversationMessages} from '../api/RealtimeClientApi';
import type {Message} from '../records/Message';
import {messengerClient, totalUnreadCount} from '../selectors/conversations';
import {clientOnLine, lineOf} from './line';
import {loadNotices, loadSystemNotices} from './loading';
import {type MessagesAsked, tellRead} from './MessengerActions';
import {ofUser} from './ofUser';

/** Somebody looks at the notices of these types. */
export const enterNotifyConversation =
  ({notifyTypes, success}: {notifyTypes: readonly string[]; success?: (unread: number) => void}): Thunk<void> =>
  (dispatch, getState) => {
    const activeUser = accountOf(getState());
    if (!activeUser) return;
    dispatch(action('ON_NOTIFY_CONVERSATION_ENTERED', {notifyTypes, activeUser}));
    dispatch(tellRead());
    success?.(totalUnreadCount(getState(), activeUser));
  };

export const onLoadMoreNotiMessages = ofUser('ON_FETCH_CONV_MSGS');

/** The newest notices of a conversation, or the page before one. Without a line it fails at once. */
export const fetchNotificationConversationMessages =
  ({conversationId, limit = 10, messageId, beforeTime}: MessagesAsked): Thunk<Promise<Message[] | undefined>> =>
  async (dispatch, getState) => {
    const client = await dispatch(clientOnLine());
    if (!client) throw {info: 'no client'};
    try {
      const messages = await fetchLcConversationMessages({client, conversationId, limit, messageId, beforeTime});
      if (messages.length && messengerClient(getState()) === client) {
        dispatch(onLoadMoreNotiMessages({messages, conversation: conversationId, limit, isNewest: !messageId}));
      }
      return messages;
    } catch (error) {
      console.debug('error is ', (error as Error)?.message);
      return undefined;
    }
  };

/** Which notices there are. Without a line it fails. */
export const fetchNotifyConversations = (): Thunk<Promise<void>> =>
  inTime(async dispatch => {
    const load = await dispatch(lineOf());
    const asked = {clientId: load.activeUser};
    await Promise.all([dispatch(loadSystemNotices(load, asked)), dispatch(loadNotices(load, {}))]);
  });

export const leaveNotifyConversation = ofUser('ON_NOTIFY_CONVERSATION_LEFT');
