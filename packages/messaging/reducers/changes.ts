import {List, Map} from 'immutable';
import {timeOf} from '@/packages/common/dateFormat';
import {conversationTypes, msgStatus} from '../MessengerConstants';
import {Conversation, type MessageEntry} from '../records/Conversation';
import type {Message} from '../records/Message';
import {type Messenger, type SectionName, UserMessages} from '../records/Messenger';

export const PAGE_SIZE = 10;

const {CONV_NORMAL, CONV_STATIC, CONV_GROUP_TO_PEER, CONV_GROUP_TO_SUBSCRIBERS} = conversationTypes;

const sections: {[convType: number]: SectionName} = {
  [CONV_NORMAL]: 'chat',
  [CONV_STATIC]: 'statics',
  [CONV_GROUP_TO_PEER]: 'dynamics',
  [CONV_GROUP_TO_SUBSCRIBERS]: 'dynamics',
};

export const sectionOf = (convType?: number): SectionName | undefined => sections[convType ?? 0];

/** Whether the list holds this very value, compared by `===`. */
export const contains = <T>(list: Iterable<T>, value: T): boolean => [...list].lastIndexOf(value) >= 0;

export const userMessagesOf = (state: Messenger, userId: string) =>
  state.messageByUserId.get(userId) ?? new UserMessages();

export function changeUserMessages(
  state: Messenger,
  userId: string,
  change: (user: UserMessages) => UserMessages,
): Messenger {
  const user = userMessagesOf(state, userId);
  const changed = change(user);
  return changed === user ? state : state.setIn(['messageByUserId', userId], changed);
}

export const changeConversation = (
  user: UserMessages,
  id: string,
  change: (conversation: Conversation) => Conversation,
): UserMessages => {
  const stored = user.convById.get(id);
  return stored ? user.setIn(['convById', id], change(stored)) : user;
};

export const isSent = (message?: Message) => message?.status === msgStatus.MSG_SEND_SUCCESSED;

export const messageEntry = (message: Message): MessageEntry => ({
  id: message.id,
  timestamp: message.timestamp,
  time: message.time ?? timeOf(message.timestamp),
});

/** In milliseconds. A missing or invalid time is 0 and comes before all others. */
const moment = (time?: string) => timeOf(time) || 0;

export const isLater = (time: string | undefined, than: string | undefined) => moment(time) > moment(than);

/**
 * Updates the times of a conversation after a message. Chats are sorted by `lastMessageAt`, notices of groups by
 * `updatedAt`.
 */
export const withLastMessageTime = (conversation: Conversation, time: string | undefined): Conversation =>
  (['lastMessageAt', 'updatedAt'] as const).reduce(
    (result, field) => (isLater(time, result[field]) ? result.set(field, time) : result),
    conversation,
  );

/** Whether a conversation that the user has removed from his list stays removed. It returns with the next message. */
export const staysRemoved = ({convById, dropped}: UserMessages, {id, lastMessageAt}: Conversation) =>
  !convById.has(id) && dropped.has(id) && !isLater(lastMessageAt, dropped.get(id)?.lastMessageAt);

/** Sorts conversations by their last message, newest first. Without messages their creation counts. */
export function sortSection(user: UserMessages, section: SectionName): UserMessages {
  if (section === 'statics') return user;
  const lastOf = (id: string) => {
    const conversation = user.convById.get(id);
    return moment(conversation?.lastMessageAt ?? conversation?.createdAt);
  };
  return user.updateIn([section, 'convList'], list => (list as List<string>).sortBy(id => -lastOf(id)));
}

export const moveToFront = (user: UserMessages, section: SectionName, id: string): UserMessages =>
  section === 'statics'
    ? user
    : user.updateIn([section, 'convList'], list => (list as List<string>).filter(other => other !== id).unshift(id));

/** Sets the read mark to the newest message that the service has reported. */
export const markAllRead = (conversation: Conversation): Conversation =>
  conversation.merge({unreadCount: 0, readTo: conversation.newest});

export const changeUnread = (user: UserMessages, section: SectionName, difference: number): UserMessages =>
  user.updateIn([section, 'unreadCount'], count => Math.max(0, ((count as number) || 0) + difference));

/** Makes the message at this index the first one that the chat shows. */
export function showFrom(conversation: Conversation, index: number): Conversation {
  const oldest = conversation.messages.get(Math.max(0, index));
  if (!oldest) return conversation;
  return conversation.merge({loadMoreMaxTime: oldest.timestamp, loadMoreMessageId: oldest.id});
}

export const showNewest = (conversation: Conversation, count = PAGE_SIZE) =>
  showFrom(conversation, conversation.messages.size - count);

/** The index of the first message that is shown. */
export function firstShownIndex({messages, loadMoreMessageId, loadMoreMaxTime}: Conversation): number {
  // a new chat has no `loadMoreMessageId`: show everything, as comparing times could hide messages if the device's clock
  // is wrong
  if (!loadMoreMessageId) return 0;
  const marked = messages.findLastIndex(({id}) => id === loadMoreMessageId);
  if (marked >= 0) return marked;
  const from = moment(loadMoreMaxTime);
  const first = messages.findIndex(({time}) => time >= from);
  return first < 0 ? messages.size : first;
}

/** Shows more of the stored older messages. */
export const showMore = (conversation: Conversation, limit = PAGE_SIZE): Conversation =>
  conversation.messages.size ? showFrom(conversation, firstShownIndex(conversation) - limit) : conversation;

/** Keeps only the unsent messages and their conversations. */
export function onlyUnsent(user: UserMessages): UserMessages | undefined {
  const msgById = user.msgById.filter(message => !isSent(message));
  if (!msgById.size) return undefined;
  const convById = user.convById
    .map(
      ({id, members, convType, createdAt, attributes, messages}) =>
        new Conversation({
          id,
          members,
          convType,
          createdAt,
          attributes: Map({convType: attributes.get('convType')}),
          messages: messages.filter(entry => msgById.has(entry.id)),
        }),
    )
    .filter(({messages}) => messages.size);
  return new UserMessages({msgById, convById: convById.map(conversation => showNewest(conversation))}).setIn(
    ['chat', 'convList'],
    List(convById.keys()),
  );
}
