import {isObject} from '@/packages/common/kinds';
import type {PersistTransform} from '@/packages/common/persist';
import {messageReducerKey} from './MessengerReducers';
import type {Conversation} from './records/Conversation';
import type {Messenger, UserMessages} from './records/Messenger';
import {isSent} from './reducers/changes';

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

/** Saves the push token and each user's messages; the line itself ends with the run. */
export const messagingTransformer = (): PersistTransform<Messenger> => ({
  key: messageReducerKey,
  save: ({deviceToken, messageByUserId}, lean) => ({
    deviceToken,
    messageByUserId: messageByUserId.map(user => newestOf(user, lean)),
  }),
  unsent: ({messageByUserId}) => [...messageByUserId.values()].map(unsentIn).join(),
  restore: saved => (isObject(saved) ? {deviceToken: saved.deviceToken, messageByUserId: saved.messageByUserId} : {}),
});
