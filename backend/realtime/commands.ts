import {CHAT_MESSAGE_TYPES, conversationTypes} from '@/packages/common/contract/messaging';
import type {Database, Row} from '../database';
import {CloudError, fail} from '../errors';
import {fulfils, parseWhere, plainValue, sortRows} from '../rest/objects';
import {
  changedAt,
  conversationsOf,
  findOrCreateChat,
  isParticipant,
  markRead,
  messagesIn,
  postMessage,
  rawConversation,
  unreadMessagesOf,
  withLastMessageTime,
} from './conversations';
import type {Frame} from './frames';

/** The service's error codes. */
const NOT_ALLOWED = 4308;
const NOT_FOUND = 4303;
const READ_ONLY = 4307;
const NO_MEMBER = 4317;
const UNKNOWN = 4200;

const {CONV_NORMAL} = conversationTypes;

type Handler = (db: Database, user: string, frame: Frame) => Omit<Frame, 'i'> | undefined;

/** The commands in an open session, by `cmd` and `op`. */
const commands: {[command: string]: Handler} = {
  'conv start'(db, user, {convMessage: {m = [], attr} = {}}) {
    const {convType = CONV_NORMAL} = parseJson(attr?.data) as {convType?: unknown};
    const members = [...new Set([user, ...m])];
    // only the system creates conversations for notices, and a chat has two members
    if (convType !== CONV_NORMAL || members.length !== 2) fail(NOT_ALLOWED);
    if (db.getAll('_User', members).length !== 2) fail(NOT_FOUND);
    const {objectId: cid, createdAt: cdate} = findOrCreateChat(db, members);
    return {cmd: 'conv', op: 'started', convMessage: {cid, cdate}};
  },

  'conv query'(db, user, {convMessage: {where, sort, limit = 10, skip = 0} = {}}) {
    const wanted = parseWhere(parseJson(where?.data));
    const found = conversationsOf(db, user)
      .map(withLastMessageTime)
      .filter(conversation => fulfils(conversation, wanted));
    const page = sortRows(found, sort).slice(skip, skip + limit);
    const results = {data: JSON.stringify(page.map(rawConversation))};
    return {cmd: 'conv', op: 'results', convMessage: {results}};
  },

  direct(db, user, {directMessage: {cid, msg = '', dt} = {}}) {
    const conversation = ownConversation(db, user, cid);
    const {_lctype} = parseJson(msg) as {_lctype?: unknown};
    if (conversation.convType !== CONV_NORMAL) fail(READ_ONLY);
    if (!CHAT_MESSAGE_TYPES.includes(_lctype as number)) fail(NOT_ALLOWED);
    const earlier = dt ? db.first('Message', {dt, from: user}) : undefined;
    const {objectId: uid, createdAt} = earlier ?? postMessage(db, conversation, {from: user, content: msg, dt});
    return {cmd: 'ack', ackMessage: {uid, t: Date.parse(createdAt)}};
  },

  logs(db, user, {logsMessage: {cid, l = 20, t, mid, tt = 0} = {}}) {
    const {objectId} = ownConversation(db, user, cid);
    const messages = messagesIn(db, objectId);
    const index = mid ? messages.findIndex(message => message.objectId === mid) : -1;
    // the client library may cut `t` to the second, which would skip messages, so the id is used if there is one
    const older = index >= 0 ? messages.slice(index + 1) : messages.filter(message => !t || messageTime(message) < t);
    const page = older.filter(message => messageTime(message) > tt).slice(0, l);
    const logs = page.reverse().map(message => ({
      msgId: message.objectId,
      timestamp: messageTime(message),
      from: message.from,
      data: message.data,
    }));
    return {cmd: 'logs', logsMessage: {logs}};
  },

  read(db, user, {readMessage}) {
    for (const {cid, mid, timestamp = Date.now()} of readMessage?.convs ?? []) {
      const conversation = ownConversation(db, user, cid);
      // a client whose clock is fast must not mark later messages as read
      const seen = db.get('Message', mid)?.createdAt ?? new Date(Math.min(timestamp, Date.now())).toISOString();
      markRead(db, conversation, user, seen);
    }
    return undefined;
  },

  /** The client confirms that messages have arrived. This isn't stored. */
  ack: () => undefined,
};

/** Runs a command and returns the response or the refusal. */
export function runCommand(db: Database, user: string, frame: Frame): Omit<Frame, 'i'> | undefined {
  const name = [frame.cmd, frame.op].filter(Boolean).join(' ');
  try {
    const command = Object.hasOwn(commands, name) ? commands[name] : fail(UNKNOWN, `Unknown command ${name}`);
    return command(db, user, frame);
  } catch (error) {
    if (!(error instanceof CloudError)) throw error;
    const refusal = {code: error.code, reason: error.message};
    return frame.cmd === 'direct' ? {cmd: 'ack', ackMessage: refusal} : {cmd: 'error', errorMessage: refusal};
  }
}

/**
 * The unread counts that a client gets when it connects. With `since`, the last `notifTime` that it has received, only
 * those of conversations with new messages or read marks since that time.
 */
export function unreadCountsSince(db: Database, user: string, since = 0): Frame {
  const isChanged = (conversation: Row<'_Conversation'>) =>
    since ? changedAt(db, conversation, user) >= since : unreadMessagesOf(db, conversation, user).length > 0;
  return unreadCounts(db, user, conversationsOf(db, user).filter(isChanged));
}

/** The unread counts of the conversations that a `read` command names. */
export const unreadAfterRead = (db: Database, user: string, {readMessage}: Frame): Frame =>
  unreadCounts(
    db,
    user,
    db.getAll('_Conversation', readMessage?.convs.map(({cid}) => cid) ?? []).filter(read => isParticipant(read, user)),
  );

function unreadCounts(db: Database, user: string, conversations: Row<'_Conversation'>[]): Frame {
  const convs = conversations.map(conversation => {
    const unread = unreadMessagesOf(db, conversation, user);
    const count = {cid: conversation.objectId, unread: unread.length};
    if (!unread.length) return count;
    const [{objectId: mid, from, data, ...last}] = unread;
    return {...count, mid, timestamp: messageTime(last), from, data};
  });
  // `notifTime` must be later than all changes until now, or the next connection would report them again. Stored times
  // can be ahead of the clock.
  const last = Math.max(...conversationsOf(db, user).map(conversation => changedAt(db, conversation, user)));
  return {cmd: 'unread', unreadMessage: {convs, notifTime: Math.max(Date.now(), last + 1)}};
}

export const messageTime = ({createdAt}: Pick<Row<'Message'>, 'createdAt'>) => Date.parse(createdAt);

function ownConversation(db: Database, user: string, id: string | undefined) {
  const conversation = db.get('_Conversation', id) ?? fail(NOT_FOUND);
  return isParticipant(conversation, user) ? conversation : fail(NO_MEMBER);
}

function parseJson(text = '{}'): object {
  try {
    const value = JSON.parse(text, plainValue);
    if (value && typeof value === 'object') return value;
  } catch {}
  return fail(NOT_ALLOWED);
}
