import {action, type Thunk} from '@/packages/common/actions';
import {whileSameUser} from '@/packages/common/asyncAction';
import {accountIdOf} from '@/packages/common/slices';
import {fetchLcConversationMessages} from '../api/RealtimeClientApi';
import type {Message} from '../records/Message';
import {messengerClient, totalUnreadCount} from '../selectors/conversations';
import {getConnectedClient, requireConnection} from './connection';
import {createActiveUserAction} from './createActiveUserAction';
import {loadNotices, loadSystemNotices} from './loading';
import {type MessagesParams, sendReadReceipts} from './MessengerActions';

/** Marks the notices of these types as read, and also new notices until `leaveNotifyConversation` is called. */
export const enterNotifyConversation =
  ({notifyTypes, success}: {notifyTypes: readonly string[]; success?: (unread: number) => void}): Thunk<void> =>
  (dispatch, getState) => {
    const activeUser = accountIdOf(getState());
    if (!activeUser) return;
    dispatch(action('ON_NOTIFY_CONVERSATION_ENTERED', {notifyTypes, activeUser}));
    dispatch(sendReadReceipts());
    success?.(totalUnreadCount(getState(), activeUser));
  };

/** Stores fetched notices. Fetches nothing itself. */
export const onLoadMoreNotiMessages = createActiveUserAction('ON_FETCH_CONV_MSGS');

/**
 * Fetches the newest notices of a conversation, or the page before `messageId`. Rejects if there is no connection, and
 * resolves with undefined after any other failure.
 */
export const fetchNotificationConversationMessages =
  ({conversationId, limit = 10, messageId, beforeTime}: MessagesParams): Thunk<Promise<Message[] | undefined>> =>
  async (dispatch, getState) => {
    const client = await dispatch(getConnectedClient());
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

/** Fetches all conversations with notices. Rejects if that fails. */
export const fetchNotifyConversations = (): Thunk<Promise<void>> =>
  whileSameUser(async dispatch => {
    const connection = await dispatch(requireConnection());
    const asked = {clientId: connection.activeUser};
    await Promise.all([dispatch(loadSystemNotices(connection, asked)), dispatch(loadNotices(connection, {}))]);
  });

const closeNotices = createActiveUserAction('ON_NOTIFY_CONVERSATION_LEFT');
/** Like `leaveConversation`, for the notices of `enterNotifyConversation`. */
export const leaveNotifyConversation = (): Thunk<void> => dispatch => {
  dispatch(closeNotices());
  dispatch(sendReadReceipts());
};
