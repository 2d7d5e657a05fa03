import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {
  fetchLcConversationMessages,
  fetchLcConversations,
  fetchUserSystemConversation,
  type HistoryParams,
} from '../api/RealtimeClientApi';
import type {IMClient} from '../api/realtimeLibrary';
import {conversationTypes} from '../MessengerConstants';
import type {Conversation} from '../records/Conversation';
import type {Message} from '../records/Message';

const {CONV_NORMAL, CONV_STATIC, CONV_GROUP_TO_SUBSCRIBERS} = conversationTypes;
const PAGE_SIZE = 10;

/** The client to use, and the user for whom the result is stored. */
export interface UserConnection {
  client: IMClient;
  activeUser: string;
}

export interface PageParams {
  limit?: number;
  page?: number;
  pageMode?: 'pageLoad' | 'pullLoad';
  /** Also fetch the newest messages of each conversation. */
  shouldFetchMsgs?: boolean;
  msgLimit?: number;
}

export const loadMessages =
  ({client, activeUser}: UserConnection, asked: HistoryParams & {conversationId: string}): Thunk<Promise<Message[]>> =>
  async dispatch => {
    const {conversationId, limit = PAGE_SIZE, messageId} = asked;
    const messages = await fetchLcConversationMessages({client, ...asked});
    dispatch(
      action('ON_FETCH_CONV_MSGS', {
        messages,
        conversation: conversationId,
        activeUser,
        limit,
        isNewest: !messageId,
      }),
    );
    return messages;
  };

const loadMessagesOf =
  (connection: UserConnection, conversations: Conversation[], {shouldFetchMsgs, msgLimit}: PageParams): Thunk<void> =>
  dispatch => {
    if (!shouldFetchMsgs) return;
    for (const {id, unreadCount} of conversations) {
      dispatch(loadMessages(connection, {conversationId: id, limit: unreadCount || msgLimit})).catch(ignore);
    }
  };

const ignore = () => undefined;

/** Fetches a page of the user's chats. Resolves with the number of all his chats. */
export const loadChats =
  (connection: UserConnection, asked: PageParams): Thunk<Promise<number>> =>
  async dispatch => {
    const {client, activeUser} = connection;
    const {limit = PAGE_SIZE, page, pageMode} = asked;
    const {convers: conversations, count: ask} = await fetchLcConversations({
      client,
      userId: activeUser,
      minType: CONV_NORMAL,
      maxType: CONV_NORMAL,
      limit,
      page,
    });
    const count = await ask();
    if (conversations.length) {
      dispatch(action('ON_INITIAL_CONVERSATION', {conversations, pageMode, convType: CONV_NORMAL, activeUser, count}));
      dispatch(loadMessagesOf(connection, conversations, asked));
    }
    return count;
  };

const addNotices =
  (connection: UserConnection, conversations: Conversation[], asked: PageParams): Thunk<Conversation[]> =>
  dispatch => {
    if (conversations.length) {
      dispatch(batchActions([action('ADD_NOTIFY_CONV', {conversations, activeUser: connection.activeUser})]));
      dispatch(loadMessagesOf(connection, conversations, asked));
    }
    return conversations;
  };

/** Fetches the conversations whose notices go to all users. */
export const loadSystemNotices =
  (connection: UserConnection, asked: PageParams & {clientId: string}): Thunk<Promise<Conversation[]>> =>
  async dispatch =>
    // pass the client, because the default is the last opened one, which may belong to a user who has signed out
    dispatch(
      addNotices(
        connection,
        await fetchUserSystemConversation({clientId: asked.clientId, limit: 200}, connection.client),
        asked,
      ),
    );

/** Fetches the conversations with notices about the user's articles and groups. */
export const loadNotices =
  (connection: UserConnection, asked: PageParams): Thunk<Promise<Conversation[]>> =>
  async dispatch => {
    const {client, activeUser} = connection;
    const range = {minType: CONV_STATIC, maxType: CONV_GROUP_TO_SUBSCRIBERS};
    const {convers} = await fetchLcConversations({client, userId: activeUser, ...range, limit: 100});
    return dispatch(addNotices(connection, convers, asked));
  };

const logError = (what: string) => (error: unknown) => console.debug(`${what} error is`, (error as Error)?.message);

/**
 * Fetches the three lists of the messages tab without their messages, which are fetched when a conversation is opened.
 * Resolves with whether all three were fetched.
 */
export const loadConversationLists =
  (client: IMClient, activeUser: string): Thunk<Promise<boolean>> =>
  async dispatch => {
    const connection = {client, activeUser};
    const asked = {shouldFetchMsgs: false, msgLimit: PAGE_SIZE};
    const loads = [
      dispatch(loadChats(connection, asked)).catch(logError('fetch chat conversation')),
      dispatch(loadSystemNotices(connection, {...asked, clientId: activeUser})).catch(ignore),
      dispatch(loadNotices(connection, asked)).catch(logError('fetch sys conversation')),
    ];
    return (await Promise.all(loads)).every(loaded => loaded !== undefined);
  };
