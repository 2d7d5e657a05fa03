import {action, type Thunk} from '@/packages/common/actions';
import {asyncAction, inTime} from '@/packages/common/asyncAction';
import type {DateInput} from '@/packages/common/dateFormat';
import {endsWith} from '@/packages/common/outcome';
import {accountOf} from '@/packages/common/slices';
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
import {clientOfUser, heldClient, lineOf} from './line';
import {loadChats, loadMessages, loadNotices, loadSystemNotices, type PageAsked} from './loading';
import {ofUser} from './ofUser';
import {settleUnread} from './unread';

export {clearUserBindedToken, updateDeviceToken} from './deviceToken';
export {closeRealtimeClient, initMessenger} from './line';
export {sendMessage} from './sendMessage';

const WINDOW = 10;

export const fetchChatConversations = asyncAction<PageAsked, number>(
  'fetchChatConversations',
  {tells: 'valueOrNothing'},
  async ({dispatch, params}) => {
    const {limit, page, pageMode, shouldFetchMsgs, msgLimit} = params;
    return dispatch(loadChats(await dispatch(lineOf()), {limit, page, pageMode, shouldFetchMsgs, msgLimit}));
  },
);

/** The conversations in which the user is told of his texts and groups. */
export const fetchNoticeConversations = asyncAction(
  'fetchNoticeConversations',
  {tells: 'valueOrNothing'},
  async ({dispatch}) => dispatch(loadNotices(await dispatch(lineOf()), {})),
);

export interface MessagesAsked {
  conversationId: string;
  limit?: number;
  messageId?: string;
  beforeTime?: DateInput;
}

/** The newest messages of a chat, or the page before one. */
export const fetchChatConversationMessages = asyncAction<MessagesAsked, Message[]>(
  'fetchChatConversationMessages',
  {tells: 'valueOrNothing'},
  async ({dispatch, params}) => dispatch(messagesOf(params)),
);

const messagesOf =
  ({conversationId, limit, messageId, beforeTime}: MessagesAsked): Thunk<Promise<Message[]>> =>
  async dispatch =>
    dispatch(loadMessages(await dispatch(lineOf()), {conversationId, limit, messageId, beforeTime}));

/** Shows older messages: those held already, else those that the service has. */
export const loadConversationMsgsFromLocal =
  ({
    convId,
    conversationId = convId,
    limit = WINDOW,
  }: {
    convId?: string;
    conversationId?: string;
    limit?: number;
    [further: string]: unknown;
  }): Thunk<Promise<{length: number} | undefined>> =>
  async (dispatch, getState) => {
    const activeUser = accountOf(getState());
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
>('synchronizeConvMsgs', {tells: 'valueOrNothing'}, async ({dispatch, params: {convId, beforeTime, afterTime}}) => {
  const {client, activeUser} = await dispatch(lineOf());
  const messages = await synchronize({client, conversationId: convId, beforeTime, afterTime});
  dispatch(action('ON_FETCH_CONV_MSGS', {messages, conversation: convId, activeUser}));
  return messages;
});

/** Somebody looks at these conversations: what is and comes in there is read. */
export const enterConversation =
  ({convIds, success}: {convIds: readonly string[]; success?: (unread: number) => void}): Thunk<void> =>
  (dispatch, getState) => {
    const activeUser = accountOf(getState());
    if (!activeUser) return;
    dispatch(action('ON_CONVERSATION_ENTERED', {convIds, activeUser}));
    dispatch(tellRead());
    success?.(totalUnreadCount(getState(), activeUser));
  };

/** Tells the service what has been read, as soon as there is a line. */
export const tellRead = (): Thunk<Promise<void>> => async dispatch => {
  const client = await dispatch(clientOfUser());
  if (client) dispatch(settleUnread(client));
};

export const leaveConversation = ofUser('ON_CONVERSATION_LEFT');
export const undefineAllActive = ofUser('ON_UNDEFINE_ALL_ACTIVE');

export const clearAllUnread = (): Thunk<void> => (dispatch, getState) => {
  const activeUser = accountOf(getState());
  if (!activeUser) return;
  const convIds = allConvList(getState(), activeUser);
  dispatch(action('ON_CLEAR_RED_POINT', {activeUser, convIds}));
  dispatch(tellRead());
};

/** The chat of these people, stored and ready to be opened; nothing comes back when it couldn't be made. */
export const createChatConversation = endsWith(
  {emptyIsFailure: true},
  (
    {memberIds}: {memberIds: string[]},
    callback?: (made: {convId: string}) => void,
  ): Thunk<Promise<{convId: string} | undefined>> =>
    inTime(async dispatch => {
      try {
        const {client, activeUser} = await dispatch(lineOf());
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

export const deleteLocalConversation = ofUser('DELETE_LOCAL_CONVERSATION');
export const deleteLeanMessage = ofUser('DELETE_LOCAL_MESSAGES');
/** A sound has been fetched, and is kept on the device. */
export const onMediaSaved = ofUser('ON_MEDIA_SAVED');
export const updateActiveVideoMsg = ofUser('UPDATE_ACTIVE_VIDEO_MSG');

const WITH_MESSAGES = {shouldFetchMsgs: true, msgLimit: WINDOW};

export const initialNormalConversation = asyncAction(
  'initialNormalConversation',
  {tells: 'valueOrNothing'},
  async ({dispatch}) => {
    if (heldClient()) await dispatch(loadChats(await dispatch(lineOf()), WITH_MESSAGES));
  },
);

export const initialSpecialConversation = asyncAction(
  'initialSpecialConversation',
  {tells: 'valueOrNothing'},
  async ({dispatch}) => {
    if (!heldClient()) return;
    const load = await dispatch(lineOf());
    await Promise.all([
      dispatch(loadSystemNotices(load, {...WITH_MESSAGES, clientId: load.activeUser})),
      dispatch(loadNotices(load, WITH_MESSAGES)),
    ]);
  },
);

type ParamsOf<F extends (...given: any[]) => unknown> = Parameters<F>[0];

/** Lets a service desk greet the user in his new chat with it. */
export const conversationWithCustomService =
  (params: ParamsOf<typeof api.conversationWithCustomService>): Thunk<Promise<void>> =>
  async () => {
    await api.conversationWithCustomService(params);
  };

/** Who answers at a service desk. */
export const getMessageServerUserId = endsWith(
  {emptyIsFailure: true},
  ({type}: ParamsOf<typeof api.getMessageServerUserId>): Thunk<ReturnType<typeof api.getMessageServerUserId>> =>
    () =>
      api.getMessageServerUserId({type}),
);

type Mute = ParamsOf<typeof api.setMuteNotifyType>;

const switching = (
  call: (params: Mute) => Promise<unknown>,
  type: 'SET_MUTE_NOTIFYTYPES' | 'REMOVE_MUTE_NOTIFYTYPES',
) =>
  endsWith(
    {emptyIsFailure: true},
    ({notifyTypes}: Mute): Thunk<Promise<unknown>> =>
      inTime(async (dispatch, getState) => {
        const userId = accountOf(getState());
        const answer = await call({notifyTypes});
        if (answer !== undefined && userId) dispatch(action(type, {notifyTypes, userId}));
        return answer;
      }),
  );

/** Switches only what the backend has switched. */
export const setMuteNotifyType = switching(api.setMuteNotifyType, 'SET_MUTE_NOTIFYTYPES');
export const removeNotifyTypes = switching(api.removeNotifyTypes, 'REMOVE_MUTE_NOTIFYTYPES');

export const fetchMuteNotifyTypes = (): Thunk<Promise<unknown>> =>
  inTime(async (dispatch, getState) => {
    const userId = accountOf(getState());
    const answer = await api.fetchMuteNotifyTypes({});
    if (answer && userId) dispatch(action('SET_MUTE_NOTIFYTYPES', {notifyTypes: answer.data, userId}));
    return answer;
  });
