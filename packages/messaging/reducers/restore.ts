import {List, Map} from 'immutable';
import {count, isObject, number, object, optional, parse, text, textOrEmpty, texts} from '@/packages/common/schemas';
import {IMClientStatus, msgStatus} from '../MessengerConstants';
import {Conversation, type MessageEntry, type MessagePosition} from '../records/Conversation';
import {Message, type MsgStatus, messageAttributes} from '../records/Message';
import {ConvSection, ConvStatic, type Messenger, UserMessages} from '../records/Messenger';
import {gmtText, gmtTextOf} from '../records/times';
import {messageEntry, showNewest} from './changes';

type Saved = {[field: string]: unknown};

export const entriesOf = (value: unknown): [string, Saved][] =>
  isObject(value) ? (Object.entries(value).filter(([key, item]) => key && isObject(item)) as [string, Saved][]) : [];

const position = optional(object<MessagePosition>({id: textOrEmpty, time: count}));

const {MSG_SEND_SUCCESSED, MSG_SEND_FAILED, MSG_UPLOAD_FAILED} = msgStatus;
const ENDED: unknown[] = [MSG_SEND_SUCCESSED, MSG_SEND_FAILED, MSG_UPLOAD_FAILED];

/** A message that was being sent when the app ended has failed. */
const statusOf = (status: unknown) => (ENDED.includes(status) ? (status as MsgStatus) : MSG_SEND_FAILED);

const messageOf = (id: string, saved: Saved) =>
  new Message({
    id,
    from: parse(text, saved.from),
    type: parse(number, saved.type),
    text: parse(text, saved.text),
    conversation: parse(text, saved.conversation),
    timestamp: gmtText(parse(text, saved.timestamp)),
    time: parse(number, saved.time),
    status: statusOf(saved.status),
    attributes: messageAttributes(saved.attributes),
  });

function conversationOf(id: string, saved: Saved, msgById: Map<string, Message>): Conversation {
  const entries = Array.isArray(saved.messages) ? saved.messages : [];
  const messages = List<MessageEntry>(entries.flatMap(entry => msgById.get(entry?.id) ?? []).map(messageEntry));
  const conversation = new Conversation({
    id,
    name: parse(text, saved.name),
    members: List(parse(texts, saved.members)),
    lastMessageAt: gmtTextOf(parse(text, saved.lastMessageAt)),
    createdAt: gmtTextOf(parse(text, saved.createdAt)),
    updatedAt: gmtTextOf(parse(text, saved.updatedAt)),
    loadMoreMaxTime: gmtTextOf(parse(text, saved.loadMoreMaxTime)),
    unreadCount: parse(number, saved.unreadCount) ?? 0,
    newest: parse(position, saved.newest),
    readTo: parse(position, saved.readTo),
    system: saved.system === true,
    type: parse(text, saved.type),
    convType: parse(number, saved.convType),
    attributes: Map<string, any>(isObject(saved.attributes) ? saved.attributes : {}),
    messages,
    // messages before this time may still be missing
    looseFrom: parse(number, saved.looseFrom),
  });
  return showNewest(conversation);
}

const idsOf = (value: unknown, convById: Map<string, Conversation>) =>
  List(parse(texts, value).filter(id => convById.has(id)));

const sectionOf = (value: unknown, convById: Map<string, Conversation>) => {
  const saved = isObject(value) ? value : {};
  return new ConvSection({
    convList: idsOf(saved.convList, convById),
    unreadCount: parse(number, saved.unreadCount) ?? 0,
    totalCount: parse(number, saved.totalCount) ?? 0,
  });
};

/** Restores the messages of one user. No conversation is open after that. */
export function userMessagesFrom(saved: Saved): UserMessages {
  const msgById = Map(entriesOf(saved.msgById).map(([id, message]) => [id, messageOf(id, message)]));
  const convById = Map(entriesOf(saved.convById).map(([id, conv]) => [id, conversationOf(id, conv, msgById)]));
  const statics = isObject(saved.statics) ? saved.statics : {};
  const staticMap = Object.entries(isObject(statics.staticMap) ? statics.staticMap : {});
  return new UserMessages({
    msgById,
    convById,
    chat: sectionOf(saved.chat, convById),
    dynamics: sectionOf(saved.dynamics, convById),
    statics: new ConvStatic({
      staticMap: Map(staticMap.filter((entry): entry is [string, string] => typeof entry[1] === 'string')),
      unreadCount: parse(number, statics.unreadCount) ?? 0,
    }),
  });
}

/** Restores the saved messages. Malformed values are left out. */
export function restore(state: Messenger, saved: unknown): Messenger {
  if (!isObject(saved)) return state;
  const begin = Date.now();
  const users = entriesOf(saved.messageByUserId).map(
    ([id, user]) => [id, userMessagesFrom(user)] as [string, UserMessages],
  );
  console.debug(`消息数据恢复花费时间：${Date.now() - begin}ms`);
  return state.merge({
    imClientStatus: IMClientStatus.INITIAL,
    deviceToken: parse(text, saved.deviceToken) || state.deviceToken,
    messageByUserId: state.messageByUserId.clear().merge(users),
  });
}
