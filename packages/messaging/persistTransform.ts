import type {PersistTransform} from '@/packages/common/persist';
import {isObject} from '@/packages/common/schemas';
import {msgStatus} from './MessengerConstants';
import {messageReducerKey} from './MessengerReducers';
import type {Conversation} from './records/Conversation';
import type {Message} from './records/Message';
import {type Messenger, UserMessages} from './records/Messenger';
import {isSent, onlyUnsent, sortSection} from './reducers/changes';
import {addMessage} from './reducers/conversations';
import {entriesOf, userMessagesFrom} from './reducers/restore';

const NEWEST = 10;

/** Keeps the newest messages of each conversation and all unsent ones. The others can be fetched again. */
function newestOf(user: UserMessages, lean?: boolean): UserMessages {
  const keptMessages = (conversation: Conversation) => {
    const from = conversation.messages.size - (lean ? 1 : NEWEST);
    return conversation.messages.filter(({id}, place) => place >= from || !isSent(user.msgById.get(id)));
  };
  const convById = user.convById.map(conversation => {
    const kept = keptMessages(conversation);
    return kept.size === conversation.messages.size ? conversation : conversation.set('messages', kept);
  });
  const ids = new Set(convById.valueSeq().flatMap(({messages}) => messages.map(({id}) => id)));
  return user.merge({convById, msgById: user.msgById.filter((_, id) => ids.has(id))});
}

const unsent = new WeakMap<UserMessages['msgById'], string>();

function unsentIn({msgById}: UserMessages): string {
  let ids = unsent.get(msgById);
  if (ids === undefined) {
    ids = [...msgById.filter(message => !isSent(message)).keys()].join();
    unsent.set(msgById, ids);
  }
  return ids;
}

/**
 * Identifies one attempt to send a message. A second attempt has another time and counts as a new message, which stays
 * even if another window has deleted the first one.
 */
const attemptOf = ([id, {time}]: [string, {time?: unknown}]) => `${id} ${time}`;

const messagesIn = (saved: {[field: string]: unknown}) =>
  entriesOf(saved.messageByUserId).flatMap(([, user]) => entriesOf(user.msgById));

function without(user: UserMessages, isGone: (entry: [string, Message]) => boolean): UserMessages {
  const gone = [...user.msgById].filter(isGone).map(([id]) => id);
  if (!gone.length) return user;
  const convById = user.convById.map(conversation =>
    conversation.update('messages', messages => messages.filter(({id}) => !gone.includes(id))),
  );
  return user.merge({convById, msgById: user.msgById.deleteAll(gone)});
}

/** Adds a user's unsent messages from another window to his messages in this window. */
function withUnsent(user: UserMessages, theirs: UserMessages): UserMessages {
  const added = [...theirs.convById.values()].reduce((before, conversation) => {
    const {id, messages} = conversation;
    const known = before.convById.has(id)
      ? before
      : before.setIn(['convById', id], conversation.set('messages', messages.clear()));
    return messages.reduce((next, entry) => addMessage(next, theirs.msgById.get(entry.id)!, 'chat', 0), known);
  }, user);
  return sortSection(added, 'chat');
}

type Saving = Pick<Messenger, 'deviceToken' | 'messageByUserId'>;

/** Saves the push token and each user's messages, but nothing about the connection. */
export function messagingTransformer(): PersistTransform<Messenger> {
  /**
   * All messages that have been in this window's store. If one is no longer in the store, it was sent or deleted here.
   */
  const seenInStore = new Set<string>();
  /**
   * All messages that have been in the storage, which all windows share. If one is no longer in the storage, it was
   * sent or deleted in another window.
   */
  const seenInStorage = new Set<string>();

  const unsentOfOthers = (saved: {[field: string]: unknown}) =>
    entriesOf(saved.messageByUserId).flatMap(([userId, user]) => {
      const theirs = entriesOf(user.msgById).filter(
        entry =>
          entry[1].status !== msgStatus.MSG_SEND_SUCCESSED &&
          !seenInStore.has(entry[0]) &&
          !seenInStore.has(attemptOf(entry)),
      );
      const unsent = theirs.length && onlyUnsent(userMessagesFrom({...user, msgById: Object.fromEntries(theirs)}));
      return unsent ? [{userId, unsent}] : [];
    });

  return {
    key: messageReducerKey,
    save({deviceToken, messageByUserId}, lean): Saving {
      for (const [userId, {msgById}] of messageByUserId) {
        for (const entry of msgById) {
          const {from, attributes} = entry[1];
          seenInStore.add(attemptOf(entry));
          // another window may have stored the message under its `localId` before it was sent
          if (from === userId) seenInStore.add(attributes.get('localId'));
        }
      }
      return {deviceToken, messageByUserId: messageByUserId.map(user => newestOf(user, lean))};
    },
    mergeOtherWindows(saving: Saving, saved): Saving {
      if (!saved) return saving;
      const storedMessages = new Map(messagesIn(saved));
      const isGone = (entry: [string, Message]) =>
        !isSent(entry[1]) && !storedMessages.has(entry[0]) && seenInStorage.has(attemptOf(entry));
      const own = saving.messageByUserId.map(user => without(user, isGone));
      for (const entry of storedMessages) seenInStorage.add(attemptOf(entry));
      const messageByUserId = unsentOfOthers(saved).reduce(
        (users, {userId, unsent}) => users.set(userId, withUnsent(users.get(userId) ?? new UserMessages(), unsent)),
        own,
      );
      return {...saving, messageByUserId};
    },
    unsent: ({messageByUserId}) => [...messageByUserId.values()].map(unsentIn).join(),
    restore(saved) {
      if (!isObject(saved)) return {};
      const {deviceToken, messageByUserId} = saved;
      for (const entry of messagesIn(saved)) {
        seenInStore.add(attemptOf(entry));
        seenInStorage.add(attemptOf(entry));
      }
      return {deviceToken, messageByUserId};
    },
  };
}
