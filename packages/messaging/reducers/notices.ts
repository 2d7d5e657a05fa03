import {List} from 'immutable';
import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {conversationTypes} from '../MessengerConstants';
import type {Conversation} from '../records/Conversation';
import type {Messenger, SectionName, UserMessages} from '../records/Messenger';
import {
  changeConversation,
  changeUnread,
  changeUserMessages,
  markAllRead,
  moveToFront,
  sectionOf,
  showMore,
  sortSection,
  staysRemoved,
  withLastMessageTime,
} from './changes';
import {addMessage, addPage, isOpen} from './conversations';

const {CONV_STATIC} = conversationTypes;

function addNotice(state: Messenger, {conv, msg, limit, activeUser}: ActionPayloads['ADD_NOTIFY_MSG']): Messenger {
  const section = sectionOf(conv.convType);
  if (!section || (section === 'dynamics' && !conv.attributes.get('groupType'))) return state;
  return changeUserMessages(state, activeUser, given => {
    const known = given.convById.has(conv.id) ? given : given.setIn(['convById', conv.id], conv);
    const user =
      section === 'statics' ? known.setIn(['statics', 'staticMap', conv.attributes.get('type')], conv.id) : known;
    return changeConversation(addMessage(user, msg, section, state.connectionNumber), conv.id, stored =>
      showMore(stored, limit),
    );
  });
}

function enterNotices(user: UserMessages, notifyTypes: readonly string[]): UserMessages {
  const ids = notifyTypes.flatMap(type => user.statics.staticMap.get(type) ?? []);
  const unread = ids.reduce((sum, id) => sum + (user.convById.get(id)?.unreadCount ?? 0), 0);
  const read = ids.reduce((result, id) => changeConversation(result, id, markAllRead), user);
  return changeUnread(read, 'statics', -unread).setIn(['statics', 'activeConversations'], List(ids));
}

/** Whether the user sees the conversation. A page of notices is hidden behind a chat that he opens from it. */
const isSeen = (user: UserMessages, section: SectionName, id: string) =>
  isOpen(user, section, id) && (section === 'chat' || !user.chat.activeConversations.size);

/** Stores the service's unread count for a conversation, and the time of its last message. */
function countUnread(user: UserMessages, conversation: Conversation): UserMessages {
  if (staysRemoved(user, conversation)) return user;
  const {id, convType, lastMessageAt} = conversation;
  const section = sectionOf(convType);
  const stored = user.convById.get(id);
  const {unreadCount, newest = stored?.newest} = conversation;
  const told = (stored ?? conversation).merge({unreadCount, newest});
  // what the user sees is read at once
  const counted = withLastMessageTime(section && isSeen(user, section, id) ? markAllRead(told) : told, lastMessageAt);
  const held = user.setIn(['convById', id], counted);
  if (!section) return held;
  const moved = changeUnread(held, section, counted.unreadCount - (stored?.unreadCount ?? 0));
  if (convType === CONV_STATIC) return moved.setIn(['statics', 'staticMap', conversation.attributes.get('type')], id);
  return sortSection(moveToFront(moved, section, id), section);
}

function clear(given: UserMessages, convIds: readonly string[]): UserMessages {
  const user = convIds.reduce((result, id) => changeConversation(result, id, markAllRead), given);
  return (['dynamics', 'chat', 'statics'] as const).reduce(
    (result, section) => result.setIn([section, 'unreadCount'], 0),
    user,
  );
}

const changeMutes = (state: Messenger, userId: string, change: (mutes: string[]) => string[]) =>
  changeUserMessages(state, userId, user => user.set('mutes', change(user.mutes)));

export const noticeHandlers: Handlers<Messenger> = {
  ADD_NOTIFY_CONV: (state, {conversations, activeUser}) =>
    changeUserMessages(state, activeUser, user => {
      const groups = conversations.filter(({convType}) => convType !== CONV_STATIC);
      const statics = conversations.filter(({convType}) => convType === CONV_STATIC);
      const withGroups = addPage(user, {conversations: groups, convType: 'dynamics', pageMode: 'pullLoad'});
      return addPage(withGroups, {conversations: statics, convType: 'statics'});
    }),
  ADD_NOTIFY_MSG: addNotice,
  ON_NOTIFY_CONVERSATION_ENTERED: (state, {notifyTypes, activeUser}) =>
    changeUserMessages(state, activeUser, user => enterNotices(user, notifyTypes)),
  ON_NOTIFY_CONVERSATION_LEFT: (state, {activeUser}) =>
    changeUserMessages(state, activeUser, user => user.setIn(['statics', 'activeConversations'], List())),
  ON_UPDATE_CONVERSATION_UNREAD: (state, {convs, activeUser}) =>
    changeUserMessages(state, activeUser, user => convs.reduce(countUnread, user)),
  ON_CLEAR_RED_POINT: (state, {convIds, activeUser}) =>
    changeUserMessages(state, activeUser, user => clear(user, convIds)),
  SET_MUTE_NOTIFYTYPES: (state, {userId, notifyTypes}) =>
    changeMutes(state, userId, mutes => [...mutes, ...notifyTypes.filter(type => !mutes.includes(type))]),
  REMOVE_MUTE_NOTIFYTYPES: (state, {userId, notifyTypes}) =>
    changeMutes(state, userId, mutes => mutes.filter(type => !notifyTypes.includes(type))),
};
