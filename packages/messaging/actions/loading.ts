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
const WINDOW = 10;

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
    const {conversationId, limit = WINDOW, messageId} = asked;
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
  (load: UserConnection, conversations: Conversation[], {shouldFetchMsgs, msgLimit}: PageParams): Thunk<void> =>
  dispatch => {
    if (!shouldFetchMsgs) return;
    for (const {id, unreadCount} of conversations) {
      dispatch(loadMessages(load, {conversationId: id, limit: unreadCount || msgLimit})).catch(ignore);
    }
  };

const ignore = () => undefined;

/** Fetches a page of the user's chats. Resolves with the number of all his chats. */
export const loadChats =
  (load: UserConnection, asked: PageParams): Thunk<Promise<number>> =>
  async dispatch => {
    const {client, activeUser} = load;
    const {limit = WINDOW, page, pageMode} = asked;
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
      dispatch(loadMessagesOf(load, conversations, asked));
    }
    return count;
  };

const addNotices =
  (load: UserConnection, conversations: Conversation[], asked: PageParams): Thunk<Conversation[]> =>
  dispatch => {
    if (conversations.length) {
      dispatch(batchActions([action('ADD_NOTIFY_CONV', {conversations, activeUser: load.activeUser})]));
      dispatch(loadMessagesOf(load, conversations, asked));
    }
    return conversations;
  };

/** Fetches the conversations with notices for all users. */
export const loadSystemNotices =
  (load: UserConnection, asked: PageParams & {clientId: string}): Thunk<Promise<Conversation[]>> =>
  async dispatch =>
    // pass the client: the default is the last one made, which may belong to a user who has signed out
    dispatch(
      addNotices(load, await fetchUserSystemConversation({clientId: asked.clientId, limit: 200}, load.client), asked),
    );

/** Fetches the conversations with notices about the user's articles and groups. */
export const loadNotices =
  (load: UserConnection, asked: PageParams): Thunk<Promise<Conversation[]>> =>
  async dispatch => {
    const {client, activeUser} = load;
    const range = {minType: CONV_STATIC, maxType: CONV_GROUP_TO_SUBSCRIBERS};
    const {convers} = await fetchLcConversations({client, userId: activeUser, ...range, limit: 100});
    return dispatch(addNotices(load, convers, asked));
  };

const told = (what: string) => (error: unknown) => console.debug(`${what} error is`, (error as Error)?.message);

/**
 * Fetches the three lists of the messages tab without their messages, which are fetched when a conversation is opened.
 * Resolves with whether all three were fetched.
 */
export const loadAtStart =
  (client: IMClient, activeUser: string): Thunk<Promise<boolean>> =>
  async dispatch => {
    const load = {client, activeUser};
    const asked = {shouldFetchMsgs: false, msgLimit: WINDOW};
    const loads = [
      dispatch(loadChats(load, asked)).catch(told('fetch chat conversation')),
      dispatch(loadSystemNotices(load, {...asked, clientId: activeUser})).catch(ignore),
      dispatch(loadNotices(load, asked)).catch(told('fetch sys conversation')),
    ];
    return (await Promise.all(loads)).every(loaded => loaded !== undefined);
  };
