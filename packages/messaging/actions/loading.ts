import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {
  fetchLcConversationMessages,
  fetchLcConversations,
  fetchUserSystemConversation,
  type HistoryAsked,
} from '../api/RealtimeClientApi';
import type {IMClient} from '../api/realtimeLibrary';
import {conversationTypes} from '../MessengerConstants';
import type {Conversation} from '../records/Conversation';
import type {Message} from '../records/Message';

const {CONV_NORMAL, CONV_STATIC, CONV_GROUP_TO_SUBSCRIBERS} = conversationTypes;
const WINDOW = 10;

/** What belongs to a load: the line, and whose it is. */
export interface Load {
  client: IMClient;
  activeUser: string;
}

export interface PageAsked {
  limit?: number;
  page?: number;
  pageMode?: 'pageLoad' | 'pullLoad';
  /** Also the newest messages of each. */
  shouldFetchMsgs?: boolean;
  msgLimit?: number;
}

export const loadMessages =
  ({client, activeUser}: Load, asked: HistoryAsked & {conversationId: string}): Thunk<Promise<Message[]>> =>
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
  (load: Load, conversations: Conversation[], {shouldFetchMsgs, msgLimit}: PageAsked): Thunk<void> =>
  dispatch => {
    if (!shouldFetchMsgs) return;
    for (const {id, unreadCount} of conversations) {
      dispatch(loadMessages(load, {conversationId: id, limit: unreadCount || msgLimit})).catch(ignore);
    }
  };

const ignore = () => undefined;

/** A page of the user's chats; answers how many he has. */
export const loadChats =
  (load: Load, asked: PageAsked): Thunk<Promise<number>> =>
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
  (load: Load, conversations: Conversation[], asked: PageAsked): Thunk<Conversation[]> =>
  dispatch => {
    if (conversations.length) {
      dispatch(batchActions([action('ADD_NOTIFY_CONV', {conversations, activeUser: load.activeUser})]));
      dispatch(loadMessagesOf(load, conversations, asked));
    }
    return conversations;
  };

/** What the system tells everybody. */
export const loadSystemNotices =
  (load: Load, asked: PageAsked & {clientId: string}): Thunk<Promise<Conversation[]>> =>
  async dispatch =>
    // the client made last may be that of somebody who has signed out
    dispatch(
      addNotices(load, await fetchUserSystemConversation({clientId: asked.clientId, limit: 200}, load.client), asked),
    );

/** What happened to the user's texts and in his groups. */
export const loadNotices =
  (load: Load, asked: PageAsked): Thunk<Promise<Conversation[]>> =>
  async dispatch => {
    const {client, activeUser} = load;
    const range = {minType: CONV_STATIC, maxType: CONV_GROUP_TO_SUBSCRIBERS};
    const {convers} = await fetchLcConversations({client, userId: activeUser, ...range, limit: 100});
    return dispatch(addNotices(load, convers, asked));
  };

const told = (what: string) => (error: unknown) => console.debug(`${what} error is`, (error as Error)?.message);

/** The three lists that the tab of messages shows; their messages come when they are looked at. Answers whether all came. */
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
