import AV from 'leancloud-storage/core';
import {WebSocketServer} from 'ws';
import {idOf} from '@/backend/ids';
import {unreadOf} from '@/backend/realtime/conversations';
import {until} from '@/backend/testBackend';
import {onSessionMissed} from '@/packages/common/cloud/run';
import {logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/testing';
import {pauseMessenger, resumeMessenger} from './actions/line';
import {
  clearUserBindedToken,
  closeRealtimeClient,
  enterConversation,
  fetchChatConversationMessages,
  fetchChatConversations,
  fetchNoticeConversations,
  initMessenger,
  leaveConversation,
  loadConversationMsgsFromLocal,
  sendMessage,
  updateDeviceToken,
} from './actions/MessengerActions';
import {pauseLine, resumeLine} from './api/realtimeLibrary';
import {loadMoreOfTypes} from './containers/loadMore';
import {backend, breakLine, chatWith, login, ME, me, mendLine, store, TEACHER, withLineEachTime} from './line.fixture';
import {IMClientStatus, msgStatus, msgTypes} from './MessengerConstants';
import {
  conversationById,
  conversationList,
  getIMStatus,
  messengerClient,
  shownMessages,
} from './selectors/conversations';

const {MSG_TEXT} = msgTypes;
const textsIn = (id: string) =>
  shownMessages(store.getState(), id, me()).map(({message}) => `${message?.text} ${message?.status}`);
const say = (conversationId: string, text: string) =>
  store.dispatch(sendMessage({conversationId, type: MSG_TEXT, text}));
const sent = (...texts: string[]) => texts.map(text => `${text} ${msgStatus.MSG_SEND_SUCCESSED}`);

withLineEachTime();

it('brings what both say, once and in order', async () => {
  const chat = await chatWith(TEACHER);
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  await say(chat, '老师好');
  backend.control.message({from: TEACHER, to: ME, text: '小满好'});
  await until(() => textsIn(chat).at(-1)?.startsWith('小满好'), 'the answer is there');
  await say(chat, '我写完了');
  expect(textsIn(chat).slice(-3)).toEqual(sent('老师好', '小满好', '我写完了'));
  const [first] = conversationList(store.getState(), 'chat', me());
  expect(first.conv.id).toBe(chat);
  expect(first.otherUserList[0].id).toBe(idOf(TEACHER));
});

it('counts what nobody looks at, and nothing where somebody does', async () => {
  const chat = await chatWith(TEACHER);
  const count = () => conversationById(store.getState(), chat, me())?.unreadCount ?? 0;
  backend.control.message({from: TEACHER, to: ME, text: '一'});
  await until(() => count() > 0, 'the dot shows');
  const told: number[] = [];
  store.dispatch(enterConversation({convIds: [chat], success: left => told.push(left)}));
  backend.control.message({from: TEACHER, to: ME, text: '二'});
  await until(() => textsIn(chat).at(-1)?.startsWith('二'), 'the second is there');
  expect(count()).toBe(0);
  store.dispatch(leaveConversation({conversationId: chat}));
  backend.control.message({from: TEACHER, to: ME, text: '三'});
  await until(() => count() === 1, 'the dot shows again');
  expect(told).toHaveLength(1);
});

describe('a line that is paused while it comes back', () => {
  /** Each connection takes its time. */
  const slowDown = (delay: number) => {
    const {handleUpgrade} = WebSocketServer.prototype;
    return jest.spyOn(WebSocketServer.prototype, 'handleUpgrade').mockImplementation(function (this: any, ...asked) {
      setTimeout(() => handleUpgrade.apply(this, asked), delay);
    });
  };

  it.each([
    ['by us', pauseMessenger],
    ['by the library itself', () => pauseLine(messengerClient(store.getState())!)],
  ])('%s, stands again and brings what is said', async (_, pause) => {
    const chat = await chatWith(TEACHER);
    const slow = slowDown(2500);
    const isOpening = new Promise(resolve => messengerClient(store.getState())!.on('retry', resolve));
    backend.line.cut();
    await isOpening;
    await new Promise(resolve => setTimeout(resolve, 100));
    const client = messengerClient(store.getState())!;
    pause();
    await new Promise(resolve => setTimeout(resolve, 300));
    resumeLine(client);
    store.dispatch(resumeMessenger());
    await new Promise(resolve => setTimeout(resolve, 5000));
    slow.mockRestore();
    backend.control.message({from: TEACHER, to: ME, text: '在吗'});
    await until(() => textsIn(chat).at(-1)?.startsWith('在吗'), 'it has come');
    await say(chat, '在');
    expect(textsIn(chat).at(-1)).toEqual(sent('在')[0]);
  });
});

it('notices a dead line when somebody is there again', async () => {
  backend.control.line('silent');
  store.dispatch(resumeMessenger());
  const begin = Date.now();
  await until(() => getIMStatus(store.getState()) !== IMClientStatus.CREATED, 'it is given up');
  // the library gives up what it had asked for after 20 s
  expect(Date.now() - begin).toBeLessThan(10_000);
  await mendLine();
});

it('tries again at once for whoever speaks after a long break', async () => {
  const chat = await chatWith(TEACHER);
  const waits = new Promise<void>(resolve => {
    messengerClient(store.getState())!.on('schedule', (_attempt: number, delay: number) => delay > 5000 && resolve());
  });
  await breakLine();
  await waits;
  backend.control.line('open');
  await say(chat, '在');
  expect(textsIn(chat).at(-1)).toEqual(sent('在')[0]);
});

it('leaves a line alone that has come back since the last one fell silent', async () => {
  backend.control.line('silent');
  store.dispatch(resumeMessenger());
  await breakLine();
  await mendLine();
  const cut = jest.fn();
  messengerClient(store.getState())!.on('disconnect', cut);
  await new Promise(resolve => setTimeout(resolve, 6000));
  expect(cut).not.toHaveBeenCalled();
});

it('never brings back whoever signed out on a silent line', async () => {
  const client = messengerClient(store.getState())!;
  jest.spyOn(client, 'close').mockRejectedValue(new Error('Command Timeout'));
  await store.dispatch(closeRealtimeClient());
  const joining = jest.spyOn(backend.line, 'join');
  // as the library does in a browser that has a network again
  resumeLine(client);
  await new Promise(resolve => setTimeout(resolve, 2000));
  expect(joining).not.toHaveBeenCalled();
});

it('has read what was missed during a break in an open chat', async () => {
  const chat = await chatWith(TEACHER);
  store.dispatch(enterConversation({convIds: [chat]}));
  await breakLine();
  backend.control.message({from: TEACHER, to: ME, text: '断线时说的'});
  await mendLine();
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  store.dispatch(leaveConversation({conversationId: chat}));
  await until(() => !unreadOf(backend.db, backend.db.need('_Conversation', chat), me()).length, 'it is read');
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
  ['two months, when the service has forgotten him', 60 * 24 * 3600_000],
])('lets somebody speak at once who comes back after %s', async (_time, away) => {
  const chat = await chatWith(TEACHER);
  pauseMessenger();
  backend.control.message({from: TEACHER, to: ME, text: '还在吗'});
  const {now} = Date;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + away);
  await store.dispatch(resumeMessenger());
  await say(chat, '在');
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  clock.mockRestore();
  expect(textsIn(chat).slice(-2)).toEqual(sent('还在吗', '在'));
});

it('keeps a message that cannot go out, and sends it again under its id', async () => {
  const chat = await chatWith(TEACHER);
  await breakLine();
  await say(chat, '第一稿');
  expect(textsIn(chat).at(-1)).toBe(`第一稿 ${msgStatus.MSG_SEND_FAILED}`);
  const {message} = shownMessages(store.getState(), chat, me()).at(-1)!;
  await mendLine();
  const again = {conversationId: chat, type: MSG_TEXT, text: '第一稿', msgId: message!.id};
  await Promise.all([store.dispatch(sendMessage(again)), store.dispatch(sendMessage(again))]);
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  expect(textsIn(chat).filter(text => text.startsWith('第一稿'))).toEqual(sent('第一稿'));
});

it('leaves what could not go out in its place where the clock is slow', async () => {
  const chat = await chatWith(TEACHER);
  const hear = async (text: string) => {
    backend.control.message({from: TEACHER, to: ME, text});
    await until(() => textsIn(chat).some(shown => shown.startsWith(text)), `${text} is there`);
  };
  await hear('在吗');
  await breakLine();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 24 * 60 * 60 * 1000);
  const saying = say(chat, '在');
  clock.mockRestore();
  await saying;
  await mendLine();
  await hear('怎么不回');
  expect(
    textsIn(chat)
      .slice(-3)
      .map(shown => shown.split(' ')[0]),
  ).toEqual(['在吗', '在', '怎么不回']);
});

it('pages back to the beginning of a long chat without a hole or a double', async () => {
  const chat = await chatWith(TEACHER);
  const all = Array.from({length: 34}, (_, n) => `句${n}`);
  for (const text of all) backend.control.message({from: TEACHER, to: ME, text});
  await store.dispatch(fetchChatConversationMessages({conversationId: chat}));
  for (let page = 0; page < 20; page += 1) {
    const loaded = await store.dispatch(loadConversationMsgsFromLocal({conversationId: chat}));
    if (!loaded || loaded.length < 10) break;
  }
  const texts = textsIn(chat).filter(text => text.startsWith('句'));
  expect(texts).toEqual(sent(...all));
});

it('leaves no connection open where nobody may open the line, and tells of it', async () => {
  const tell = jest.fn();
  onSessionMissed(tell);
  await store.dispatch(closeRealtimeClient());
  const open = new Set<object>();
  const {join} = backend.line;
  const joining = jest.spyOn(backend.line, 'join').mockImplementation((socket, origin) => {
    const {receive, leave} = join(socket, origin);
    open.add(socket);
    const hangUp = () => {
      open.delete(socket);
      leave();
    };
    return {receive, leave: hangUp};
  });
  backend.control.answer({func: 'POST /rtm/sign', error: {code: 211, message: '未登录'}, times: 1});
  await store.dispatch(initMessenger());
  await until(() => joining.mock.calls.length === 1 && !open.size, 'it is closed');
  expect(messengerClient(store.getState())).toBeUndefined();
  await store.dispatch(initMessenger());
  expect([joining.mock.calls.length, open.size]).toEqual([2, 1]);
  expect(tell).toHaveBeenCalledTimes(1);
});

it('takes notices that it could not ask for as no empty list', async () => {
  const ask = () => store.dispatch(loadMoreOfTypes(['NOTIFY_TYPE_HEARSAY'], {isinitial: true}, new Set()));
  expect(await ask()).toBe(true);
  await breakLine();
  await expect(ask()).rejects.toEqual({info: 'no client'});
});

it('leaves nothing of the last user to the next', async () => {
  const chat = await chatWith(TEACHER);
  await say(chat, '秘密');
  await store.dispatch(closeRealtimeClient());
  await store.dispatch(logOut() as any);
  await login('13800000002');
  await store.dispatch(initMessenger());
  backend.control.message({from: '齐远', to: ME, text: '只给小满'});
  backend.control.message({from: ME, to: TEACHER, text: '给老师'});
  await until(() => conversationList(store.getState(), 'chat', me()).length, 'the chats are there');
  await until(() => JSON.stringify(store.getState().REALTIME.messageByUserId).includes('给老师'), 'it has come');
  expect(JSON.stringify(store.getState().REALTIME.messageByUserId)).not.toMatch(/只给小满/);
  expect(store.getState().REALTIME.messageByUserId.has(idOf(ME))).toBe(false);
});

it('keeps the notices that have come when nobody can count them', async () => {
  jest.spyOn(AV.Query.prototype, 'count').mockRejectedValue(new Error('no answer'));
  expect(await store.dispatch(fetchNoticeConversations())).not.toHaveLength(0);
  // there may be more
  expect(await store.dispatch(fetchChatConversations({limit: 1}))).toBe(2);
  jest.restoreAllMocks();
});

it('keeps nothing of chats that come after their user has left', async () => {
  await store.dispatch(closeRealtimeClient());
  let answer = () => {};
  const late = new Promise<void>(resolve => {
    answer = resolve;
  });
  const asked = jest.spyOn(AV.Query.prototype, 'count').mockImplementation(() => late.then(() => 3));
  await store.dispatch(initMessenger());
  await until(() => asked.mock.calls.length, 'the chats are asked for');
  const left = me();
  await store.dispatch(logOut() as any);
  answer();
  await new Promise(resolve => setTimeout(resolve, 100));
  jest.restoreAllMocks();
  expect(store.getState().REALTIME.messageByUserId.has(left)).toBe(false);
});

it('binds a push token to whoever is signed in, and frees it when he leaves', async () => {
  await store.dispatch(updateDeviceToken({platform: 'android', deviceToken: 'T'}));
  const [call] = callsOf(backend, 'wexaUpdateDeviceToken');
  expect(call.params).toEqual({userId: me(), installationId: 'T', devicesType: 'android', limitedDevices: 1});
  const rows = () => backend.control.objects('DevicesToken').filter(row => row.installationId === 'T');
  expect(rows()).toHaveLength(1);
  await store.dispatch(clearUserBindedToken({platform: 'android'}));
  await until(() => !rows().length, 'the token is free');

  // he signed out without a network: the next start frees it
  await store.dispatch(updateDeviceToken({platform: 'android'}));
  expect(rows()).toHaveLength(1);
  await store.dispatch(logOut() as any);
  await store.dispatch(updateDeviceToken({platform: 'android', deviceToken: 'T'}));
  await until(() => !rows().length, 'the token is free again');

  // a slow network looks for the last one's token when the next one has his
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
