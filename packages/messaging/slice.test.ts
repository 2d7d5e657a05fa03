import {List, Map} from 'immutable';
import {action, type PlainAction} from '@/packages/common/actions';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {parseRemoteMessage} from './api/parsers';
import {conversationTypes, msgStatus, msgTypes} from './MessengerConstants';
import {messagerReducer} from './MessengerReducers';
import {messagingTransformer} from './persistTransform';
import {Conversation} from './records/Conversation';
import {Message} from './records/Message';
import {Messenger} from './records/Messenger';
import {gmtText} from './records/times';
import {conversationById, getOldestSent, shownMessages, totalUnreadCount, unreadCount} from './selectors/conversations';

const ME = 'me';
const BEGIN = Date.parse('2026-03-01T08:00:00Z');

const conversation = (id: string, fields: object = {}) =>
  new Conversation({
    id,
    convType: conversationTypes.CONV_NORMAL,
    members: List([ME, 'other']),
    createdAt: gmtText(BEGIN),
    ...fields,
  });

/** The nth message of a chat. Several of them fall into the same second. */
const said = (n: number, fields: object = {}) =>
  new Message({
    id: `m${n}`,
    from: 'other',
    type: msgTypes.MSG_TEXT,
    text: `第${n}句`,
    conversation: 'a',
    time: BEGIN + n * 300,
    timestamp: gmtText(BEGIN + n * 300),
    status: msgStatus.MSG_SEND_SUCCESSED,
    ...fields,
  });

const range = (from: number, to: number) => Array.from({length: to - from + 1}, (_, at) => said(from + at));
const written = (id: string, status: number = msgStatus.MSG_CREATED) =>
  said(0, {id, from: ME, status, time: BEGIN + 3_600_000, timestamp: gmtText(BEGIN + 3_600_000)});

const run = (actions: PlainAction[], state = new Messenger()) => actions.reduce(messagerReducer, state);

const store = (...conversations: Conversation[]) =>
  action('ON_INITIAL_CONVERSATION', {conversations, convType: 1, activeUser: ME, count: conversations.length});
const receive = (message: Message, from = conversation('a')) =>
  action('ON_MESSAGE_RECEIVED', {message, conversation: from, activeUser: ME});
const fetched = (messages: Message[], isNewest = true) =>
  action('ON_FETCH_CONV_MSGS', {messages, conversation: 'a', activeUser: ME, isNewest});
const write = (message: Message) => action('ON_MESSAGE_CREATED', {message, activeUser: ME});
const newConnection = action('INIT_MESSENGER', {client: {id: ME} as any});
const enter = (...convIds: string[]) => action('ON_CONVERSATION_ENTERED', {convIds, activeUser: ME});
const leave = action('ON_CONVERSATION_LEFT', {conversationId: 'a', activeUser: ME});

const idsIn = (state: Messenger) =>
  state.messageByUserId
    .get(ME)
    ?.convById.get('a')
    ?.messages.map(({id}) => id)
    .toArray();
const storedIds = (state: Messenger) => [...(state.messageByUserId.get(ME)?.msgById.keys() ?? [])].sort();
const rootOf = (REALTIME: Messenger) => ({REALTIME, user: {activeUser: ME, profiles: Map()}}) as unknown as RootState;
const shown = (state: Messenger) => shownMessages(rootOf(state), 'a', ME).map(({message}) => message?.id);
const names = (from: number, to: number) => range(from, to).map(({id}) => id);

describe('after a reconnect', () => {
  const before = [newConnection, store(conversation('a')), fetched(range(1, 10)), newConnection];
  it.each([
    ['a page that reaches the stored messages is added to them', [fetched(range(8, 17))], names(1, 17)],
    ['a page that isn’t full leaves no gap', [fetched(range(8, 12))], names(1, 12)],
    ['a full page that doesn’t reach the stored messages replaces them', [fetched(range(21, 30))], names(21, 30)],
    [
      'a full page that only reaches a message received since the reconnect replaces the stored ones',
      [receive(said(30)), fetched(range(21, 30))],
      names(21, 30),
    ],
    ['new messages leave no gap', [...range(30, 34).map(each => receive(each)), fetched(range(25, 34))], names(25, 34)],
    [
      'a second break before the page is fetched leaves no gap',
      [receive(said(15)), newConnection, receive(said(40)), fetched(range(31, 40))],
      names(31, 40),
    ],
    [
      'unsent messages stay',
      [write(written('own', msgStatus.MSG_SEND_FAILED)), fetched(range(21, 30))],
      [...names(21, 30), 'own'],
    ],
  ])('%s', (_, actions, expected) => {
    const state = run([...before, ...actions]);
    expect(idsIn(state)).toEqual(expected);
    expect(storedIds(state)).toEqual([...expected].sort());
  });
});

describe('a message from this device', () => {
  const start = [newConnection, store(conversation('a')), fetched(range(1, 3)), write(written('local'))];
  const copy = said(4, {id: 'm4', from: ME, attributes: Map({localId: 'local'})});
  const failure = action('ON_MESSAGE_CHANGED', {
    createdMsgId: 'local',
    message: written('local', msgStatus.MSG_SEND_FAILED),
    activeUser: ME,
  });

  /** The response to sending the message again: the service had received it long before. */
  const late = action('ON_MESSAGE_CHANGED', {
    createdMsgId: 'local',
    message: said(12, {from: ME, attributes: copy.attributes}),
    activeUser: ME,
  });

  const response = action('ON_MESSAGE_CHANGED', {createdMsgId: 'local', message: copy, activeUser: ME});
  const secondTry = write(written('local').set('timestamp', gmtText(BEGIN + 7_200_000)));

  it.each([
    ['as the response', [response]],
    ['as the response to a second try', [failure, secondTry, response]],
    ['in the history, after the response was lost', [failure, fetched([...range(1, 3), copy])]],
    ['as a received message, before sending has failed', [receive(copy), failure]],
  ])('is listed once, and its chat gets the service’s time, if the service returns it %s', (_, actions) => {
    const state = run([...start, ...actions]);
    expect(idsIn(state)).toEqual(['m1', 'm2', 'm3', 'm4']);
    expect(storedIds(state)).toEqual(['m1', 'm2', 'm3', 'm4']);
    // the device's clock is an hour fast
    expect(conversationById(rootOf(state), 'a', ME)?.lastMessageAt).toBe(copy.timestamp);
  });

  it.each([
    ['the response', (message: Message) => action('ON_MESSAGE_CHANGED', {createdMsgId: 'w1', message, activeUser: ME})],
    ['a received message', (message: Message) => receive(message)],
    ['the history', (message: Message) => fetched([message])],
  ])('doesn’t hide the others when %s moves it from the first position to the last', (_, told) => {
    const ids = Array.from({length: 12}, (_, at) => `w${at + 1}`);
    const failed = ids.map(id => write(written(id, msgStatus.MSG_SEND_FAILED)));
    const chat = [
      newConnection,
      store(conversation('a')),
      ...failed.slice(0, 10),
      leave,
      enter('a'),
      ...failed.slice(10),
    ];
    const sent = said(0, {id: 'sent', from: ME, time: BEGIN + 7_200_000, attributes: Map({localId: 'w1'})});
    expect(shown(run([...chat, told(sent)]))).toEqual([...ids.slice(1), 'sent']);
  });

  it('leaves no gap if it had been sent before all stored messages', () => {
    const state = run([...start, failure, newConnection, fetched(range(21, 30)), write(written('local'))]);
    const sent = run([late], state);
    expect(idsIn(sent)).toEqual(['m12', ...names(21, 30)]);
    expect(getOldestSent(rootOf(sent), 'a', ME)?.id).toBe('m21');
    const paged = run([fetched(range(11, 20), false)], sent);
    expect(idsIn(paged)).toEqual(names(11, 30));
    expect(getOldestSent(rootOf(paged), 'a', ME)?.id).toBe('m11');
  });

  it('that was sent long ago is replaced by the newest page like other old messages', () => {
    expect(idsIn(run([...start, failure, newConnection, late, fetched(range(21, 30))]))).toEqual(names(21, 30));
  });

  it('doesn’t hide later messages if its chat is removed before it was sent', () => {
    const remove = action('DELETE_LOCAL_CONVERSATION', {convId: 'a', activeUser: ME});
    const newer = store(conversation('a', {lastMessageAt: said(9).timestamp}));
    expect(plain(run([...start, failure, remove, newer]).messageByUserId.get(ME)!.chat.convList)).toEqual(['a']);
  });

  it('keeps the path of its file on the device', () => {
    const picture = written('local').setIn(['attributes', 'localUri'], 'file:///a.jpg');
    const state = run([...start.slice(0, 3), write(picture), receive(copy)]);
    expect(state.messageByUserId.get(ME)?.msgById.get('m4')?.attributes.get('localUri')).toBe('file:///a.jpg');
  });

  it('isn’t replaced by a message in which another user names its id', () => {
    const state = run([...start, receive(copy.merge({from: 'other'}))]);
    expect(idsIn(state)).toContain('local');
  });

  it('once sent, isn’t replaced by a later message that names its id', () => {
    const state = run([...start, receive(said(4, {attributes: Map({localId: 'm3'})}))]);
    expect(idsIn(state)).toEqual(['m1', 'm2', 'm3', 'm4', 'local']);
  });
});

describe('the shown messages of a chat', () => {
  const start = [newConnection, store(conversation('a')), fetched(range(1, 10)), enter('a')];
  it('include all new messages, and after the chat was closed only the newest 10 until more are loaded', () => {
    const grown = run([...start, ...range(11, 25).map(each => receive(each))]);
    expect(shown(grown)).toEqual(names(1, 25));
    const left = run([leave], grown);
    expect(shown(left)).toEqual(names(16, 25));
    expect(shown(run([action('ON_UPDATE_LOADMORE_TIME', {convId: 'a', activeUser: ME})], left))).toEqual(names(6, 25));
  });

  it('are all messages after a reconnect if the chat is new, and the newest page otherwise', () => {
    const begun = [newConnection, store(conversation('a')), enter('a')];
    const spoken = [...begun, fetched([]), ...range(21, 34).map(each => receive(each)), newConnection];
    expect(shown(run([...spoken, fetched(range(25, 34))]))).toEqual(names(21, 34));
    expect(shown(run([...begun, receive(said(34)), newConnection, fetched(range(25, 34))]))).toEqual(names(25, 34));
  });

  it('stay visible in a new chat when a reconnect shows that its first message had been sent', () => {
    const own = range(1, 12).map(each => write(each.merge({from: ME, status: msgStatus.MSG_SEND_FAILED})));
    const sent = said(1, {id: 'sent', from: ME, attributes: Map({localId: 'm1'})});
    const state = run([
      newConnection,
      store(conversation('a')),
      enter('a'),
      fetched([]),
      ...own,
      newConnection,
      fetched([sent]),
    ]);
    expect(shown(state)).toEqual(['sent', ...names(2, 12)]);
  });

  it('are the newest ones if many have arrived while the chat was closed', () => {
    expect(shown(run([...start, leave, ...range(11, 60).map(each => receive(each))]))).toEqual(names(51, 60));
  });

  it('include an older page, and stay the same when the newest page is fetched again', () => {
    const state = run([...start, ...range(11, 25).map(each => receive(each)), fetched(range(-9, 0), false)]);
    expect(shown(state)).toEqual(names(-9, 25));
    expect(shown(run([newConnection, fetched(range(17, 26))], state))).toEqual(names(-9, 26));
  });
});

describe('unread counts', () => {
  const counted = (id: string, unreadCount: number, fields: object = {}) => conversation(id, {unreadCount, ...fields});
  const update = (...convs: Conversation[]) => action('ON_UPDATE_CONVERSATION_UNREAD', {convs, activeUser: ME});
  const like = {convType: 2, attributes: Map({type: 'NOTIFY_TYPE_LIKE'})};

  it('of a section follow its conversations when these change, are opened or are deleted', () => {
    const state = run([update(counted('a', 3), counted('b', 2), counted('l', 4, like))]);
    const sums = (given: Messenger) =>
      (['chat', 'statics'] as const).map(section => unreadCount(rootOf(given), section, ME));
    expect(sums(state)).toEqual([5, 4]);
    expect(sums(run([update(counted('a', 1))], state))).toEqual([3, 4]);
    const entered = run([enter('a')], state);
    expect(totalUnreadCount(rootOf(entered), ME)).toBe(6);
    const notified = action('ON_NOTIFY_CONVERSATION_ENTERED', {
      notifyTypes: ['NOTIFY_TYPE_FAV', 'NOTIFY_TYPE_LIKE'],
      activeUser: ME,
    });
    expect(sums(run([notified], entered))).toEqual([2, 0]);
    expect(sums(run([action('DELETE_LOCAL_CONVERSATION', {convId: 'b', activeUser: ME})], entered))).toEqual([0, 4]);
  });

  it('stay 0 in an open chat, even if the previous chat is closed later', () => {
    const state = run([store(conversation('a'), conversation('b')), enter('b'), leave, update(counted('b', 2))]);
    expect(totalUnreadCount(rootOf(state), ME)).toBe(0);
  });

  it('grow for notices that are covered by a chat', () => {
    const notices = action('ON_NOTIFY_CONVERSATION_ENTERED', {notifyTypes: ['NOTIFY_TYPE_LIKE'], activeUser: ME});
    const state = run([
      store(conversation('a')),
      update(counted('l', 1, like)),
      notices,
      update(counted('l', 1, like)),
    ]);
    expect(totalUnreadCount(rootOf(state), ME)).toBe(0);
    expect(totalUnreadCount(rootOf(run([enter('a'), update(counted('l', 2, like))], state)), ME)).toBe(2);
  });

  it('stay 0 in an open chat, but the time of its last message is updated', () => {
    const later = gmtText(BEGIN + 9_000_000);
    const state = run([
      store(conversation('a'), conversation('b', {lastMessageAt: gmtText(BEGIN + 5000)})),
      enter('a'),
    ]);
    const told = run([update(counted('a', 2, {lastMessageAt: later}))], state);
    expect(totalUnreadCount(rootOf(told), ME)).toBe(0);
    expect(plain(told.messageByUserId.get(ME)!.chat.convList)).toEqual(['a', 'b']);
  });
});

it('chats are sorted by their last message, even if that is fetched later', () => {
  const known = store(conversation('b', {lastMessageAt: gmtText(BEGIN + 5000)}));
  const made = action('ON_CONVERSATION_CREATED', {conversation: conversation('a'), activeUser: ME});
  const list = (...actions: PlainAction[]) => plain(run(actions).messageByUserId.get(ME)!.chat.convList);
  expect(list(known, made)).toEqual(['b', 'a']);
  expect(list(known, made, fetched(range(20, 25)))).toEqual(['a', 'b']);
});

it.each(['message', 'count'])('a new conversation gets its first message’s time, even if the %s comes first', first => {
  // the service creates a conversation before its first message
  const fresh = conversation('a', {lastMessageAt: said(9).timestamp, updatedAt: gmtText(BEGIN), unreadCount: 1});
  const count = action('ON_UPDATE_CONVERSATION_UNREAD', {convs: [fresh], activeUser: ME});
  const message = receive(said(9), fresh);
  const state = run(first === 'count' ? [count, message] : [message, count]);
  expect(conversationById(rootOf(state), 'a', ME)?.updatedAt).toBe(said(9).timestamp);
});

it('a chat that was removed from the list returns with its next message', () => {
  const at = (n: number, fields: object = {}) =>
    conversation('a', {lastMessageAt: gmtText(BEGIN + n * 1000), ...fields});
  const unread = (from: Conversation) => action('ON_UPDATE_CONVERSATION_UNREAD', {convs: [from], activeUser: ME});
  const removed = run([
    store(at(5), conversation('b')),
    action('DELETE_LOCAL_CONVERSATION', {convId: 'a', activeUser: ME}),
  ]);
  const listed = (...actions: PlainAction[]) => plain(run(actions, removed).messageByUserId.get(ME)!.chat.convList);
  expect(listed(store(at(5), conversation('b')), unread(at(5, {unreadCount: 1})))).toEqual(['b']);
  expect(listed(store(at(9)))).toEqual(['a', 'b']);
  expect(listed(unread(at(9, {unreadCount: 1})))).toEqual(['a', 'b']);
});

describe('forged attributes of a picture or voice message', () => {
  const forged = {mediaId: {a: 5}, uri: ['x'], localUri: {b: 5}, localId: {}, duration: 'long', senderId: 'other'};

  it.each([msgTypes.MSG_IMAGE, msgTypes.MSG_AUDIO])('are removed from a received message of type %d', type => {
    const message = parseRemoteMessage({id: 'm1', content: {_lctype: type, _lcattrs: forged}});
    expect(message.attributes.toJS()).toEqual({senderId: 'other'});
    const good = {mediaId: 'http://files.test/a.jpg', localId: 'm0', duration: 1500};
    expect(parseRemoteMessage({id: 'm1', content: {_lctype: type, _lcattrs: good}}).attributes.toJS()).toEqual({
      ...good,
      uri: good.mediaId,
    });
  });

  it('are removed from saved messages', () => {
    const msgById = {m1: {type: msgTypes.MSG_IMAGE, attributes: forged}};
    const back = messagerReducer(undefined, {
      type: 'REHYDRATE',
      payload: {REALTIME: {messageByUserId: {[ME]: {msgById}}}},
    });
    expect(back.messageByUserId.get(ME)!.msgById.get('m1')!.attributes.toJS()).toEqual({senderId: 'other'});
  });
});

describe('saving, restoring and signing out', () => {
  const state = run([
    action('ON_UPDATE_DEVICETOKEN', {deviceToken: 'token'}),
    newConnection,
    store(conversation('a'), conversation('b')),
    fetched(range(1, 10)),
    enter('a'),
    ...range(11, 40).map(each => receive(each)),
    write(written('sending', msgStatus.MSG_SENDING)),
  ]);

  it('keeps the newest messages and all unsent ones', async () => {
    const transform = messagingTransformer();
    const saved = JSON.parse(JSON.stringify(plain(await transform.save(state))));
    const REALTIME = await transform.restore(saved);
    const back = messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME}});
    expect(idsIn(back)).toEqual([...names(32, 40), 'sending']);
    const user = back.messageByUserId.get(ME)!;
    expect(user.msgById.get('sending')?.status).toBe(msgStatus.MSG_SEND_FAILED);
    expect(user.msgById.get('m40')).toEqual(state.messageByUserId.get(ME)?.msgById.get('m40'));
    expect(user.chat.activeConversations.size).toBe(0);
    expect(conversationById(rootOf(back), 'b', ME)?.members).toEqual([ME, 'other']);
  });

  it('remembers that messages are missing', async () => {
    const transform = messagingTransformer();
    const live = run([newConnection, store(conversation('a')), fetched(range(1, 5)), newConnection, receive(said(30))]);
    const REALTIME = await transform.restore(JSON.parse(JSON.stringify(plain(await transform.save(live)))));
    const back = messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME}});
    expect(idsIn(run([newConnection, fetched(range(21, 30))], back))).toEqual(names(21, 30));
  });

  describe('with another window of the browser', () => {
    const start = [newConnection, store(conversation('a')), fetched(range(1, 3))];
    const unsent = written('theirs', msgStatus.MSG_SEND_FAILED);
    const there = run([...start, receive(said(4)), write(unsent)]);
    const copy = said(5, {id: 'm5', from: ME, attributes: Map({localId: 'theirs'})});
    const remove = action('DELETE_LOCAL_MESSAGES', {msgIds: ['theirs'], convId: 'a', activeUser: ME});
    const jsonOf = (value: unknown) => JSON.parse(JSON.stringify(plain(value)));

    it.each([
      ['keeps its unsent message', [], start, ['m1', 'm2', 'm3', 'theirs']],
      ['keeps its unsent message in a chat that isn’t stored here', [], [newConnection], ['theirs']],
      ['drops its unsent message once it was sent', [], [...start, receive(copy)], ['m1', 'm2', 'm3', 'm5']],
      ['drops what was deleted here', [...start, write(unsent)], [...start, write(unsent), remove], names(1, 3)],
    ])('%s', async (_, before, now, expected) => {
      const transform = messagingTransformer();
      await transform.save(run(before));
      const saving = await transform.save(run(now));
      const saved = jsonOf(transform.mergeOtherWindows!(saving, jsonOf(await messagingTransformer().save(there))));
      expect(idsIn(messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME: saved}}))).toEqual(expected);
    });

    it('drops a message that was deleted there, unless it was sent again here', async () => {
      const both = run([...start, write(unsent)]);
      const gone = jsonOf(await messagingTransformer().save(run(start)));
      const transform = messagingTransformer();
      transform.restore(jsonOf(await transform.save(both)));
      const saveOver = async (now: Messenger, saved: unknown) =>
        jsonOf(transform.mergeOtherWindows!(await transform.save(now), saved));
      const idsOf = (saved: any) => Object.keys(saved.messageByUserId[ME].msgById);
      expect(idsOf(await saveOver(both, gone))).toEqual(names(1, 3));
      expect(idsOf(await saveOver(both, undefined))).toContain('theirs');

      const again = run([write(unsent.set('time', BEGIN + 7_200_000))], both);
      const saved = await saveOver(again, gone);
      expect(idsOf(saved)).toContain('theirs');
      const other = messagingTransformer();
      await other.save(both);
      expect(idsOf(jsonOf(other.mergeOtherWindows!(await other.save(run(start)), saved)))).toContain('theirs');
    });

    it('keeps nothing but its unsent message of a user whose messages aren’t stored here', async () => {
      const transform = messagingTransformer();
      const saving = await transform.save(new Messenger());
      const saved = jsonOf(transform.mergeOtherWindows!(saving, jsonOf(await messagingTransformer().save(there))));
      expect(Object.keys(saved.messageByUserId)).toEqual([ME]);
      expect(Object.keys(saved.messageByUserId[ME].msgById)).toEqual(['theirs']);
    });
  });

  it('keeps only the unsent messages of a user who signs out', () => {
    const left = (messagerReducer.ownership as Function)(state, {previousUser: ME}) as Messenger;
    expect(storedIds(left)).toEqual(['sending']);
    expect([...left.messageByUserId.get(ME)!.convById.keys()]).toEqual(['a']);
    expect(left.client).toBeUndefined();
    expect(left.deviceToken).toBe('token');
  });

  it.each([undefined, {}, {messageByUserId: 'x'}, {messageByUserId: {me: {convById: {a: 5, b: {messages: 'x'}}}}}])(
    'ignores saved data that can’t be read: %j',
    REALTIME => {
      const back = messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME}});
      expect(shown(back)).toEqual([]);
    },
  );
});
