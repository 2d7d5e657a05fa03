/** @jest-environment node */
import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {type IMClient, Realtime, TextMessage} from 'leancloud-realtime';
import AV from 'leancloud-storage/core';
import {type RunningServer, startServer} from '../httpServer';
import {idFromName} from '../ids';
import {openSession} from '../people/sessions';
import {createTestBackend, settle, signIn} from '../testBackend.fixture';
import {decode, encode} from './frames';

// three users without chats
const [PUPIL, TEACHER, STRANGER] = ['小树苗', '闻笛', '白芷'].map(idFromName);

let server: RunningServer;
/** Methods that the library's declarations lack. */
type Factory = Realtime & {pause(): void; retry(): void};
let factories: Factory[] = [];

const start = async (options = {}) => {
  server = await startServer({quiet: true, ...options});
};

// after a reconnection the library also requests notifications over HTTPS, which tests must not send
jest.mock('axios', () => async () => ({data: {notifications: []}}));

beforeEach(() => start());
afterEach(async () => {
  for (const factory of factories) factory.pause();
  factories = [];
  await server.close();
});

async function post(path: string, sent: object) {
  const request = {method: 'POST', path, body: JSON.stringify(sent), origin: server.url, isLocal: true};
  return JSON.parse(String((await server.backend.request(request)).body));
}

const sign = (userId: string) => post('/1.1/rtm/sign', {session_token: openSession(server.backend.db, userId)});

/** Connects as the app does. */
async function connect(userId: string, signatureFactory = () => sign(userId)) {
  const address = {server: 'backend.invalid', RTMServers: server.url.replace('http', 'ws')};
  const factory = new Realtime({appId: 'app', appKey: 'key', noBinary: true, ...address} as any) as Factory;
  factories.push(factory);
  const client = await factory.createIMClient(userId, {signatureFactory: signatureFactory as any});
  return {client, factory};
}

const chat = (client: IMClient, other: string) =>
  client.createConversation({members: [other], unique: true, convType: 1} as any);

function textMessage(text: string, id?: string) {
  const message = new TextMessage(text);
  if (id) Object.assign(message, {id});
  return message;
}

const nextMessage = (client: IMClient) =>
  new Promise<any>(resolve => client.once('message', (message: any) => resolve(message)));

const nextEvent = (emitter: any, event: string) => new Promise<any>(resolve => emitter.once(event, resolve));

test('two users exchange messages on all their devices', async () => {
  const [{client: pupil}, {client: phone}, {client: tablet}] = [
    await connect(PUPIL),
    await connect(TEACHER),
    await connect(TEACHER),
  ];
  const asked = await chat(pupil, TEACHER);
  const [onPhone, onTablet] = [nextMessage(phone), nextMessage(tablet)];
  const sent = await asked.send(textMessage('老师好', 'one'));
  expect(await onPhone).toMatchObject({id: sent.id, cid: asked.id, from: PUPIL, content: {_lctext: '老师好'}});
  expect((await onTablet).id).toBe(sent.id);

  const answered = await chat(phone, PUPIL);
  expect(answered.id).toBe(asked.id);
  const [back, own] = [nextMessage(pupil), nextMessage(tablet)];
  await answered.send(textMessage('小满好'));
  expect([(await back).text, (await own).text]).toEqual(['小满好', '小满好']);

  // a client that hasn't received the response sends the message again, with the same id
  const again = await asked.send(textMessage('老师好', 'one'));
  expect([again.id, +again.timestamp]).toEqual([sent.id, +sent.timestamp]);
  expect((await asked.queryMessages({} as any)).map((message: any) => message.text)).toEqual(['老师好', '小满好']);
});

test('the history is returned in pages, even if all messages are from one second', async () => {
  const {client} = await connect(PUPIL);
  const conversation = await chat(client, TEACHER);
  for (const text of '一二三四五') await conversation.send(textMessage(text));
  const texts: string[] = [];
  let oldest: any;
  do {
    const before = oldest && {
      startTime: new Date(Math.floor(+oldest.timestamp / 1000) * 1000),
      startMessageId: oldest.id,
    };
    const page = await conversation.queryMessages({limit: 2, ...before});
    texts.unshift(...page.map((message: any) => message.text));
    [oldest] = page;
  } while (oldest);
  expect(texts.join('')).toBe('一二三四五');
});

test('a user who connects gets the number of missed messages until they are read', async () => {
  const {client: pupil} = await connect(PUPIL);
  const conversation = await chat(pupil, TEACHER);
  await conversation.send(textMessage('在吗'));
  await conversation.send(textMessage('作文写好了'));
  const {client} = await connect(TEACHER);
  const [told] = await nextEvent(client, 'unreadmessagescountupdate');
  expect(told).toMatchObject({unreadMessagesCount: 2, lastMessage: {text: '作文写好了'}});
  await told.read();
  // a read mark has no response, but commands are handled in order: after the next response, the mark is stored
  await client.getConversation(conversation.id, true);
  const hear = jest.fn();
  (await connect(TEACHER)).client.on('unreadmessagescountupdate', hear);
  await settle(200);
  expect(hear).not.toHaveBeenCalled();
});

test('messages read on one device are read on all, even on one that was offline', async () => {
  const [{client: phone}, {client: tablet, factory}] = [await connect(TEACHER), await connect(TEACHER)];
  const theirs = await chat((await connect(PUPIL)).client, TEACHER);
  const counts: number[] = [];
  tablet.on('unreadmessagescountupdate', ([{unreadMessagesCount}]: any) => void counts.push(unreadMessagesCount));
  const reach = async (count: number) => {
    while (counts.at(-1) !== count) await nextEvent(tablet, 'unreadmessagescountupdate');
  };
  await theirs.send(textMessage('在吗'));
  await reach(1);
  const there = (await phone.getConversation(theirs.id)) as any;
  await there.read();
  await reach(0);

  await theirs.send(textMessage('作文写好了'));
  await theirs.send(textMessage('请老师看看'));
  await reach(2);
  factory.pause();
  // the library sends at most one read mark a second
  await new Promise(resolve => setTimeout(resolve, 1000));
  const isRead = nextEvent(phone, 'unreadmessagescountupdate');
  there.read();
  await isRead;
  await phone.getConversation(theirs.id, true);
  (factory as any).resume();
  await reach(0);
});

test('a new connection begins with the unread counts, even if nothing is unread', async () => {
  const {signature: s, timestamp: t, nonce: n} = await sign(STRANGER);
  const open = (sessionMessage: object) => {
    const received: any[] = [];
    const socket = {send: (text: string) => void received.push(decode(text)), close: () => undefined};
    const {receive} = server.backend.realtime.connect(socket, server.url);
    receive(encode({cmd: 'session', op: 'open', i: 1, peerId: STRANGER, sessionMessage}));
    return received;
  };
  const [{sessionMessage}, {unreadMessage}] = open({s, t, n});
  expect(unreadMessage.convs).toEqual([]);

  server.backend.control.message({from: '闻笛', to: '白芷', text: '在吗'});
  const again = {st: sessionMessage.st, lastUnreadNotifTime: unreadMessage.notifTime};
  const [, missed] = open(again);
  expect(missed.unreadMessage.convs).toMatchObject([{unread: 1}]);
  const knowing = {...again, lastUnreadNotifTime: missed.unreadMessage.notifTime};
  expect(open(knowing)[1].unreadMessage.convs).toEqual([]);
});

test('nobody can connect as another user, or read and write in the chats of others', async () => {
  const {db} = server.backend;
  const theirs = await chat((await connect(PUPIL)).client, TEACHER);
  await theirs.send(textMessage('只给老师看'));
  await expect(connect(TEACHER, () => sign(STRANGER))).rejects.toMatchObject({code: 4102});
  await expect(connect(TEACHER, async () => ({signature: '', timestamp: Date.now(), nonce: ''}))).rejects.toMatchObject(
    {
      code: 4102,
    },
  );

  const {client: stranger} = await connect(STRANGER);
  const all = await stranger.getQuery().containsMembers([PUPIL]).find();
  expect(all).toEqual([]);
  expect(await stranger.getConversation(theirs.id)).toBeNull();
  const own: any = await chat(stranger, PUPIL);
  own.id = theirs.id;
  await expect(own.send(textMessage('我也在'))).rejects.toMatchObject({code: 4317});
  await expect(own.queryMessages({} as any)).rejects.toMatchObject({code: 4317});

  const notices = db.create('_Conversation', {m: [STRANGER], c: STRANGER, convType: 2, type: 'NOTIFY_TYPE_SYSTEM'});
  own.id = notices.objectId;
  await expect(own.send(textMessage('恭喜中奖'))).rejects.toMatchObject({code: 4307});
  const forged = {members: [PUPIL], convType: 2, type: 'NOTIFY_TYPE_SYSTEM'};
  await expect(stranger.createConversation(forged as any)).rejects.toMatchObject({code: 4308});
});

test('a new password closes the open connections and invalidates older signatures', async () => {
  const {backend} = server;
  const olderSignature = await sign(PUPIL);
  const {client: thief, factory} = await connect(PUPIL);
  const {client: teacher} = await connect(TEACHER);
  const theirs = await chat(thief, TEACHER);
  const ours = await chat(teacher, PUPIL);
  const messages: string[] = [];
  thief.on('message', ({text}: any) => messages.push(text));
  const reset = async () => {
    const phone = backend.db.getOrThrow('_User', PUPIL).mobilePhoneNumber!;
    await post('/1.1/requestPasswordResetBySmsCode', {mobilePhoneNumber: phone});
    const {code} = backend.db.first('SmsCode', {phone})!;
    const request = {method: 'PUT', path: `/1.1/resetPasswordBySmsCode/${code}`, body: '{"password":"another1"}'};
    expect((await backend.request({...request, origin: server.url, isLocal: true})).status).toBe(200);
  };

  await reset();
  const cut = nextEvent(factory, 'disconnect');
  await expect(theirs.send(textMessage('我还在'))).rejects.toBeTruthy();
  await cut;
  await ours.send(textMessage('只给你看'));
  await expect(connect(PUPIL, async () => olderSignature)).rejects.toMatchObject({code: 4102});

  // after a new password, a client that only receives messages is disconnected before it gets the next one
  const {client: listener, factory: silent} = await connect(PUPIL);
  listener.on('message', ({text}: any) => messages.push(text));
  await reset();
  const closed = nextEvent(silent, 'disconnect');
  await ours.send(textMessage('这也只给你看'));
  await closed;
  expect(messages).toEqual([]);
  const {client: owner} = await connect(PUPIL);
  expect((await (await chat(owner, TEACHER)).queryMessages({} as any)).map((message: any) => message.text)).toEqual([
    '只给你看',
    '这也只给你看',
  ]);
});

test('a frozen user is disconnected, and can connect again once the account is no longer frozen', async () => {
  const {client, factory} = await connect(PUPIL);
  const theirs = await chat(client, TEACHER);
  const olderSignature = await sign(PUPIL);
  const freeze = (frozen: boolean) => server.backend.db.update('_User', PUPIL, {frozen});
  freeze(true);
  const cut = nextEvent(factory, 'disconnect');
  await expect(theirs.send(textMessage('我还在'))).rejects.toBeTruthy();
  await cut;
  await expect(connect(PUPIL, async () => olderSignature)).rejects.toMatchObject({code: 4102});
  freeze(false);
  await connect(PUPIL, async () => olderSignature);
});

test('a user who connects with a malformed Host header still gets messages', async () => {
  const {signature: s, timestamp: t, nonce: n} = await sign(STRANGER);
  const received: unknown[] = [];
  const socket = {send: (text: string) => void received.push(decode(text)), close: () => undefined};
  const {receive} = server.backend.realtime.connect(socket, 'http://a"b');
  receive(encode({cmd: 'session', op: 'open', i: 1, peerId: STRANGER, sessionMessage: {s, t, n}}));
  const {client} = await connect(PUPIL);
  const sent = await (await chat(client, STRANGER)).send(textMessage(`${server.url}/files/picture.jpg`));
  expect(received).toMatchObject([{op: 'opened'}, {cmd: 'unread'}, {directMessage: {id: sent.id}}]);
});

test('clients reconnect automatically, also after a restart of the backend', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'wexa-'));
  const {port} = new URL(server.url);
  await server.close();
  await start({port: Number(port), file: join(folder, 'data.json')});
  const {client: pupil, factory} = await connect(PUPIL);
  const conversation = await chat(pupil, TEACHER);
  const back = async () => {
    await nextEvent(factory, 'schedule');
    factory.retry();
    await nextEvent(pupil, 'reconnect');
  };

  const afterCut = back();
  server.backend.control.realtime('cut');
  await afterCut;
  const again = {port: Number(port)};
  for (const options of [{backend: server.backend}, {file: join(folder, 'data.json')}]) {
    const afterRestart = back();
    await server.close();
    await start({...again, ...options});
    await afterRestart;
  }
  expect((await conversation.send(textMessage('还在'))).id).toBeTruthy();
  rmSync(folder, {recursive: true});
});

test('`control` can make connections silent and refuse new ones', async () => {
  const {client, factory} = await connect(PUPIL);
  const {control} = server.backend;
  control.realtime('silent');
  control.message({from: '闻笛', to: '小树苗', text: '听得见吗'});
  const messages: unknown[] = [];
  client.on('message', (message: unknown) => messages.push(message));
  const cut = nextEvent(factory, 'disconnect');
  control.realtime('refused');
  await cut;
  await expect(connect(PUPIL)).rejects.toThrow();
  control.realtime('open');
  const missed = new Promise<void>(resolve => {
    const isTold = (conversations: any[]) => conversations.some(({lastMessage}) => lastMessage.text === '听得见吗');
    client.on('unreadmessagescountupdate', (conversations: any) => isTold(conversations) && resolve());
  });
  factory.retry();
  await missed;
  const message = nextMessage(client);
  await post('/control/message', {from: TEACHER, to: PUPIL, text: '现在呢'});
  expect((await message).text).toBe('现在呢');
  expect(messages).toHaveLength(1);
});

test('users can count only their own conversations', async () => {
  const backend = await createTestBackend();
  const count = (member: string) =>
    new AV.Query('_Conversation').exists('lm').equalTo('convType', 1).containsAll('m', [member]).count();
  await signIn(backend, '白芷');
  const before = await count(STRANGER);
  backend.control.message({from: '小树苗', to: '白芷', text: '一起跑步吗'});
  backend.control.message({from: '小树苗', to: '闻笛', text: '借一下笔记'});
  expect([await count(STRANGER), await count(PUPIL)]).toEqual([before + 1, 1]);
});
