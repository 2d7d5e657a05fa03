import {conversationTypes, msgTypes, type RawConversation} from '@/packages/common/contract/messaging';
import type {Database, Row} from '../database';
import {newestFirst} from '../paging';

declare module '../database' {
  interface Tables {
    _Conversation: Omit<RawConversation, 'objectId' | 'createdAt' | 'updatedAt' | 'lm'> & {
      /** When its last message came. */
      lm?: string;
    };
    Message: {
      conversation: string;
      from: string;
      /** JSON text, as it travels. */
      data: string;
      /** The id that it has with its writer: what he sends again is stored once. */
      dt?: string;
    };
    /** Until when somebody has read a conversation. */
    ReadMark: {user: string; conversation: string; until: string};
  }
}

type Conversation = Row<'_Conversation'>;
type Message = Row<'Message'>;

const {CONV_NORMAL} = conversationTypes;

/** What stands in a message, whatever its kind. */
export interface Content {
  _lctype: number;
  _lctext: string;
  _lcattrs: object;
}

export const textMessage = ({objectId, nickname}: Row<'_User'>, text: string): Content => ({
  _lctype: msgTypes.MSG_TEXT,
  _lctext: text,
  _lcattrs: {senderNickname: nickname, senderId: objectId},
});

/** Its members, or everybody when the system speaks to all. */
export const isIn = ({m, sys}: Conversation, user: string) => sys === true || m.includes(user);

export const conversationsOf = (db: Database, user: string): Conversation[] =>
  db.find('_Conversation', conversation => isIn(conversation, user));

/** Lists go by `updatedAt`, which moves with every message and with nothing else. */
export const dated = (conversation: Conversation): Conversation => ({
  ...conversation,
  updatedAt: conversation.lm ?? conversation.createdAt,
});

export function rawConversation(conversation: Conversation): RawConversation {
  const {lm, ...fields} = dated(conversation);
  return lm ? {...fields, lm: {__type: 'Date', iso: lm}} : fields;
}

/** The chat of these people, always the same one. */
export function chatOf(db: Database, members: string[]): Conversation {
  const m = [...members].sort();
  const known = db.find('_Conversation', {convType: CONV_NORMAL}).find(chat => chat.m.join() === m.join());
  return known ?? db.create('_Conversation', {m, c: members[0], unique: true, convType: CONV_NORMAL});
}

const listeners = new WeakMap<Database, (message: Message, conversation: Conversation) => void>();

/** Hears of each new message, to deliver it. */
export const onMessage = (db: Database, listener: (message: Message, conversation: Conversation) => void) =>
  void listeners.set(db, listener);

interface NewMessage {
  from: string;
  content: Content | string;
  dt?: string;
  createdAt?: string;
}

/** Stores a message and has it delivered. */
export function post(db: Database, {objectId: conversation}: Conversation, {content, ...fields}: NewMessage): Message {
  const data = typeof content === 'string' ? content : JSON.stringify(content);
  const message = db.create('Message', {...fields, conversation, data});
  const {lm = ''} = db.need('_Conversation', conversation);
  if (message.createdAt > lm) db.update('_Conversation', conversation, {lm: message.createdAt});
  listeners.get(db)?.(message, db.need('_Conversation', conversation));
  return message;
}

export const messagesIn = (db: Database, conversation: string): Message[] =>
  newestFirst(db.find('Message', {conversation}));

const markOf = (db: Database, user: string, conversation: string) => db.first('ReadMark', {user, conversation});

/** The newest first; what was said to everybody before he came isn't news to him. */
export function unreadOf(db: Database, {objectId}: Conversation, user: string): Message[] {
  const until = markOf(db, user, objectId)?.until ?? db.need('_User', user).createdAt;
  return messagesIn(db, objectId).filter(({createdAt, from}) => createdAt > until && from !== user);
}

/** When something was last said there, or read by this user. */
export function changedAt(db: Database, {objectId, lm = ''}: Conversation, user: string): number {
  const read = markOf(db, user, objectId)?.updatedAt ?? '';
  return Date.parse(read > lm ? read : lm) || 0;
}

export function markRead(db: Database, {objectId: conversation}: Conversation, user: string, until: string) {
  const mark = markOf(db, user, conversation);
  if (!mark) db.create('ReadMark', {user, conversation, until});
  else if (until > mark.until) db.update('ReadMark', mark.objectId, {until});
}
