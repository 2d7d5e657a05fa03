import {List, Map} from 'immutable';
import {count, isObject, maybe, number, object, take, text, texts, words} from '@/packages/common/kinds';
import {IMClientStatus, msgStatus} from '../MessengerConstants';
import {Conversation, type Listed, type Place} from '../records/Conversation';
import {Message, type MsgStatus, messageAttributes} from '../records/Message';
import {ConvSection, ConvStatic, type Messenger, UserMessages} from '../records/Messenger';
import {gmtText, gmtTextOf} from '../records/times';
import {listed, showNewest} from './changes';

type Saved = {[field: string]: unknown};

export const entriesOf = (value: unknown): [string, Saved][] =>
  isObject(value) ? (Object.entries(value).filter(([key, item]) => key && isObject(item)) as [string, Saved][]) : [];

const place = maybe(object<Place>({id: words, time: count}));

const {MSG_SEND_SUCCESSED, MSG_SEND_FAILED, MSG_UPLOAD_FAILED} = msgStatus;
const ENDED: unknown[] = [MSG_SEND_SUCCESSED, MSG_SEND_FAILED, MSG_UPLOAD_FAILED];

/** Who was under way when the last run ended isn't any more. */
const statusOf = (status: unknown) => (ENDED.includes(status) ? (status as MsgStatus) : MSG_SEND_FAILED);

const messageOf = (id: string, saved: Saved) =>
  new Message({
    id,
    from: take(text, saved.from),
    type: take(number, saved.type),
    text: take(text, saved.text),
    conversation: take(text, saved.conversation),
    timestamp: gmtText(take(text, saved.timestamp)),
    time: take(number, saved.time),
    status: statusOf(saved.status),
    attributes: messageAttributes(saved.attributes),
  });

function conversationOf(id: string, saved: Saved, msgById: Map<string, Message>): Conversation {
  const entries = Array.isArray(saved.messages) ? saved.messages : [];
  const messages = List<Listed>(entries.flatMap(entry => msgById.get(entry?.id) ?? []).map(listed));
  const conversation = new Conversation({
    id,
    name: take(text, saved.name),
    members: List(take(texts, saved.members)),
    lastMessageAt: gmtTextOf(take(text, saved.lastMessageAt)),
    createdAt: gmtTextOf(take(text, saved.createdAt)),
    updatedAt: gmtTextOf(take(text, saved.updatedAt)),
    loadMoreMaxTime: gmtTextOf(take(text, saved.loadMoreMaxTime)),
    unreadCount: take(number, saved.unreadCount) ?? 0,
    newest: take(place, saved.newest),
    readTo: take(place, saved.readTo),
    system: saved.system === true,
    type: take(text, saved.type),
    convType: take(number, saved.convType),
    attributes: Map<string, any>(isObject(saved.attributes) ? saved.attributes : {}),
    messages,
    // what is missing before it is still missing
    looseFrom: take(number, saved.looseFrom),
  });
  return showNewest(conversation);
}

const idsOf = (value: unknown, convById: Map<string, Conversation>) =>
  List(take(texts, value).filter(id => convById.has(id)));

const sectionOf = (value: unknown, convById: Map<string, Conversation>) => {
  const saved = isObject(value) ? value : {};
  return new ConvSection({
    convList: idsOf(saved.convList, convById),
    unreadCount: take(number, saved.unreadCount) ?? 0,
    totalCount: take(number, saved.totalCount) ?? 0,
  });
};

/** What one user had. Nobody looks at a conversation yet. */
export function userFrom(saved: Saved): UserMessages {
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
      unreadCount: take(number, statics.unreadCount) ?? 0,
    }),
  });
}

/** Brings back what was saved, each user by himself: one that can't be read costs the others nothing. */
export function restore(state: Messenger, saved: unknown): Messenger {
  if (!isObject(saved)) return state;
  const begin = Date.now();
  const users = entriesOf(saved.messageByUserId).map(([id, user]) => [id, userFrom(user)] as [string, UserMessages]);
  console.debug(`消息数据恢复花费时间：${Date.now() - begin}ms`);
  return state.merge({
    imClientStatus: IMClientStatus.INITIAL,
    deviceToken: take(text, saved.deviceToken) || state.deviceToken,
    messageByUserId: state.messageByUserId.clear().merge(users),
  });
}
