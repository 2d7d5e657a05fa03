import AV from 'leancloud-storage/core';
import {WebSocketServer} from 'ws';
import {idFromName} from '@/backend/ids';
import {unreadMessagesOf} from '@/backend/realtime/conversations';
import {delayResponse, until} from '@/backend/testBackend.fixture';
import {onSessionRefused} from '@/packages/common/cloud/run';
import type {NotifyType} from '@/packages/common/contract/messaging';
import {logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {pauseMessenger, resumeMessenger} from './actions/connection';
import {
  clearUserBindedToken,
  closeRealtimeClient,
  enterConversation,
  fetchChatConversationMessages,
  fetchChatConversations,
  fetchMuteNotifyTypes,
  fetchNoticeConversations,
  initMessenger,
  leaveConversation,
  loadConversationMsgsFromLocal,
  removeNotifyTypes,
  sendMessage,
  setMuteNotifyType,
  updateDeviceToken,
} from './actions/MessengerActions';
import {pauseConnection, resumeConnection} from './api/realtimeLibrary';
import {
  backend,
  breakConnection,
  connectBeforeEach,
  createChatWith,
  login,
  MY_USERNAME,
  myUserId,
  restoreConnection,
  store,
  TEACHER_USERNAME,
} from './connection.fixture';
import {loadMoreNoticesByType} from './containers/loadMore';
import {IMClientStatus, msgStatus, msgTypes, NOTIFY_TYPE_STATUS} from './MessengerConstants';
import {
  conversationById,
  conversationList,
  getIMStatus,
  messengerClient,
  shownMessages,
} from './selectors/conversations';
import {getMuteNotifyTypes} from './selectors/notices';

const {MSG_TEXT} = msgTypes;
const textsIn = (id: string) =>
  shownMessages(store.getState(), id, myUserId()).map(({message}) => `${message?.text} ${message?.status}`);
const say = (conversationId: string, text: string) =>
  store.dispatch(sendMessage({conversationId, type: MSG_TEXT, text}));
const sent = (...texts: string[]) => texts.map(text => `${text} ${msgStatus.MSG_SEND_SUCCESSED}`);

connectBeforeEach();

it('a chat shows the messages of both users once and in order', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  await say(chat, '老师好');
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '小满好'});
  await until(() => textsIn(chat).at(-1)?.startsWith('小满好'), 'the teacher’s reply is shown');
  await say(chat, '我写完了');
  expect(textsIn(chat).slice(-3)).toEqual(sent('老师好', '小满好', '我写完了'));
  const [first] = conversationList(store.getState(), 'chat', myUserId());
  expect(first.conv.id).toBe(chat);
  expect(first.otherUserList[0].id).toBe(idFromName(TEACHER_USERNAME));
});

it('messages count as unread unless their chat is open', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  const count = () => conversationById(store.getState(), chat, myUserId())?.unreadCount ?? 0;
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '一'});
  await until(() => count() > 0, 'the chat has unread messages');
  const told: number[] = [];
  store.dispatch(enterConversation({convIds: [chat], success: left => told.push(left)}));
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '二'});
  await until(() => textsIn(chat).at(-1)?.startsWith('二'), 'the second message is shown');
  expect(count()).toBe(0);
  store.dispatch(leaveConversation({conversationId: chat}));
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '三'});
  await until(() => count() === 1, 'the chat has an unread message again');
  expect(told).toHaveLength(1);
});

describe('a connection that is paused during a reconnect', () => {
  /** Delays each new connection, by milliseconds. */
  const slowDown = (delay: number) => {
    const {handleUpgrade} = WebSocketServer.prototype;
    return jest.spyOn(WebSocketServer.prototype, 'handleUpgrade').mockImplementation(function (this: any, ...asked) {
      setTimeout(() => handleUpgrade.apply(this, asked), delay);
    });
  };

  it.each([
    ['by the app', pauseMessenger],
    ['by the library itself', () => pauseConnection(messengerClient(store.getState())!)],
  ])('%s reconnects and receives messages', async (_, pause) => {
    const chat = await createChatWith(TEACHER_USERNAME);
    const slow = slowDown(2500);
    const isOpening = new Promise(resolve => messengerClient(store.getState())!.on('retry', resolve));
    backend.realtime.disconnectAll();
    await isOpening;
    await new Promise(resolve => setTimeout(resolve, 100));
    const client = messengerClient(store.getState())!;
    pause();
    await new Promise(resolve => setTimeout(resolve, 300));
    resumeConnection(client);
    store.dispatch(resumeMessenger());
    await new Promise(resolve => setTimeout(resolve, 5000));
    slow.mockRestore();
    backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '在吗'});
    await until(() => textsIn(chat).at(-1)?.startsWith('在吗'), 'the message is shown');
    await say(chat, '在');
    expect(textsIn(chat).at(-1)).toEqual(sent('在')[0]);
  });
});

it('a dead connection is noticed when the user returns', async () => {
  backend.control.realtime('silent');
  store.dispatch(resumeMessenger());
  const begin = Date.now();
  await until(() => getIMStatus(store.getState()) !== IMClientStatus.CREATED, 'the app notices the dead connection');
  // the library itself would notice the dead connection only after minutes
  expect(Date.now() - begin).toBeLessThan(10_000);
  await restoreConnection();
});

it('sending a message after a long break reconnects at once', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  const waits = new Promise<void>(resolve => {
    messengerClient(store.getState())!.on('schedule', (_attempt: number, delay: number) => delay > 5000 && resolve());
  });
  await breakConnection();
  await waits;
  backend.control.realtime('open');
  await say(chat, '在');
  expect(textsIn(chat).at(-1)).toEqual(sent('在')[0]);
});

it('a connection that has replaced a dead one isn’t replaced again', async () => {
  backend.control.realtime('silent');
  store.dispatch(resumeMessenger());
  await breakConnection();
  await restoreConnection();
  const cut = jest.fn();
  messengerClient(store.getState())!.on('disconnect', cut);
  await new Promise(resolve => setTimeout(resolve, 6000));
  expect(cut).not.toHaveBeenCalled();
});

it('a user who has signed out on a dead connection is never reconnected', async () => {
  const client = messengerClient(store.getState())!;
  jest.spyOn(client, 'close').mockRejectedValue(new Error('Command Timeout'));
  await store.dispatch(closeRealtimeClient());
  const joining = jest.spyOn(backend.realtime, 'connect');
  // in a browser the library itself resumes the connection when the network is back
  resumeConnection(client);
  await new Promise(resolve => setTimeout(resolve, 2000));
  expect(joining).not.toHaveBeenCalled();
});

it('messages that an open chat missed while disconnected count as read once they have loaded', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  store.dispatch(enterConversation({convIds: [chat]}));
  await breakConnection();
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '断线时说的'});
  await restoreConnection();
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  store.dispatch(leaveConversation({conversationId: chat}));
  await until(
    () => !unreadMessagesOf(backend.db, backend.db.getOrThrow('_Conversation', chat), myUserId()).length,
    'the service has marked the chat as read',
  );
  await store.dispatch(closeRealtimeClient());
  const told = jest.fn();
  await store.dispatch(initMessenger());
  messengerClient(store.getState())!.on('unreadmessagescountupdate', (convs: {id: string}[]) =>
    told(convs.map(({id}) => id)),
  );
  await new Promise(resolve => setTimeout(resolve, 500));
  expect(told.mock.calls.flat(2)).not.toContain(chat);
});

it.each([
  ['an hour', 3600_000],
  ['two months, when the service has forgotten his session', 60 * 24 * 3600_000],
])('a user who returns after %s can send at once', async (_time, away) => {
  const chat = await createChatWith(TEACHER_USERNAME);
  pauseMessenger();
  backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text: '还在吗'});
  const {now} = Date;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + away);
  await store.dispatch(resumeMessenger());
  await say(chat, '在');
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  clock.mockRestore();
  expect(textsIn(chat).slice(-2)).toEqual(sent('还在吗', '在'));
});

it('a message that can’t be sent is kept, and sent again with the same id', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  await breakConnection();
  await say(chat, '第一稿');
  expect(textsIn(chat).at(-1)).toBe(`第一稿 ${msgStatus.MSG_SEND_FAILED}`);
  const {message} = shownMessages(store.getState(), chat, myUserId()).at(-1)!;
  await restoreConnection();
  const again = {conversationId: chat, type: MSG_TEXT, text: '第一稿', msgId: message!.id};
  await Promise.all([store.dispatch(sendMessage(again)), store.dispatch(sendMessage(again))]);
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  expect(textsIn(chat).filter(text => text.startsWith('第一稿'))).toEqual(sent('第一稿'));
});

it('a failed message keeps its position if the device’s clock is slow', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  const hear = async (text: string) => {
    backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text});
    await until(() => textsIn(chat).some(shown => shown.startsWith(text)), `${text} is shown`);
  };
  await hear('在吗');
  await breakConnection();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 24 * 60 * 60 * 1000);
  const saying = say(chat, '在');
  clock.mockRestore();
  await saying;
  await restoreConnection();
  await hear('怎么不回');
  expect(
    textsIn(chat)
      .slice(-3)
      .map(shown => shown.split(' ')[0]),
  ).toEqual(['在吗', '在', '怎么不回']);
});

it('a long chat can be loaded up to its beginning without gaps or duplicates', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  const all = Array.from({length: 34}, (_, n) => `句${n}`);
  for (const text of all) backend.control.message({from: TEACHER_USERNAME, to: MY_USERNAME, text});
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  for (let page = 0; page < 20; page += 1) {
    const loaded = await store.dispatch(loadConversationMsgsFromLocal({conversationId: chat}));
    if (!loaded || loaded.length < 10) break;
  }
  const texts = textsIn(chat).filter(text => text.startsWith('句'));
  expect(texts).toEqual(sent(...all));
});

it('a client without a signature leaves no connection open, and the missing session is reported', async () => {
  const tell = jest.fn();
  onSessionRefused(tell);
  await store.dispatch(closeRealtimeClient());
  const open = new Set<object>();
  const {connect} = backend.realtime;
  const joining = jest.spyOn(backend.realtime, 'connect').mockImplementation((socket, origin) => {
    const {receive, leave} = connect(socket, origin);
    open.add(socket);
    const hangUp = () => {
      open.delete(socket);
      leave();
    };
    return {receive, leave: hangUp};
  });
  backend.control.answer({func: 'POST /rtm/sign', error: {code: 211, message: '未登录'}, times: 1});
  await store.dispatch(initMessenger());
  await until(() => joining.mock.calls.length === 1 && !open.size, 'the refused connection is closed');
  expect(messengerClient(store.getState())).toBeUndefined();
  await store.dispatch(initMessenger());
  expect([joining.mock.calls.length, open.size]).toEqual([2, 1]);
  expect(tell).toHaveBeenCalledTimes(1);
});

it('notices that can’t be fetched don’t look like an empty list', async () => {
  const ask = () => store.dispatch(loadMoreNoticesByType(['NOTIFY_TYPE_HEARSAY'], {isinitial: true}, new Set()));
  expect(await ask()).toBe(true);
  await breakConnection();
  await expect(ask()).rejects.toEqual({info: 'no client'});
});

it('the next user gets no messages of the last one', async () => {
  const chat = await createChatWith(TEACHER_USERNAME);
  await say(chat, '秘密');
  await store.dispatch(closeRealtimeClient());
  await store.dispatch(logOut() as any);
  await login('13800000002');
  await store.dispatch(initMessenger());
  backend.control.message({from: '齐远', to: MY_USERNAME, text: '只给小满'});
  backend.control.message({from: MY_USERNAME, to: TEACHER_USERNAME, text: '给老师'});
  await until(() => conversationList(store.getState(), 'chat', myUserId()).length, 'the teacher’s chats are stored');
  await until(
    () => JSON.stringify(store.getState().REALTIME.messageByUserId).includes('给老师'),
    'the message for the teacher is stored',
  );
  expect(JSON.stringify(store.getState().REALTIME.messageByUserId)).not.toMatch(/只给小满/);
  expect(store.getState().REALTIME.messageByUserId.has(idFromName(MY_USERNAME))).toBe(false);
});

it('conversations are stored even if they can’t be counted', async () => {
  jest.spyOn(AV.Query.prototype, 'count').mockRejectedValue(new Error('no answer'));
  expect(await store.dispatch(fetchNoticeConversations())).not.toHaveLength(0);
  // the page is full, so there may be one more
  expect(await store.dispatch(fetchChatConversations({limit: 1}))).toBe(2);
  jest.restoreAllMocks();
});

it('chats that arrive after their user has signed out aren’t stored', async () => {
  await store.dispatch(closeRealtimeClient());
  let answer = () => {};
  const late = new Promise<void>(resolve => {
    answer = resolve;
  });
  const asked = jest.spyOn(AV.Query.prototype, 'count').mockImplementation(() => late.then(() => 3));
  await store.dispatch(initMessenger());
  await until(() => asked.mock.calls.length, 'the chats are requested');
  const left = myUserId();
  await store.dispatch(logOut() as any);
  answer();
  await new Promise(resolve => setTimeout(resolve, 100));
  jest.restoreAllMocks();
  expect(store.getState().REALTIME.messageByUserId.has(left)).toBe(false);
});

it('a push token is bound to the signed-in user and freed when he signs out', async () => {
  await store.dispatch(updateDeviceToken({platform: 'android', deviceToken: 'T'}));
  const [call] = callsOf(backend, 'wexaUpdateDeviceToken');
  expect(call.params).toEqual({userId: myUserId(), installationId: 'T', devicesType: 'android', limitedDevices: 1});
  const rows = () => backend.control.objects('DevicesToken').filter(row => row.installationId === 'T');
  expect(rows()).toHaveLength(1);
  await store.dispatch(clearUserBindedToken({platform: 'android'}));
  await until(() => !rows().length, 'the token is no longer bound');

  // after an offline sign-out the token is still bound to the user; the next app start unbinds it
  await store.dispatch(updateDeviceToken({platform: 'android'}));
  expect(rows()).toHaveLength(1);
  await store.dispatch(logOut() as any);
  await store.dispatch(updateDeviceToken({platform: 'android', deviceToken: 'T'}));
  await until(() => !rows().length, 'the token is no longer bound after an offline sign-out');

  // on a slow network, the next user may bind the token before the request that unbinds it from the last user has ended
  const {find} = AV.Query.prototype;
  jest.spyOn(AV.Query.prototype, 'find').mockImplementationOnce(async function (this: AV.Query<any>) {
    await login('13800000001');
    await store.dispatch(updateDeviceToken({platform: 'android'}));
    return find.call(this);
  });
  await store.dispatch(logOut() as any);
  await store.dispatch(clearUserBindedToken({platform: 'android'}));
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(rows()).toHaveLength(1);
});

it('notices that were unmuted on another device are shown as unmuted; a change during the request wins', async () => {
  const muted = () => getMuteNotifyTypes(store.getState());
  const notifyTypes: NotifyType[] = [NOTIFY_TYPE_STATUS];
  await store.dispatch(setMuteNotifyType({notifyTypes}));
  expect(muted()).toEqual(notifyTypes);
  const [{objectId}] = backend.db.find('MuteNotify', {userId: myUserId()});
  backend.db.update('MuteNotify', objectId, {notifyTypes: []});
  await store.dispatch(fetchMuteNotifyTypes());
  expect(muted()).toEqual([]);

  await store.dispatch(setMuteNotifyType({notifyTypes}));
  const respond = delayResponse(backend, {func: 'wexaFetchMuteNotifyTypes', answer: {data: notifyTypes}});
  const fetching = store.dispatch(fetchMuteNotifyTypes());
  await store.dispatch(removeNotifyTypes({notifyTypes}));
  respond();
  await fetching;
  expect(muted()).toEqual([]);
});
