import {unreadMessagesOf} from '@/backend/realtime/conversations';
import {suppressUnreadAfterRead} from '@/backend/realtime/realtimeServer.fixture';
import {until} from '@/backend/testBackend.fixture';
import {plain} from '@/packages/common/plain';
import {pauseMessenger, resumeMessenger} from './actions/connection';
import {
  clearAllUnread,
  closeRealtimeClient,
  deleteLocalConversation,
  enterConversation,
  fetchChatConversationMessages,
  initMessenger,
  leaveConversation,
} from './actions/MessengerActions';
import {initMessageClient, onReadConversation} from './api/RealtimeClientApi';
import {
  backend,
  breakConnection,
  connectBeforeEach,
  createChatWith,
  MY_USERNAME,
  myUserId,
  restoreConnection,
  store,
  TEACHER_USERNAME,
} from './connection.fixture';
import {messagingTransformer} from './persistTransform';
import {conversationById} from './selectors/conversations';

connectBeforeEach();

let chat: string;
const count = () => conversationById(store.getState(), chat, myUserId())?.unreadCount ?? 0;
const left = () => unreadMessagesOf(backend.db, backend.db.getOrThrow('_Conversation', chat), myUserId()).length;
const hear = async (text: string) => {
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text});
  // for a moment the client may show the previous count
  await until(() => count() === left(), `app and service count the same unread messages after ${text}`);
};
const look = () => {
  store.dispatch(enterConversation({convIds: [chat]}));
  store.dispatch(leaveConversation({conversationId: chat}));
};
const agree = (unread: number) =>
  until(() => count() === unread && left() === unread, `app and service count ${unread} unread messages`).then(
    async () => {
      await new Promise(resolve => setTimeout(resolve, 1200));
      expect([count(), left()]).toEqual([unread, unread]);
    },
  );

/** Restarts the app with the messages that it has saved. `meanwhile` runs before the new connection. */
async function restart(meanwhile?: () => Promise<void>) {
  const saved = await messagingTransformer().save(store.getState().REALTIME);
  await store.dispatch(closeRealtimeClient());
  await meanwhile?.();
  store.dispatch({type: 'REHYDRATE', payload: {REALTIME: JSON.parse(JSON.stringify(plain(saved)))}});
}

beforeEach(async () => {
  chat = await createChatWith(TEACHER_USERNAME);
  await hear('一');
});

it.each([
  ['opening the chat', look],
  ['clearing all counts', () => store.dispatch(clearAllUnread())],
])('messages read offline by %s stay read, and those that arrived meanwhile are unread', async (_, read) => {
  await breakConnection();
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '二'});
  read();
  backend.control.realtime('open');
  await agree(1);

  await store.dispatch(closeRealtimeClient());
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '三'});
  read();
  await store.dispatch(initMessenger());
  // `read` was called before the service reported the message 三, so this message is still unread
  await agree(1);
});

it('messages are read up to the last visit, even if another one arrives soon after', async () => {
  look();
  await agree(0);
  await store.dispatch(closeRealtimeClient());
  look();
  await store.dispatch(initMessenger());
  await hear('没人看见');
  await agree(1);
});

it('after a chat was read and deleted, only new messages are unread', async () => {
  await store.dispatch(closeRealtimeClient());
  suppressUnreadAfterRead(backend.realtime);
  await store.dispatch(initMessenger());
  await hear('二');
  look();
  await until(() => !left(), 'the service has marked the chat as read');
  store.dispatch(deleteLocalConversation({convId: chat}));
  await hear('三');
  await agree(1);
});

it('after a chat was read and deleted offline, only new messages are unread', async () => {
  await breakConnection();
  look();
  store.dispatch(deleteLocalConversation({convId: chat}));
  backend.control.realtime('open');
  await until(() => !left(), 'the service has marked the chat as read');
  await hear('二');
  await agree(1);
});

it('a message that arrives in the background is still unread after a restart', async () => {
  store.dispatch(enterConversation({convIds: [chat]}));
  await agree(0);
  await store.dispatch(closeRealtimeClient());
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '二'});
  const opening = store.dispatch(initMessenger());
  pauseMessenger();
  await opening;
  await new Promise(resolve => setTimeout(resolve, 500));
  await restart();
  store.dispatch(resumeMessenger());
  await agree(1);
});

it('messages that an open chat has missed while disconnected are unread until they have loaded', async () => {
  const load = async () => {
    await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
    store.dispatch(enterConversation({convIds: [chat]}));
    await agree(0);
  };
  const miss = async (text: string) => {
    await breakConnection();
    backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text});
    await restoreConnection();
    await new Promise(resolve => setTimeout(resolve, 1200));
    expect(left()).toBe(1);
  };
  await load();
  await miss('二');
  await load();
  await miss('三');
  store.dispatch(leaveConversation({conversationId: chat}));
  await agree(1);
});

it('messages that were read on another device are read here, also after a restart', async () => {
  const other = (await initMessageClient({userId: myUserId()}))!;
  const readThere = () => {
    const {newest} = conversationById(store.getState(), chat, myUserId())!;
    return onReadConversation({client: other, conversationId: chat, readTo: newest!});
  };
  await readThere();
  await agree(0);

  await hear('二');
  await restart(async () => {
    await readThere();
    await until(() => !left(), 'the service has marked the chat as read');
  });
  expect(count()).toBe(1);
  await store.dispatch(initMessenger());
  await agree(0);
  await other.close();
});

it('a read mark that couldn’t be sent is sent after a restart', async () => {
  await breakConnection();
  look();
  await restart();
  backend.control.realtime('open');
  await store.dispatch(initMessenger());
  await agree(0);
});
