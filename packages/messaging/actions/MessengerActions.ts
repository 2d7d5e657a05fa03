import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {asyncAction, whileSameUser} from '@/packages/common/asyncAction';
import type {DateInput} from '@/packages/common/dateFormat';
import {withFailureSignal} from '@/packages/common/outcome';
import {accountIdOf} from '@/packages/common/slices';
import * as api from '../api/cloudFunctions';
import {createLcConversation, synchronizeConvMsgs as synchronize} from '../api/RealtimeClientApi';
import type {Message} from '../records/Message';
import {
  allConvList,
  getLoadMoreMaxTime,
  getOldestSent,
  hasMoreLocalMsg,
  totalUnreadCount,
} from '../selectors/conversations';
import {getMuteNotifyTypes} from '../selectors/notices';
import {currentClient, getOrOpenClient, requireConnection} from './connection';
import {createActiveUserAction} from './createActiveUserAction';
import {loadChats, loadMessages, loadNotices, loadSystemNotices, type PageParams} from './loading';
import {syncUnreadCounts} from './unread';

export {closeRealtimeClient, initMessenger} from './connection';
export {clearUserBindedToken, updateDeviceToken} from './deviceToken';
export {sendMessage} from './sendMessage';

const PAGE_SIZE = 10;

export const fetchChatConversations = asyncAction<PageParams, number>(
  'fetchChatConversations',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, params}) => {
    const {limit, page, pageMode, shouldFetchMsgs, msgLimit} = params;
    return dispatch(loadChats(await dispatch(requireConnection()), {limit, page, pageMode, shouldFetchMsgs, msgLimit}));
  },
);

/** Fetches the conversations with notices about the user's articles and groups. */
export const fetchNoticeConversations = asyncAction(
  'fetchNoticeConversations',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch}) => dispatch(loadNotices(await dispatch(requireConnection()), {})),
);

export interface MessagesParams {
  conversationId: string;
  limit?: number;
  messageId?: string;
  beforeTime?: DateInput;
}

/** Fetches the newest messages of a chat, or the page before `messageId`. */
export const fetchChatConversationMessages = asyncAction<MessagesParams, Message[]>(
  'fetchChatConversationMessages',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, params}) => dispatch(messagesOf(params)),
);

const messagesOf =
  ({conversationId, limit, messageId, beforeTime}: MessagesParams): Thunk<Promise<Message[]>> =>
  async dispatch =>
    dispatch(loadMessages(await dispatch(requireConnection()), {conversationId, limit, messageId, beforeTime}));

/** Shows older messages of a chat: stored ones if there are any, otherwise a page from the service. */
export const loadConversationMsgsFromLocal =
  ({
    convId,
    conversationId = convId,
    limit = PAGE_SIZE,
  }: {
    convId?: string;
    conversationId?: string;
    limit?: number;
    [further: string]: unknown;
  }): Thunk<Promise<{length: number} | undefined>> =>
  async (dispatch, getState) => {
    const activeUser = accountIdOf(getState());
    if (!activeUser || !conversationId) return undefined;
    const shown = getLoadMoreMaxTime(getState(), conversationId, activeUser);
    if (hasMoreLocalMsg(getState(), conversationId, shown, limit, activeUser)) {
      dispatch(action('ON_UPDATE_LOADMORE_TIME', {activeUser, limit, convId: conversationId}));
      return {length: limit};
    }
    const oldest = getOldestSent(getState(), conversationId, activeUser);
    return dispatch(
      fetchChatConversationMessages({conversationId, limit, messageId: oldest?.id, beforeTime: oldest?.time}),
    );
  };

export const synchronizeConvMsgs = asyncAction<
  {convId: string; beforeTime: DateInput; afterTime: DateInput},
  {length: number}
>('synchronizeConvMsgs', {reportsBy: 'valueOrNothing'}, async ({dispatch, params: {convId, beforeTime, afterTime}}) => {
  const {client, activeUser} = await dispatch(requireConnection());
  const messages = await synchronize({client, conversationId: convId, beforeTime, afterTime});
  dispatch(action('ON_FETCH_CONV_MSGS', {messages, conversation: convId, activeUser}));
  return messages;
});

/** Marks the messages of these conversations as read, and also new messages until `leaveConversation` is called. */
export const enterConversation =
  ({convIds, success}: {convIds: readonly string[]; success?: (unread: number) => void}): Thunk<void> =>
  (dispatch, getState) => {
    const activeUser = accountIdOf(getState());
    if (!activeUser) return;
    dispatch(action('ON_CONVERSATION_ENTERED', {convIds, activeUser}));
    dispatch(sendReadReceipts());
    success?.(totalUnreadCount(getState(), activeUser));
  };

/**
 * Tells the service which messages have been read, and stores its unread counts, as soon as there is a connection.
 */
export const sendReadReceipts = (): Thunk<Promise<void>> => async dispatch => {
  const client = await dispatch(getOrOpenClient());
  if (client) dispatch(syncUnreadCounts(client));
};

const closeConversation = createActiveUserAction('ON_CONVERSATION_LEFT');
/** Closes a conversation. Messages that it has missed while it was open now count as unread. */
export const leaveConversation =
  (left: Parameters<typeof closeConversation>[0]): Thunk<void> =>
  dispatch => {
    dispatch(closeConversation(left));
    dispatch(sendReadReceipts());
  };
/** Marks all conversations as closed: new messages count as unread again. */
export const undefineAllActive = createActiveUserAction('ON_UNDEFINE_ALL_ACTIVE');

export const clearAllUnread = (): Thunk<void> => (dispatch, getState) => {
  const activeUser = accountIdOf(getState());
  if (!activeUser) return;
  const convIds = allConvList(getState(), activeUser);
  dispatch(action('ON_CLEAR_RED_POINT', {activeUser, convIds}));
  dispatch(sendReadReceipts());
};

/** Finds or creates the chat of these users, and stores it. Resolves with undefined if that fails. */
export const createChatConversation = withFailureSignal(
  {emptyIsFailure: true},
  (
    {memberIds}: {memberIds: string[]},
    callback?: (made: {convId: string}) => void,
  ): Thunk<Promise<{convId: string} | undefined>> =>
    whileSameUser(async dispatch => {
      try {
        const {client, activeUser} = await dispatch(requireConnection());
        const conversation = await createLcConversation({client, memberIds});
        if (!conversation) return undefined;
        dispatch(action('ON_CONVERSATION_CREATED', {conversation, activeUser}));
        callback?.({convId: conversation.id});
        return {convId: conversation.id};
      } catch (error) {
        console.debug('error is ', (error as Error)?.message);
        return undefined;
      }
    }),
);

export const deleteLocalConversation = createActiveUserAction('DELETE_LOCAL_CONVERSATION');
/** Deletes messages of a chat from the store only. */
export const deleteLeanMessage = createActiveUserAction('DELETE_LOCAL_MESSAGES');
/** Stores where a voice message was saved on the device. */
export const onMediaSaved = createActiveUserAction('ON_MEDIA_SAVED');
/** Changes nothing: no reducer handles this action. */
export const updateActiveVideoMsg = createActiveUserAction('UPDATE_ACTIVE_VIDEO_MSG');

const WITH_MESSAGES = {shouldFetchMsgs: true, msgLimit: PAGE_SIZE};

/** Fetches the user's chats with their newest messages, if a client was opened. */
export const initialNormalConversation = asyncAction(
  'initialNormalConversation',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch}) => {
    if (currentClient()) await dispatch(loadChats(await dispatch(requireConnection()), WITH_MESSAGES));
  },
);

/** Fetches the conversations with notices and their newest notices, if a client was opened. */
export const initialSpecialConversation = asyncAction(
  'initialSpecialConversation',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch}) => {
    if (!currentClient()) return;
    const connection = await dispatch(requireConnection());
    await Promise.all([
      dispatch(loadSystemNotices(connection, {...WITH_MESSAGES, clientId: connection.activeUser})),
      dispatch(loadNotices(connection, WITH_MESSAGES)),
    ]);
  },
);

type ParamsOf<F extends (...given: any[]) => unknown> = Parameters<F>[0];

/** Makes a service desk (an account that answers users' questions) greet the user in their chat. */
export const conversationWithCustomService =
  (params: ParamsOf<typeof api.conversationWithCustomService>): Thunk<Promise<void>> =>
  async () => {
    await api.conversationWithCustomService(params);
  };

/** Fetches the user id and nickname of a service desk (an account that answers users' questions). */
export const getMessageServerUserId = withFailureSignal(
  {emptyIsFailure: true},
  ({type}: ParamsOf<typeof api.getMessageServerUserId>): Thunk<ReturnType<typeof api.getMessageServerUserId>> =>
    () =>
      api.getMessageServerUserId({type}),
);

type Mute = ParamsOf<typeof api.setMuteNotifyType>;

/** Creates an action that changes the muted notice types: first at the backend, and if that succeeds, in the store. */
const changingMutes = (
  call: (params: Mute) => Promise<unknown>,
  type: 'SET_MUTE_NOTIFYTYPES' | 'REMOVE_MUTE_NOTIFYTYPES',
) =>
  withFailureSignal(
    {emptyIsFailure: true},
    ({notifyTypes}: Mute): Thunk<Promise<unknown>> =>
      whileSameUser(async (dispatch, getState) => {
        const userId = accountIdOf(getState());
        const answer = await call({notifyTypes});
        if (answer !== undefined && userId) dispatch(action(type, {notifyTypes, userId}));
        return answer;
      }),
  );

/** Mutes the notices of these types. */
export const setMuteNotifyType = changingMutes(api.setMuteNotifyType, 'SET_MUTE_NOTIFYTYPES');
/** Unmutes the notices of these types. */
export const removeNotifyTypes = changingMutes(api.removeNotifyTypes, 'REMOVE_MUTE_NOTIFYTYPES');

/** Fetches the muted types of notices, which another device of the user may have changed. */
export const fetchMuteNotifyTypes = (): Thunk<Promise<unknown>> =>
  whileSameUser(async (dispatch, getState) => {
    const userId = accountIdOf(getState());
    const before = getMuteNotifyTypes(getState());
    const answer = await api.fetchMuteNotifyTypes({});
    // if the user has changed the types meanwhile, the response may be outdated
    if (!answer || !userId || getMuteNotifyTypes(getState()) !== before) return answer;
    const notifyTypes: string[] = answer.data;
    const unmuted = before.filter(type => !notifyTypes.includes(type));
    dispatch(
      batchActions([
        action('REMOVE_MUTE_NOTIFYTYPES', {notifyTypes: unmuted, userId}),
        action('SET_MUTE_NOTIFYTYPES', {notifyTypes, userId}),
      ]),
    );
    return answer;
  });
