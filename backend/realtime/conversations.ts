import {conversationTypes, msgTypes, type RawConversation} from '@/packages/common/contract/messaging';
import type {Database, Row} from '../database';
import {sortNewestFirst} from '../paging';

declare module '../database' {
  interface Tables {
    _Conversation: Omit<RawConversation, 'objectId' | 'createdAt' | 'updatedAt' | 'lm'> & {
      /** The time of the last message. */
      lm?: string;
    };
    Message: {
      conversation: string;
      from: string;
      /** `Content` as JSON text. */
      data: string;
      /** The id that the sending client gave the message: a message that is sent again is stored once. */
      dt?: string;
    };
    /** The time up to which a user has read a conversation. */
    ReadMark: {user: string; conversation: string; until: string};
  }
}

type Conversation = Row<'_Conversation'>;
type Message = Row<'Message'>;

const {CONV_NORMAL} = conversationTypes;

export interface MessageContent {
  _lctype: number;
  _lctext: string;
  _lcattrs: object;
}

export const textMessage = ({objectId, nickname}: Row<'_User'>, text: string): MessageContent => ({
  _lctype: msgTypes.MSG_TEXT,
  _lctext: text,
  _lcattrs: {senderNickname: nickname, senderId: objectId},
});

/** Whether the user is a member, or the conversation is for everybody. */
export const isParticipant = ({m, sys}: Conversation, user: string) => sys === true || m.includes(user);

export const conversationsOf = (db: Database, user: string): Conversation[] =>
  db.find('_Conversation', conversation => isParticipant(conversation, user));

/**
 * Replaces `updatedAt` by the time of the last message: clients sort conversations by it, and other changes must not
 * move a conversation to the top.
 */
export const withLastMessageTime = (conversation: Conversation): Conversation => ({
  ...conversation,
  updatedAt: conversation.lm ?? conversation.createdAt,
});

export function rawConversation(conversation: Conversation): RawConversation {
  const {lm, ...fields} = withLastMessageTime(conversation);
  return lm ? {...fields, lm: {__type: 'Date', iso: lm}} : fields;
}

/** Returns the chat of these users, and creates it if necessary. */
export function findOrCreateChat(db: Database, members: string[]): Conversation {
  const m = [...members].sort();
  const known = db.find('_Conversation', {convType: CONV_NORMAL}).find(chat => chat.m.join() === m.join());
  return known ?? db.create('_Conversation', {m, c: members[0], unique: true, convType: CONV_NORMAL});
}

const listeners = new WeakMap<Database, (message: Message, conversation: Conversation) => void>();

/** Sets the function that delivers each new message. */
export const setMessageListener = (db: Database, listener: (message: Message, conversation: Conversation) => void) =>
  void listeners.set(db, listener);

interface NewMessage {
  from: string;
  content: MessageContent | string;
  dt?: string;
  createdAt?: string;
}

/** Stores a message and delivers it. */
export function postMessage(
  db: Database,
  {objectId: conversation}: Conversation,
  {content, ...fields}: NewMessage,
): Message {
  const data = typeof content === 'string' ? content : JSON.stringify(content);
  const message = db.create('Message', {...fields, conversation, data});
  const {lm = ''} = db.getOrThrow('_Conversation', conversation);
  if (message.createdAt > lm) db.update('_Conversation', conversation, {lm: message.createdAt});
  listeners.get(db)?.(message, db.getOrThrow('_Conversation', conversation));
  return message;
}

export const messagesIn = (db: Database, conversation: string): Message[] =>
  sortNewestFirst(db.find('Message', {conversation}));

const markOf = (db: Database, user: string, conversation: string) => db.first('ReadMark', {user, conversation});

/** Newest first, without the user's own messages and announcements from before the user registered. */
export function unreadMessagesOf(db: Database, {objectId}: Conversation, user: string): Message[] {
  const until = markOf(db, user, objectId)?.until ?? db.getOrThrow('_User', user).createdAt;
  return messagesIn(db, objectId).filter(({createdAt, from}) => createdAt > until && from !== user);
}

/** The time of the last message or of the user's last read mark, in milliseconds. */
export function changedAt(db: Database, {objectId, lm = ''}: Conversation, user: string): number {
  const read = markOf(db, user, objectId)?.updatedAt ?? '';
  return Date.parse(read > lm ? read : lm) || 0;
}

export function markRead(db: Database, {objectId: conversation}: Conversation, user: string, until: string) {
  const mark = markOf(db, user, conversation);
  if (!mark) db.create('ReadMark', {user, conversation, until});
  else if (until > mark.until) db.update('ReadMark', mark.objectId, {until});
}
