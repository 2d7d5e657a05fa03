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

/** The nth thing said in a chat; several fall into one second. */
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
const line = action('INIT_MESSENGER', {client: {id: ME} as any});
const enter = (...convIds: string[]) => action('ON_CONVERSATION_ENTERED', {convIds, activeUser: ME});
const leave = action('ON_CONVERSATION_LEFT', {conversationId: 'a', activeUser: ME});

const idsIn = (state: Messenger) =>
  state.messageByUserId
    .get(ME)
    ?.convById.get('a')
    ?.messages.map(({id}) => id)
    .toArray();
const held = (state: Messenger) => [...(state.messageByUserId.get(ME)?.msgById.keys() ?? [])].sort();
const rootOf = (REALTIME: Messenger) => ({REALTIME, user: {activeUser: ME, profiles: Map()}}) as unknown as RootState;
const shown = (state: Messenger) => shownMessages(rootOf(state), 'a', ME).map(({message}) => message?.id);
const names = (from: number, to: number) => range(from, to).map(({id}) => id);

describe('what was missed during a break', () => {
  const before = [line, store(conversation('a')), fetched(range(1, 10)), line];
  it.each([
    ['a page that reaches what is held joins it', [fetched(range(8, 17))], names(1, 17)],
    ['a short page is all there is', [fetched(range(8, 12))], names(1, 12)],
    ['a full page that does not reach it takes its place', [fetched(range(21, 30))], names(21, 30)],
    [
      'a message that came in before the page does not count as reached',
      [receive(said(30)), fetched(range(21, 30))],
      names(21, 30),
    ],
    ['nor do those after it', [...range(30, 34).map(each => receive(each)), fetched(range(25, 34))], names(25, 34)],
    [
      'a second break before the page leaves no hole either',
      [receive(said(15)), line, receive(said(40)), fetched(range(31, 40))],
      names(31, 40),
    ],
    [
      'what was not sent stays',
      [write(written('own', msgStatus.MSG_SEND_FAILED)), fetched(range(21, 30))],
      [...names(21, 30), 'own'],
    ],
  ])('%s', (_, actions, expected) => {
    const state = run([...before, ...actions]);
    expect(idsIn(state)).toEqual(expected);
    expect(held(state)).toEqual([...expected].sort());
  });
});

describe('a message of one’s own', () => {
  const start = [line, store(conversation('a')), fetched(range(1, 3)), write(written('local'))];
  const copy = said(4, {id: 'm4', from: ME, attributes: Map({localId: 'local'})});
  const failure = action('ON_MESSAGE_CHANGED', {
    createdMsgId: 'local',
    message: written('local', msgStatus.MSG_SEND_FAILED),
    activeUser: ME,
  });

  /** Sent again, it turns out to have gone out long ago. */
  const late = action('ON_MESSAGE_CHANGED', {
    createdMsgId: 'local',
    message: said(12, {from: ME, attributes: copy.attributes}),
    activeUser: ME,
  });

  it.each([
    ['by the answer', [action('ON_MESSAGE_CHANGED', {createdMsgId: 'local', message: copy, activeUser: ME})]],
    ['by the history, after the answer was lost', [failure, fetched([...range(1, 3), copy])]],
    ['by the line, before the sending has failed', [receive(copy), failure]],
  ])('stands there once when it comes back %s', (_, actions) => {
    const state = run([...start, ...actions]);
    expect(idsIn(state)).toEqual(['m1', 'm2', 'm3', 'm4']);
    expect(held(state)).toEqual(['m1', 'm2', 'm3', 'm4']);
  });

  it.each([
    ['the answer', (message: Message) => action('ON_MESSAGE_CHANGED', {createdMsgId: 'w1', message, activeUser: ME})],
    ['the line', (message: Message) => receive(message)],
    ['the history', (message: Message) => fetched([message])],
  ])('hides no other when it was the first in sight and %s tells that it went out late', (_, told) => {
    const ids = Array.from({length: 12}, (_, at) => `w${at + 1}`);
    const failed = ids.map(id => write(written(id, msgStatus.MSG_SEND_FAILED)));
    const chat = [line, store(conversation('a')), ...failed.slice(0, 10), leave, enter('a'), ...failed.slice(10)];
    const sent = said(0, {id: 'sent', from: ME, time: BEGIN + 7_200_000, attributes: Map({localId: 'w1'})});
    expect(shown(run([...chat, told(sent)]))).toEqual([...ids.slice(1), 'sent']);
  });

  it('leaves no hole where it had gone out before all that is held', () => {
    const state = run([...start, failure, line, fetched(range(21, 30)), write(written('local'))]);
    const sent = run([late], state);
    expect(idsIn(sent)).toEqual(['m12', ...names(21, 30)]);
    expect(getOldestSent(rootOf(sent), 'a', ME)?.id).toBe('m21');
    const paged = run([fetched(range(11, 20), false)], sent);
    expect(idsIn(paged)).toEqual(names(11, 30));
    expect(getOldestSent(rootOf(paged), 'a', ME)?.id).toBe('m11');
  });

  it('leaves none either when that is told before the newest are there', () => {
    expect(idsIn(run([...start, failure, line, late, fetched(range(21, 30))]))).toEqual(names(21, 30));
  });

  it('keeps the file that it was made from', () => {
    const picture = written('local').setIn(['attributes', 'localUri'], 'file:///a.jpg');
    const state = run([...start.slice(0, 3), write(picture), receive(copy)]);
    expect(state.messageByUserId.get(ME)?.msgById.get('m4')?.attributes.get('localUri')).toBe('file:///a.jpg');
  });

  it('is not taken away by somebody else who names its id', () => {
    const state = run([...start, receive(copy.merge({from: 'other'}))]);
    expect(idsIn(state)).toContain('local');
  });

  it('takes nothing away that was said before', () => {
    const state = run([...start, receive(said(4, {attributes: Map({localId: 'm3'})}))]);
    expect(idsIn(state)).toEqual(['m1', 'm2', 'm3', 'm4', 'local']);
  });
});

describe('the window of a chat', () => {
  const start = [line, store(conversation('a')), fetched(range(1, 10)), enter('a')];
  it('grows by what is held, and shrinks when one leaves', () => {
    const grown = run([...start, ...range(11, 25).map(each => receive(each))]);
    expect(shown(grown)).toEqual(names(1, 25));
    const left = run([leave], grown);
    expect(shown(left)).toEqual(names(16, 25));
    expect(shown(run([action('ON_UPDATE_LOADMORE_TIME', {convId: 'a', activeUser: ME})], left))).toEqual(names(6, 25));
  });

  it('shows still all of a chat that was just begun when the line comes back, and the newest of one that is old', () => {
    const begun = [line, store(conversation('a')), enter('a')];
    const spoken = [...begun, fetched([]), ...range(21, 34).map(each => receive(each)), line];
    expect(shown(run([...spoken, fetched(range(25, 34))]))).toEqual(names(21, 34));
    expect(shown(run([...begun, receive(said(34)), line, fetched(range(25, 34))]))).toEqual(names(25, 34));
  });

  it('hides nothing of a chat that was just begun when the line tells that its first words had arrived', () => {
    const own = range(1, 12).map(each => write(each.merge({from: ME, status: msgStatus.MSG_SEND_FAILED})));
    const sent = said(1, {id: 'sent', from: ME, attributes: Map({localId: 'm1'})});
    const state = run([line, store(conversation('a')), enter('a'), fetched([]), ...own, line, fetched([sent])]);
    expect(shown(state)).toEqual(['sent', ...names(2, 12)]);
  });

  it('begins with the newest when much came in while nobody looked', () => {
    expect(shown(run([...start, leave, ...range(11, 60).map(each => receive(each))]))).toEqual(names(51, 60));
  });

  it('takes in an older page, and stays where somebody reads when the newest is fetched anew', () => {
    const state = run([...start, ...range(11, 25).map(each => receive(each)), fetched(range(-9, 0), false)]);
    expect(shown(state)).toEqual(names(-9, 25));
    expect(shown(run([line, fetched(range(17, 26))], state))).toEqual(names(-9, 26));
  });
});

describe('unread counts', () => {
  const counted = (id: string, unreadCount: number, fields: object = {}) => conversation(id, {unreadCount, ...fields});
  const update = (...convs: Conversation[]) => action('ON_UPDATE_CONVERSATION_UNREAD', {convs, activeUser: ME});
  const like = {convType: 2, attributes: Map({type: 'NOTIFY_TYPE_LIKE'})};

  it('move by differences, never below nothing', () => {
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

  it('go on where the next chat opened before the last one was gone', () => {
    const state = run([store(conversation('a'), conversation('b')), enter('b'), leave, update(counted('b', 2))]);
    expect(totalUnreadCount(rootOf(state), ME)).toBe(0);
  });

  it('grow for notices that a chat covers', () => {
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

  it('stay at nothing where somebody looks, and bring the time of the news', () => {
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

it('puts a chat where its last message belongs, also when that is fetched later', () => {
  const known = store(conversation('b', {lastMessageAt: gmtText(BEGIN + 5000)}));
  const made = action('ON_CONVERSATION_CREATED', {conversation: conversation('a'), activeUser: ME});
  const list = (...actions: PlainAction[]) => plain(run(actions).messageByUserId.get(ME)!.chat.convList);
  expect(list(known, made)).toEqual(['b', 'a']);
  expect(list(known, made, fetched(range(20, 25)))).toEqual(['a', 'b']);
});

it.each(['message', 'count'])('dates a new conversation by its first message, also when the %s comes first', first => {
  // the service had dated it before that
  const fresh = conversation('a', {lastMessageAt: said(9).timestamp, updatedAt: gmtText(BEGIN), unreadCount: 1});
  const count = action('ON_UPDATE_CONVERSATION_UNREAD', {convs: [fresh], activeUser: ME});
  const message = receive(said(9), fresh);
  const state = run(first === 'count' ? [count, message] : [message, count]);
  expect(conversationById(rootOf(state), 'a', ME)?.updatedAt).toBe(said(9).timestamp);
});

it('leaves out a chat that was taken off the list until somebody speaks there', () => {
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

describe('what somebody forged into a picture or a voice', () => {
  const forged = {mediaId: {a: 5}, uri: ['x'], localUri: {b: 5}, localId: {}, duration: 'long', senderId: 'other'};

  it.each([msgTypes.MSG_IMAGE, msgTypes.MSG_AUDIO])('never gets in as a message of type %d', type => {
    const message = parseRemoteMessage({id: 'm1', content: {_lctype: type, _lcattrs: forged}});
    expect(message.attributes.toJS()).toEqual({senderId: 'other'});
    const good = {mediaId: 'http://files.test/a.jpg', localId: 'm0', duration: 1500};
    expect(parseRemoteMessage({id: 'm1', content: {_lctype: type, _lcattrs: good}}).attributes.toJS()).toEqual({
      ...good,
      uri: good.mediaId,
    });
  });

  it('is gone from what an earlier run kept', () => {
    const msgById = {m1: {type: msgTypes.MSG_IMAGE, attributes: forged}};
    const back = messagerReducer(undefined, {
      type: 'REHYDRATE',
      payload: {REALTIME: {messageByUserId: {[ME]: {msgById}}}},
    });
    expect(back.messageByUserId.get(ME)!.msgById.get('m1')!.attributes.toJS()).toEqual({senderId: 'other'});
  });
});

describe('the end of a run, and of a session', () => {
  const state = run([
    action('ON_UPDATE_DEVICETOKEN', {deviceToken: 'token'}),
    line,
    store(conversation('a'), conversation('b')),
    fetched(range(1, 10)),
    enter('a'),
    ...range(11, 40).map(each => receive(each)),
    write(written('sending', msgStatus.MSG_SENDING)),
  ]);

  it('keeps the newest messages and all that has not gone out', async () => {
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

  it('still misses after a restart what it missed before', async () => {
    const transform = messagingTransformer();
    const live = run([line, store(conversation('a')), fetched(range(1, 5)), line, receive(said(30))]);
    const REALTIME = await transform.restore(JSON.parse(JSON.stringify(plain(await transform.save(live)))));
    const back = messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME}});
    expect(idsIn(run([line, fetched(range(21, 30))], back))).toEqual(names(21, 30));
  });

  describe('with another window of the browser', () => {
    const start = [line, store(conversation('a')), fetched(range(1, 3))];
    const unsent = written('theirs', msgStatus.MSG_SEND_FAILED);
    const there = run([...start, receive(said(4)), write(unsent)]);
    const copy = said(5, {id: 'm5', from: ME, attributes: Map({localId: 'theirs'})});
    const remove = action('DELETE_LOCAL_MESSAGES', {msgIds: ['theirs'], convId: 'a', activeUser: ME});
    const jsonOf = (value: unknown) => JSON.parse(JSON.stringify(plain(value)));

    it.each([
      ['keeps what only that one had', [], start, ['m1', 'm2', 'm3', 'theirs']],
      ['keeps it where the chat is unknown', [], [line], ['theirs']],
      ['lets go what went out from there', [], [...start, receive(copy)], ['m1', 'm2', 'm3', 'm5']],
      ['lets go what was deleted here', [...start, write(unsent)], [...start, write(unsent), remove], names(1, 3)],
    ])('%s', async (_, before, now, expected) => {
      const transform = messagingTransformer();
      await transform.save(run(before));
      const saving = await transform.save(run(now));
      const saved = jsonOf(transform.withOthers!(saving, jsonOf(await messagingTransformer().save(there))));
      expect(idsIn(messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME: saved}}))).toEqual(expected);
    });

    it('lets go what was deleted there, unless it was sent again here', async () => {
      const both = run([...start, write(unsent)]);
      const gone = jsonOf(await messagingTransformer().save(run(start)));
      const transform = messagingTransformer();
      transform.restore(jsonOf(await transform.save(both)));
      const saveOver = async (now: Messenger, saved: unknown) =>
        jsonOf(transform.withOthers!(await transform.save(now), saved));
      const idsOf = (saved: any) => Object.keys(saved.messageByUserId[ME].msgById);
      expect(idsOf(await saveOver(both, gone))).toEqual(names(1, 3));
      expect(idsOf(await saveOver(both, undefined))).toContain('theirs');

      const again = run([write(unsent.set('time', BEGIN + 7_200_000))], both);
      const saved = await saveOver(again, gone);
      expect(idsOf(saved)).toContain('theirs');
      const other = messagingTransformer();
      await other.save(both);
      expect(idsOf(jsonOf(other.withOthers!(await other.save(run(start)), saved)))).toContain('theirs');
    });

    it('keeps it for its writer alone, and nothing else of his', async () => {
      const transform = messagingTransformer();
      const saving = await transform.save(new Messenger());
      const saved = jsonOf(transform.withOthers!(saving, jsonOf(await messagingTransformer().save(there))));
      expect(Object.keys(saved.messageByUserId)).toEqual([ME]);
      expect(Object.keys(saved.messageByUserId[ME].msgById)).toEqual(['theirs']);
    });
  });

  it('leaves of whoever signs out only what he has not sent', () => {
    const left = (messagerReducer.ownership as Function)(state, {left: ME}) as Messenger;
    expect(held(left)).toEqual(['sending']);
    expect([...left.messageByUserId.get(ME)!.convById.keys()]).toEqual(['a']);
    expect(left.client).toBeUndefined();
    expect(left.deviceToken).toBe('token');
  });

  it.each([undefined, {}, {messageByUserId: 'x'}, {messageByUserId: {me: {convById: {a: 5, b: {messages: 'x'}}}}}])(
    'survives what cannot be read: %j',
    REALTIME => {
      const back = messagerReducer(undefined, {type: 'REHYDRATE', payload: {REALTIME}});
      expect(shown(back)).toEqual([]);
    },
  );
});
