import {lookupSelector, memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfo, UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import type {Conversation, ConversationFields} from '../records/Conversation';
import {Message, type MessageFields} from '../records/Message';
import type {SectionName} from '../records/Messenger';
import {gmtText} from '../records/times';
import {firstShownIndex, isSent, userMessagesOf as userIn} from '../reducers/changes';

export const userMessagesOf = (state: RootState, userId = '') => userIn(state.REALTIME, userId);

export interface MessageWithAuthor {
  message?: MessageFields;
  userInfo: UserInfoFields;
}

export interface ConversationRow {
  conv: ConversationFields & {lastMessage?: MessageWithAuthor};
  otherUserList: UserInfoFields[];
}

const pairs = new WeakMap<Message, {pair: MessageWithAuthor; userInfo: UserInfo}>();

/** Returns the same object for the same message and author, so that a new message doesn't re-render the others. */
function pairOf(message: Message, userInfo: UserInfo): MessageWithAuthor {
  const made = pairs.get(message);
  if (made?.userInfo === userInfo) return made.pair;
  const pair = {message: plain<MessageFields>(message), userInfo: plain<UserInfoFields>(userInfo)};
  pairs.set(message, {pair, userInfo});
  return pair;
}

const storedMessage = lookupSelector((state, id: string, userId?: string) =>
  userMessagesOf(state, userId).msgById.get(id),
);
const storedConversation = lookupSelector((state, id: string | undefined, userId?: string) =>
  userMessagesOf(state, userId).convById.get(id ?? ''),
);

export function messageById(state: RootState, id: string, userId?: string): MessageWithAuthor {
  const message = storedMessage(state, id, userId);
  return message
    ? pairOf(message, userInfoById(state, message.from))
    : {userInfo: plain<UserInfoFields>(userInfoById(state))};
}

export const conversationById = (state: RootState, id?: string, userId?: string): ConversationFields | undefined =>
  plain(storedConversation(state, id, userId));

/** Like `conversationById`, without the messages, of which there may be thousands. */
export const conversationInfoById = (state: RootState, id?: string, userId?: string) =>
  plain<Omit<ConversationFields, 'messages'> | undefined>(storedConversation(state, id, userId)?.remove('messages'));

const infoOf = (state: RootState, id?: string): UserInfoFields => {
  const info = plain<UserInfoFields>(userInfoById(state, id));
  // a user who isn't stored yet would otherwise get the default nickname
  return info.id ? info : {...info, id, nickname: ''};
};

const row = memoized((state, id: string, userId?: string): ConversationRow | undefined => {
  const conversation = storedConversation(state, id, userId);
  if (!conversation?.members.size) return undefined;
  const self = activeUserId(state);
  const others = conversation.members.filter(member => member !== self).toArray();
  const last = conversation.messages.last();
  return {
    conv: {...plain<ConversationFields>(conversation), ...(last && {lastMessage: messageById(state, last.id, userId)})},
    otherUserList: (others.length ? others : [self]).map(member => infoOf(state, member)),
  };
});

const listOf = lookupSelector(
  (state, section: 'chat' | 'dynamics', userId?: string) => userMessagesOf(state, userId)[section].convList,
);

/** The conversations of a section, each with its last message. */
export const conversationList = memoized((state, section: 'chat' | 'dynamics', userId?: string) =>
  listOf(state, section, userId)
    .toArray()
    .flatMap(id => row(state, id, userId) ?? []),
);

export const messengerClient = ({REALTIME}: RootState) => REALTIME.client;
export const getDeviceToken = ({REALTIME}: RootState) => REALTIME.deviceToken;
export const getIMStatus = ({REALTIME}: RootState) => REALTIME.imClientStatus;
/** Changes with each reconnect: pages must then fetch what they may have missed. */
export const getConnectionNumber = ({REALTIME}: RootState) => REALTIME.connectionNumber;

export const unreadCount = (state: RootState, section: SectionName, userId?: string): number =>
  userMessagesOf(state, userId)[section].unreadCount || 0;

export const totalUnreadCount = (state: RootState, userId?: string): number =>
  unreadCount(state, 'chat', userId) + unreadCount(state, 'statics', userId) + unreadCount(state, 'dynamics', userId);

export const totalChatConvCount = (state: RootState, userId?: string): number =>
  userMessagesOf(state, userId).chat.totalCount || 0;

/** The last result of `shownMessages`, and the objects from which it was made. */
let shown: {inputs: unknown[]; pairs: MessageWithAuthor[]} = {inputs: [], pairs: []};

/** The messages that a chat shows, oldest first. Returns the same list while none of them has changed. */
export function shownMessages(state: RootState, id?: string, userId?: string): MessageWithAuthor[] {
  const {convById, msgById} = userMessagesOf(state, userId);
  const conversation = convById.get(id ?? '');
  if (!conversation?.members.size) return none;
  const inputs = [conversation, msgById, state.user];
  if (inputs.every((input, index) => input === shown.inputs[index])) return shown.pairs;
  const writers: {[id: string]: UserInfo} = {};
  const pairs: MessageWithAuthor[] = [];
  conversation.messages.slice(firstShownIndex(conversation)).forEach(entry => {
    const message = msgById.get(entry.id);
    if (!message) return;
    const {from = ''} = message;
    writers[from] ??= userInfoById(state, from);
    pairs.push(pairOf(message, writers[from]));
  });
  const isSame = pairs.length === shown.pairs.length && pairs.every((pair, index) => pair === shown.pairs[index]);
  shown = {inputs, pairs: isSame ? shown.pairs : pairs};
  return shown.pairs;
}

const none: MessageWithAuthor[] = [];

export const getConvMessages = (state: RootState, id: string, userId?: string): MessageWithAuthor[] =>
  [...shownMessages(state, id, userId)].reverse();

/** Despite its name, returns the oldest stored message of a conversation. */
export function getConvLatestMessage(state: RootState, id: string, userId?: string): MessageWithAuthor | Message {
  const first = storedConversation(state, id, userId)?.messages.first();
  return first ? messageById(state, first.id, userId) : new Message();
}

export const getLoadMoreMaxTime = (state: RootState, id: string, userId?: string): string =>
  storedConversation(state, id, userId)?.loadMoreMaxTime ?? gmtText(Date.now());
export const getLoadMoreMessageId = (state: RootState, id: string, userId?: string) =>
  storedConversation(state, id, userId)?.loadMoreMessageId;

/** The oldest stored message that was sent: the next older page is requested from here. */
export function getOldestSent(state: RootState, id: string, userId?: string) {
  const {msgById} = userMessagesOf(state, userId);
  return storedConversation(state, id, userId)?.messages.find(
    ({id: each, isApart}) => !isApart && isSent(msgById.get(each)),
  );
}

/** Whether there are stored messages that are older than the shown ones. */
export function hasMoreLocalMsg(state: RootState, id: string, time: string, _limit?: number, userId?: string): boolean {
  const conversation = storedConversation(state, id, userId);
  if (!conversation) return false;
  return time === conversation.loadMoreMaxTime
    ? firstShownIndex(conversation) > 0
    : conversation.messages.some(entry => entry.time < Date.parse(time));
}

/** The time of the stored message that is `limit` messages before `time`, or else of the oldest one. */
export function getNextMaxTime(state: RootState, id: string, time: string, limit: number, userId?: string): string {
  const messages = storedConversation(state, id, userId)?.messages;
  const before = messages?.filter(entry => entry.time < Date.parse(time)).size ?? 0;
  return messages?.get(Math.max(0, before - limit))?.timestamp ?? gmtText(Date.now());
}

/** The ids of the open conversations of a section. */
export const getActiveConversation = (state: RootState, section: SectionName, userId?: string): string[] =>
  plain(userMessagesOf(state, userId)[section].activeConversations);

/** The ids of all stored conversations. */
export const allConvList = (state: RootState, userId?: string): string[] => [
  ...userMessagesOf(state, userId).convById.keys(),
];

/** Always 0, because fetches aren't counted. */
export const getUserTypedFetchTimes = (_state: RootState, _userId?: string, _type?: string) => 0;

/** The conversation for each type of notice. */
export const getStaticNotifies = memoized((state, userId?: string): {[notifyType: string]: Conversation | undefined} =>
  Object.fromEntries(
    userMessagesOf(state, userId)
      .statics.staticMap.toArray()
      .map(([type, id]) => [type, storedConversation(state, id, userId)]),
  ),
);
