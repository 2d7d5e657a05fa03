import {MessagingModel} from '@/app/listeners/MessagingModel';
import {payloadToResend} from '@/app/scenes/Message/chat/MessageCell';
import {cancelMarkRead, markReadSoon} from '@/app/services/chats';
import {purgeCacheData} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {startApp} from '@/app/start';
import {outcome} from '@/packages/common/outcome';
import {
  clearAllUnread,
  closeRealtimeClient,
  enterConversation,
  fetchChatConversationMessages,
  fetchChatConversations,
  initMessenger,
  leaveConversation,
  loadConversationMsgsFromLocal,
  sendMessage,
} from '@/packages/messaging/actions/MessengerActions';
import {msgStatus, msgTypes} from '@/packages/messaging/MessengerConstants';
import type {MessageFields} from '@/packages/messaging/records/Message';
import {
  conversationById,
  conversationList,
  getActiveConversation,
  getConnectionNumber,
  messageById,
  unreadCount,
} from '@/packages/messaging/selectors/conversations';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';

const {MSG_TEXT, MSG_IMAGE} = msgTypes;
const FAILED: unknown[] = [msgStatus.MSG_SEND_FAILED, msgStatus.MSG_UPLOAD_FAILED];

/** Starts the app; returns what a user of the chats can do and see. */
export function startRun() {
  const store = startApp();
  new MessagingModel(store);
  const {dispatch, getState, subscribe} = store;
  const me = () => activeUserId(getState());
  const chat = (id: string) => conversationById(getState(), id, me());
  const messages = (id: string): MessageFields[] =>
    (chat(id)?.messages ?? []).flatMap(entry => messageById(getState(), entry.id, me()).message ?? []);
  const load = (conversationId: string) => outcome(() => dispatch(fetchChatConversationMessages({conversationId})));
  const isFresh = (id: string) => chat(id)?.fetchedOn === getConnectionNumber(getState());
  const leave = async () => {
    await dispatch(logOut());
    await dispatch(closeRealtimeClient());
  };

  return {
    /** The id of the signed-in user. */
    signedIn() {
      const {activeUser, token} = activeUserAndToken(getState());
      return token ? activeUser : undefined;
    },
    async signIn(token: string) {
      await dispatch(loginWithSessionToken({token}));
      dispatch(initMessenger());
    },
    signOut: leave,
    /** Does what "清理缓存" in the settings does. */
    clearCache() {
      purgeCacheData();
      LocalStorage.clearAllData();
      return leave();
    },

    /** Opens the list of chats and loads the newest messages of each. */
    async showList() {
      dispatch(initMessenger());
      await outcome(() => dispatch(fetchChatConversations({limit: 10})));
      for (const {conv} of conversationList(getState(), 'chat', me())) if (!isFresh(conv.id)) load(conv.id);
    },
    knows: (id: string) => Boolean(chat(id)),
    /** Opens a chat from the list; returns a function that closes it. */
    openChat(id: string) {
      let isClosed = false;
      let hasLoaded = false;
      const enter = () => dispatch(enterConversation({convIds: [id]}));
      const show = async () => {
        const isLoaded = isFresh(id) || (await load(id)).ok;
        if (!isLoaded || isClosed) return;
        if (hasLoaded) enter();
        else markReadSoon(enter, id);
        hasLoaded = true;
      };
      let connectionNumber = getConnectionNumber(getState());
      show();
      const stop = subscribe(() => {
        const before = connectionNumber;
        connectionNumber = getConnectionNumber(getState());
        if (connectionNumber !== before) show();
      });
      return () => {
        isClosed = true;
        stop();
        cancelMarkRead(id);
        dispatch(leaveConversation({conversationId: id}));
      };
    },
    clearAll: () => dispatch(clearAllUnread()),

    say: (conversationId: string, text: string) => dispatch(sendMessage({conversationId, type: MSG_TEXT, text})),
    sendPicture: (conversationId: string, text: string, localUri: string) =>
      dispatch(sendMessage({conversationId, type: MSG_IMAGE, text, attributes: {localUri}})),
    /** Resends all failed messages; returns how many there were. */
    sendAgain(conversationId: string) {
      const failed = messages(conversationId).filter(({status}) => FAILED.includes(status));
      for (const message of failed) dispatch(sendMessage({conversationId, ...payloadToResend(message)}));
      return failed.length;
    },

    chat: (id: string) => ({
      messages: messages(id).map(({text = '', status, attributes}) => ({
        text,
        isSent: status === msgStatus.MSG_SEND_SUCCESSED,
        file: attributes.localUri as string | undefined,
      })),
      unread: chat(id)?.unreadCount ?? 0,
      isEntered: isFresh(id) && getActiveConversation(getState(), 'chat', me()).includes(id),
    }),
    unread: () => unreadCount(getState(), 'chat', me()),
    /** Loads older messages; returns whether there may be more. */
    showOlder: async (conversationId: string) =>
      ((await dispatch(loadConversationMsgsFromLocal({conversationId})))?.length ?? 0) > 0,
  };
}

export type RunningApp = ReturnType<typeof startRun>;
