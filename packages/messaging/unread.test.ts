import {unreadOf} from '@/backend/realtime/conversations';
import {leaveReadersUntold} from '@/backend/realtime/line.fixture';
import {until} from '@/backend/testBackend';
import {plain} from '@/packages/common/plain';
import {pauseMessenger, resumeMessenger} from './actions/line';
import {
  clearAllUnread,
  closeRealtimeClient,
  deleteLocalConversation,
  enterConversation,
  initMessenger,
  leaveConversation,
} from './actions/MessengerActions';
import {initMessageClient, onReadConversation} from './api/RealtimeClientApi';
import {backend, breakLine, chatWith, ME, me, store, TEACHER, withLineEachTime} from './line.fixture';
import {messagingTransformer} from './persistTransform';
import {conversationById} from './selectors/conversations';

withLineEachTime();

let chat: string;
const count = () => conversationById(store.getState(), chat, me())?.unreadCount ?? 0;
const left = () => unreadOf(backend.db, backend.db.need('_Conversation', chat), me()).length;
const hear = async (text: string) => {
  backend.control.message({from: TEACHER, to: ME, text});
  // what was unread before may show first
  await until(() => count() === left(), `${text} shows as new`);
};
const look = () => {
  store.dispatch(enterConversation({convIds: [chat]}));
  store.dispatch(leaveConversation({conversationId: chat}));
};
const agree = (unread: number) =>
  until(() => count() === unread && left() === unread, `both count ${unread}`).then(async () => {
    await new Promise(resolve => setTimeout(resolve, 1200));
    expect([count(), left()]).toEqual([unread, unread]);
  });

/** The application ends, and finds what it has saved; `meanwhile` comes between. */
async function restart(meanwhile?: () => Promise<void>) {
  const saved = await messagingTransformer().save(store.getState().REALTIME);
  await store.dispatch(closeRealtimeClient());
  await meanwhile?.();
  store.dispatch({type: 'REHYDRATE', payload: {REALTIME: JSON.parse(JSON.stringify(plain(saved)))}});
}

beforeEach(async () => {
  chat = await chatWith(TEACHER);
  await hear('一');
});

it.each([
  ['a look', look],
  ['clearing all', () => store.dispatch(clearAllUnread())],
])('stays read by %s while there is no line, and what came meanwhile is new', async (_, read) => {
  await breakLine();
  backend.control.message({from: TEACHER, to: ME, text: '二'});
  read();
  backend.control.line('open');
  await agree(1);

  await store.dispatch(closeRealtimeClient());
  backend.control.message({from: TEACHER, to: ME, text: '三'});
  read();
  await store.dispatch(initMessenger());
  // what had been told by then was seen
  await agree(1);
});

it('ends where somebody looked last, whatever comes soon after', async () => {
  look();
  await agree(0);
  await store.dispatch(closeRealtimeClient());
  look();
  await store.dispatch(initMessenger());
  await hear('没人看见');
  await agree(1);
});

it('is only what came since, where a chat was read and deleted', async () => {
  await store.dispatch(closeRealtimeClient());
  leaveReadersUntold(backend.line);
  await store.dispatch(initMessenger());
  await hear('二');
  look();
  await until(() => !left(), 'the service knows that they are read');
  store.dispatch(deleteLocalConversation({convId: chat}));
  await hear('三');
  await agree(1);
});

it('is only what came since, also where it was read and deleted while there was no line', async () => {
  await breakLine();
  look();
  store.dispatch(deleteLocalConversation({convId: chat}));
  backend.control.line('open');
  await until(() => !left(), 'the service knows that it is read');
  await hear('二');
  await agree(1);
});

it('is new where a line came to life with the application away, which then ended', async () => {
  store.dispatch(enterConversation({convIds: [chat]}));
  await agree(0);
  await store.dispatch(closeRealtimeClient());
  backend.control.message({from: TEACHER, to: ME, text: '二'});
  const opening = store.dispatch(initMessenger());
  pauseMessenger();
  await opening;
  await new Promise(resolve => setTimeout(resolve, 500));
  await restart();
  store.dispatch(resumeMessenger());
  await agree(1);
});

it('is read on the other device too, also after a restart', async () => {
  const other = (await initMessageClient({userId: me()}))!;
  const readThere = () => {
    const {newest} = conversationById(store.getState(), chat, me())!;
    return onReadConversation({client: other, conversationId: chat, readTo: newest!});
  };
  await readThere();
  await agree(0);

  await hear('二');
  await restart(async () => {
    await readThere();
    await until(() => !left(), 'it is read there');
  });
  expect(count()).toBe(1);
  await store.dispatch(initMessenger());
  await agree(0);
  await other.close();
});

it('is told after a restart, where it could not be told before', async () => {
  await breakLine();
  look();
  await restart();
  backend.control.line('open');
  await store.dispatch(initMessenger());
  await agree(0);
});
