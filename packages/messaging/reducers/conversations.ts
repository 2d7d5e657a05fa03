import {List} from 'immutable';
import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {conversationTypes, IMClientStatus, isNormalMsg} from '../MessengerConstants';
import {Conversation, type MessageEntry} from '../records/Conversation';
import {Message} from '../records/Message';
import type {Messenger, SectionName, UserMessages} from '../records/Messenger';
import {
  changeConversation,
  changeUnread,
  changeUserMessages,
  contains,
  firstShownIndex,
  isLater,
  isSent,
  markAllRead,
  messageEntry,
  moveToFront,
  PAGE_SIZE,
  sectionOf,
  showFrom,
  showMore,
  showNewest,
  sortSection,
  staysRemoved,
  withLastMessageTime,
} from './changes';

export const isOpen = (user: UserMessages, section: SectionName, id: string) =>
  contains(user[section].activeConversations, id);

/**
 * Stores a message. The service's copy of a message from this device replaces the local one, even if the response to
 * sending was lost.
 */
function storeMessage(user: UserMessages, message: Message): {user: UserMessages; replaced?: string} {
  const {id, from, attributes} = message;
  const localId = attributes.get('localId');
  const local = localId !== id ? user.msgById.get(localId) : undefined;
  // a sent message is never replaced: otherwise its author could change it later, by another message with this
  // `localId`
  const unsentCopy = local?.from === from && !isSent(local) ? local : undefined;
  const before = user.msgById.get(id) ?? unsentCopy;
  const merged = before ? before.merge(message).set('attributes', before.attributes.merge(attributes)) : message;
  const msgById = (unsentCopy ? user.msgById.delete(localId) : user.msgById).set(id, new Message(merged));
  return {user: user.set('msgById', msgById), replaced: unsentCopy && localId};
}

/** Adds a message to the list: a sent one by its time at the service, an unsent one at the end. */
function insertMessage(messages: List<MessageEntry>, message: Message, {msgById}: UserMessages): List<MessageEntry> {
  const entry = messageEntry(message);
  if (!isSent(message)) return messages.push(entry);
  const place = messages.findLastIndex(({time}) => time <= entry.time) + 1;
  const isApart = place < messages.size && !messages.take(place).some(({id}) => isSent(msgById.get(id)));
  return messages.insert(place, isApart ? {...entry, isApart} : entry);
}

/** Marks the first message that is received after a reconnect: those between it and the stored ones may be missing. */
function markGap(
  conversation: Conversation,
  {time}: MessageEntry,
  connectionNumber: number,
  user: UserMessages,
): Conversation {
  if (conversation.fetchedOn === connectionNumber || conversation.looseOn === connectionNumber) return conversation;
  const {looseFrom} = conversation;
  const joined = looseFrom === undefined ? conversation : dropSentBefore(conversation, looseFrom, user);
  return joined.merge({looseFrom: time, looseOn: connectionNumber});
}

const dropSentBefore = (conversation: Conversation, moment: number, {msgById}: UserMessages) =>
  conversation.update('messages', messages =>
    messages.filter(({id, time}) => time >= moment || !isSent(msgById.get(id))),
  );

/**
 * Keeps the same messages visible if the first visible one has been replaced by the service's copy, which may be
 * further down in the list. `replaced` maps old ids to new ones.
 */
function keepShown(before: Conversation, after: Conversation, replaced: ReadonlyMap<string, string>): Conversation {
  if (!replaced.has(before.loadMoreMessageId ?? '')) return after;
  const shown = new Set(before.messages.skip(firstShownIndex(before)).map(({id}) => replaced.get(id) ?? id));
  return showFrom(
    after,
    after.messages.findIndex(({id}) => shown.has(id)),
  );
}

/**
 * Sets a conversation's times to the time of its last sent message. An unsent message had set them by the device's
 * clock. If that clock is fast, the chat would stay above newer ones, and once the user has removed it, messages that
 * arrive while he is offline wouldn't bring it back.
 */
function withLastSentTime(conversation: Conversation, {msgById}: UserMessages): Conversation {
  const last = conversation.messages.findLast(({id}) => isSent(msgById.get(id)))?.timestamp;
  return conversation.merge({lastMessageAt: last, updatedAt: last});
}

/**
 * Adds a message to its conversation, which moves to the front of its section. `former` is the id of the message that
 * it replaces.
 */
export function addMessage(
  given: UserMessages,
  message: Message,
  section: SectionName,
  connectionNumber: number,
  former?: string,
): UserMessages {
  const {user, replaced = former} = storeMessage(given, message);
  const id = message.conversation!;
  const stored = user.convById.get(id) ?? new Conversation({id, convType: conversationTypes.CONV_NORMAL});
  const known = isSent(message) ? markGap(stored, messageEntry(message), connectionNumber, user) : stored;
  const isNew = !given.msgById.has(message.id);
  const others = replaced ? known.messages.filter(entry => entry.id !== replaced) : known.messages;
  const moved = isNew || replaced ? known.set('messages', insertMessage(others, message, user)) : known;
  const shown = replaced ? keepShown(known, moved, new Map([[replaced, message.id]])) : moved;
  const dated =
    replaced && isSent(message) ? withLastSentTime(shown, user) : withLastMessageTime(shown, message.timestamp);
  return moveToFront(deleteUnlisted(user, stored, known).setIn(['convById', id], dated), section, id);
}

/** Deletes the messages that a conversation no longer lists. */
function deleteUnlisted(user: UserMessages, before: Conversation, after: Conversation): UserMessages {
  if (before.messages.size <= after.messages.size) return user;
  const left = new Set(after.messages.map(({id}) => id));
  const gone = before.messages.filter(({id}) => !left.has(id)).map(({id}) => id);
  return user.update('msgById', msgById => msgById.deleteAll(gone));
}

function receive(state: Messenger, {message, conversation, activeUser}: ActionPayloads['ON_MESSAGE_RECEIVED']) {
  const section = sectionOf(conversation.convType);
  if (!section) return state;
  return changeUserMessages(state, activeUser, user => {
    const {id} = conversation;
    const known = user.convById.has(id) ? user : user.setIn(['convById', id], conversation);
    const added = sortSection(addMessage(known, message, section, state.connectionNumber), section);
    // a chat that has received hundreds of messages while it was closed doesn't open with all of them
    return isOpen(added, section, id) ? added : changeConversation(added, id, stored => showNewest(stored));
  });
}

/** Chat messages belong to "chat", all others to "statics", whose conversations aren't sorted. */
const sectionOfMessage = ({type}: Message): SectionName => (isNormalMsg(type) ? 'chat' : 'statics');

function replace(state: Messenger, {createdMsgId, message, activeUser}: ActionPayloads['ON_MESSAGE_CHANGED']) {
  return changeUserMessages(state, activeUser, user => {
    const local = user.msgById.get(createdMsgId);
    // the service's copy has already replaced the local message, so it was sent, and only the response was lost
    if (!local && !isSent(message)) return user;
    const whole = local ? message.update('attributes', attributes => attributes.merge(local.attributes)) : message;
    const without = user.deleteIn(['msgById', createdMsgId]);
    return addMessage(without, whole, sectionOfMessage(message), state.connectionNumber, local && createdMsgId);
  });
}

/** Updates a stored conversation if the service has newer data. */
const mergeConversation = (stored: Conversation | undefined, conversation: Conversation) => {
  if (!stored) return new Conversation(conversation);
  const {lastMessageAt, updatedAt, members, attributes} = conversation;
  if (!isLater(lastMessageAt, stored.lastMessageAt) && stored.members.size) return stored;
  return stored.merge({
    lastMessageAt: isLater(lastMessageAt, stored.lastMessageAt) ? lastMessageAt : stored.lastMessageAt,
    updatedAt,
    members: members.size ? members : stored.members,
    attributes: stored.attributes.merge(attributes),
  });
};

export const storeConversation = (user: UserMessages, conversation: Conversation): UserMessages =>
  user.setIn(['convById', conversation.id], mergeConversation(user.convById.get(conversation.id), conversation));

export function addPage(
  given: UserMessages,
  {
    conversations: page,
    convType,
    pageMode = 'pullLoad',
    count,
  }: Omit<ActionPayloads['ON_INITIAL_CONVERSATION'], 'activeUser'>,
): UserMessages {
  const section = typeof convType === 'number' ? sectionOf(convType) : convType;
  if (!section) return given;
  const conversations = page.filter(conversation => !staysRemoved(given, conversation));
  const user = conversations.reduce(storeConversation, given);
  if (section === 'statics') {
    return conversations.reduce(
      (result, {attributes, id}) => result.setIn(['statics', 'staticMap', attributes.get('type')], id),
      user,
    );
  }
  const old = user[section].convList;
  const isFresh = pageMode === 'pageLoad';
  const hasUnsent = (id: string) =>
    user.convById.get(id)?.messages.some(entry => !isSent(user.msgById.get(entry.id))) ?? false;
  const ids = conversations.map(({id}) => id);
  const rest = section === 'chat' && isFresh ? old.filter(hasUnsent) : old;
  const listedAnew = user.setIn([section, 'convList'], rest.filter(id => !ids.includes(id)).unshift(...ids));
  const counted = section === 'chat' ? listedAnew.setIn(['chat', 'totalCount'], count ?? 0) : listedAnew;
  return sortSection(counted, section);
}

function remove(user: UserMessages, convId: string): UserMessages {
  const conversation = user.convById.get(convId);
  const section = sectionOf(conversation?.convType);
  if (!conversation || !section) return user;
  const hasUnsent = conversation.messages.some(({id}) => !isSent(user.msgById.get(id)));
  const {lastMessageAt, readTo} = hasUnsent ? withLastSentTime(conversation, user) : conversation;
  const without = user
    .deleteIn(['convById', convId])
    .setIn(['dropped', convId], new Conversation({id: convId, lastMessageAt, readTo}))
    .update('msgById', msgById => msgById.deleteAll(conversation.messages.map(({id}) => id)));
  const unlisted =
    section === 'statics'
      ? without
      : without.updateIn([section, 'convList'], list => (list as List<string>).filter(id => id !== convId));
  return sortSection(changeUnread(unlisted, section, -conversation.unreadCount), section);
}

/**
 * Merges fetched messages with the stored ones. If the newest page doesn't reach the stored messages, it replaces them,
 * so that no gap remains.
 */
function merge(state: Messenger, payload: ActionPayloads['ON_FETCH_CONV_MSGS']): Messenger {
  const {messages, conversation: id, activeUser, limit = PAGE_SIZE, isNewest} = payload;
  return changeUserMessages(state, activeUser, given => {
    const stored = given.convById.get(id);
    if (!stored) return given;
    // a new chat shows all its messages
    const before = stored.loadMoreMessageId ? stored : showFrom(stored, 0);
    let user = given;
    const replaced = new Map<string, string>();
    for (const message of messages) {
      const added = storeMessage(user, message);
      user = added.user;
      if (added.replaced) replaced.set(added.replaced, message.id);
    }
    const fetched = messages.map(messageEntry);
    const ids = new Set(fetched.map(entry => entry.id));
    const held = before.set(
      'messages',
      before.messages.filter(entry => !replaced.has(entry.id)),
    );
    const kept = isNewest && messages.length >= limit ? withoutGap(held, fetched, user) : held;
    const all = kept.messages
      .filter(entry => !ids.has(entry.id))
      .concat(fetched)
      .sortBy(({time}) => time);
    const merged = kept.merge({
      messages: all,
      ...(isNewest && {fetchedOn: state.connectionNumber, looseFrom: undefined, looseOn: undefined}),
    });
    const joined = keepShown(before, merged, replaced);
    const section = sectionOf(before.convType) ?? 'chat';
    const isMarkHeld = all.some(entry => entry.id === joined.loadMoreMessageId);
    const isWide = isMarkHeld && firstShownIndex(joined) <= all.size - limit;
    const stays = isNewest && isOpen(user, section, id) && isWide;
    const shown = stays ? joined : isNewest ? showNewest(joined, limit) : showMore(joined, limit);
    const dated = replaced.size ? withLastSentTime(shown, user) : withLastMessageTime(shown, fetched.at(-1)?.timestamp);
    const filed = deleteUnlisted(user.setIn(['convById', id], dated), before, kept);
    // the chat may have had no `lastMessageAt`, for example if it was opened from a profile, so its position changes
    return dated.lastMessageAt === shown.lastMessageAt ? filed : sortSection(filed, section);
  });
}

function withoutGap(conversation: Conversation, page: MessageEntry[], user: UserMessages): Conversation {
  const oldest = Math.min(...page.map(({time}) => time));
  const firmEnd = conversation.looseFrom ?? Number.POSITIVE_INFINITY;
  const isReached = conversation.messages.some(
    ({id, time}) => time >= oldest && time < firmEnd && isSent(user.msgById.get(id)),
  );
  return isReached ? conversation : dropSentBefore(conversation, oldest, user);
}

function enterConversations(user: UserMessages, convIds: readonly string[]): UserMessages {
  const section = sectionOf(user.convById.get(convIds[0])?.convType);
  if (!section) return user;
  const unread = convIds.reduce((sum, id) => sum + (user.convById.get(id)?.unreadCount ?? 0), 0);
  const read = convIds.reduce((result, id) => changeConversation(result, id, markAllRead), user);
  return changeUnread(read, section, -unread).setIn([section, 'activeConversations'], List(convIds));
}

function leave(user: UserMessages, convId: string): UserMessages {
  const section = sectionOf(user.convById.get(convId)?.convType);
  if (!section) return user;
  // the next chat may have been opened before this one was closed
  const left = isOpen(user, section, convId) ? user.setIn([section, 'activeConversations'], List([])) : user;
  return section === 'chat' ? changeConversation(left, convId, conversation => showNewest(conversation)) : left;
}

const changeMessage = (state: Messenger, userId: string, id: string, change: (message: Message) => Message) =>
  changeUserMessages(state, userId, user => {
    const message = user.msgById.get(id);
    return message ? user.setIn(['msgById', id], change(message)) : user;
  });

export const conversationHandlers: Handlers<Messenger> = {
  INIT_MESSENGER: (state, {client}) =>
    state.merge({client, imClientStatus: IMClientStatus.CREATED, connectionNumber: state.connectionNumber + 1}),
  // the new `connectionNumber` makes pages fetch what was sent during the break
  ON_UPDATE_IMCLIENTSTAUS: (state, {status}) =>
    state.merge({
      imClientStatus: status,
      connectionNumber: state.connectionNumber + (status === IMClientStatus.RECONNECT ? 1 : 0),
    }),
  CLOSE_MESSENGER_CLIENT: state => state.set('client', undefined),
  ON_UPDATE_DEVICETOKEN: (state, {deviceToken}) => (deviceToken ? state.set('deviceToken', deviceToken) : state),

  ON_MESSAGE_RECEIVED: receive,
  ON_MESSAGE_CREATED: (state, {message, activeUser}) =>
    changeUserMessages(state, activeUser, user =>
      addMessage(user, message, sectionOfMessage(message), state.connectionNumber),
    ),
  ON_MESSAGE_CHANGED: replace,
  ON_MESSAGE_STATUS_CHANGED: (state, {messageId, status, activeUser}) =>
    changeMessage(state, activeUser, messageId, message => message.set('status', status)),
  ON_MEDIA_UPLOAD_PROGRESS: (state, {createdMsgId, percent, activeUser}) =>
    changeMessage(state, activeUser, createdMsgId, message => message.setIn(['attributes', 'uploadProgress'], percent)),
  ON_MEDIA_SAVED: (state, {messageId, localUri, activeUser}) =>
    changeMessage(state, activeUser, messageId, message => message.setIn(['attributes', 'localUri'], localUri)),
  DELETE_LOCAL_MESSAGES: (state, {msgIds, convId, activeUser}) =>
    changeUserMessages(state, activeUser, user =>
      changeConversation(
        user.update('msgById', msgById => msgById.deleteAll(msgIds)),
        convId,
        conversation => {
          const first = firstShownIndex(conversation);
          const isGone = msgIds.includes(conversation.messages.get(first)?.id ?? '');
          const left = conversation.update('messages', messages => messages.filter(({id}) => !msgIds.includes(id)));
          return isGone ? showFrom(left, Math.min(first, left.messages.size - 1)) : left;
        },
      ),
    ),

  ON_INITIAL_CONVERSATION: (state, {activeUser, ...page}) =>
    changeUserMessages(state, activeUser, user => addPage(user, page)),
  ON_CONVERSATION_CREATED: (state, {conversation, activeUser}) =>
    changeUserMessages(state, activeUser, user => {
      const section = sectionOf(conversation.convType);
      if (!section || user.convById.has(conversation.id)) return user;
      const stored = user.setIn(['convById', conversation.id], new Conversation(conversation));
      const list = section === 'chat' ? stored.chat.convList : undefined;
      const isListed = !list || list.includes(conversation.id);
      return sortSection(isListed ? stored : stored.setIn(['chat', 'convList'], list.push(conversation.id)), section);
    }),
  DELETE_LOCAL_CONVERSATION: (state, {convId, activeUser}) =>
    changeUserMessages(state, activeUser, user => remove(user, convId)),
  ON_FETCH_CONV_MSGS: merge,
  ON_UPDATE_LOADMORE_TIME: (state, {convId, limit, activeUser}) =>
    changeUserMessages(state, activeUser, user => changeConversation(user, convId, stored => showMore(stored, limit))),
  ON_CONVERSATION_ENTERED: (state, {convIds, activeUser}) =>
    changeUserMessages(state, activeUser, user => enterConversations(user, convIds)),
  ON_CONVERSATION_LEFT: (state, {conversationId, conversation, convId, activeUser}) =>
    changeUserMessages(state, activeUser, user => leave(user, conversationId ?? conversation ?? convId ?? '')),
  ON_UNDEFINE_ALL_ACTIVE: (state, {activeUser}) =>
    changeUserMessages(state, activeUser, user =>
      (['chat', 'dynamics', 'statics'] as const).reduce(
        (result, section) => result.setIn([section, 'activeConversations'], List([])),
        user,
      ),
    ),
};
