import {isObject} from '@/packages/common/kinds';
import type {PersistTransform} from '@/packages/common/persist';
import {msgStatus} from './MessengerConstants';
import {messageReducerKey} from './MessengerReducers';
import type {Conversation} from './records/Conversation';
import type {Message} from './records/Message';
import {type Messenger, UserMessages} from './records/Messenger';
import {isSent, onlyUnsent, sortSection} from './reducers/changes';
import {addMessage} from './reducers/conversations';
import {entriesOf, userFrom} from './reducers/restore';

const NEWEST = 10;

/** Of each conversation the newest messages, and whatever hasn't gone out: the rest can be fetched again. */
function newestOf(user: UserMessages, lean?: boolean): UserMessages {
  const isKept = (conversation: Conversation) => {
    const from = conversation.messages.size - (lean ? 1 : NEWEST);
    return conversation.messages.filter(({id}, place) => place >= from || !isSent(user.msgById.get(id)));
  };
  const convById = user.convById.map(conversation => {
    const kept = isKept(conversation);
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

/** Sent again, a message is another one: it may have been deleted in one window before. */
const tryOf = ([id, {time}]: [string, {time?: unknown}]) => `${id} ${time}`;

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

/** What another window couldn't send joins what this one holds of its writer. */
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

/** Saves the push token and each user's messages; the line itself ends with the run. */
export function messagingTransformer(): PersistTransform<Messenger> {
  /** The messages that this window ever had: what is no longer among its own was sent or deleted. */
  const had = new Set<string>();
  /** Those that stood in the storage: what has gone from there was sent or deleted in another window. */
  const stood = new Set<string>();

  const unsentOfOthers = (saved: {[field: string]: unknown}) =>
    entriesOf(saved.messageByUserId).flatMap(([userId, user]) => {
      const theirs = entriesOf(user.msgById).filter(
        entry => entry[1].status !== msgStatus.MSG_SEND_SUCCESSED && !had.has(entry[0]) && !had.has(tryOf(entry)),
      );
      const unsent = theirs.length && onlyUnsent(userFrom({...user, msgById: Object.fromEntries(theirs)}));
      return unsent ? [{userId, unsent}] : [];
    });

  return {
    key: messageReducerKey,
    save({deviceToken, messageByUserId}, lean): Saving {
      for (const [userId, {msgById}] of messageByUserId) {
        for (const entry of msgById) {
          const {from, attributes} = entry[1];
          had.add(tryOf(entry));
          // the service's copy of what another window has sent
          if (from === userId) had.add(attributes.get('localId'));
        }
      }
      return {deviceToken, messageByUserId: messageByUserId.map(user => newestOf(user, lean))};
    },
    withOthers(saving: Saving, saved): Saving {
      if (!saved) return saving;
      const there = new Map(messagesIn(saved));
      const isGone = (entry: [string, Message]) => !isSent(entry[1]) && !there.has(entry[0]) && stood.has(tryOf(entry));
      const own = saving.messageByUserId.map(user => without(user, isGone));
      for (const entry of there) stood.add(tryOf(entry));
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
        had.add(tryOf(entry));
        stood.add(tryOf(entry));
      }
      return {deviceToken, messageByUserId};
    },
  };
}
