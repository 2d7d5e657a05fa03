import {isObject} from '@/packages/common/kinds';
import type {PersistTransform} from '@/packages/common/persist';
import {msgStatus} from './MessengerConstants';
import {messageReducerKey} from './MessengerReducers';
import type {Conversation} from './records/Conversation';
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

  const unsentOfOthers = (saved: {[field: string]: unknown}) =>
    entriesOf(saved.messageByUserId).flatMap(([userId, user]) => {
      const theirs = entriesOf(user.msgById).filter(
        ([id, {status}]) => status !== msgStatus.MSG_SEND_SUCCESSED && !had.has(id),
      );
      const unsent = theirs.length && onlyUnsent(userFrom({...user, msgById: Object.fromEntries(theirs)}));
      return unsent ? [{userId, unsent}] : [];
    });

  return {
    key: messageReducerKey,
    save({deviceToken, messageByUserId}, lean): Saving {
      for (const [userId, {msgById}] of messageByUserId) {
        for (const {id, from, attributes} of msgById.values()) {
          had.add(id);
          // the service's copy of what another window has sent
          if (from === userId) had.add(attributes.get('localId'));
        }
      }
      return {deviceToken, messageByUserId: messageByUserId.map(user => newestOf(user, lean))};
    },
    withOthers: (saving: Saving, saved): Saving => ({
      ...saving,
      messageByUserId: unsentOfOthers(saved ?? {}).reduce(
        (users, {userId, unsent}) => users.set(userId, withUnsent(users.get(userId) ?? new UserMessages(), unsent)),
        saving.messageByUserId,
      ),
    }),
    unsent: ({messageByUserId}) => [...messageByUserId.values()].map(unsentIn).join(),
    restore(saved) {
      if (!isObject(saved)) return {};
      const {deviceToken, messageByUserId} = saved;
      for (const [, user] of entriesOf(messageByUserId)) for (const [id] of entriesOf(user.msgById)) had.add(id);
      return {deviceToken, messageByUserId};
    },
  };
}
