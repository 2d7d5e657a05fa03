import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import {NOTIFY_TYPE_SYSTEM} from '../MessengerConstants';
import type {MessageFields} from '../records/Message';
import {userMessagesOf} from './conversations';

export const getNotifyMsgById = (state: RootState, id: string, userId?: string): MessageFields | undefined =>
  plain(userMessagesOf(state, userId).msgById.get(id));

/** The number of unread notices, without those of groups. */
export const unreadNotifyCount = (state: RootState, userId?: string) =>
  state.REALTIME.messageByUserId.get(userId ?? '')?.statics.unreadCount;
/** The number of unread notices of groups. */
export const unreadSiteNotifyCount = (state: RootState, userId?: string) =>
  state.REALTIME.messageByUserId.get(userId ?? '')?.dynamics.unreadCount;

export const getConvIdByType = (state: RootState, type: string, userId?: string): string | undefined =>
  userMessagesOf(state, userId).statics.staticMap.get(type);

/** The ids of the conversations with notices of these types; undefined for a type without a conversation. */
export const getAllConv = memoized((state, types: readonly string[], userId?: string) =>
  types.map(type => getConvIdByType(state, type, userId)),
);

const messagesOf = (state: RootState, type: string, userId?: string) => {
  const {convById, msgById} = userMessagesOf(state, userId);
  const messages = convById.get(getConvIdByType(state, type, userId) ?? '')?.messages.toArray() ?? [];
  return messages.flatMap(entry => {
    const message = msgById.get(entry.id);
    return message ? {entry, message: plain<MessageFields>(message)} : [];
  });
};

/** The notices of these types in one list, oldest first. */
export const getAllNotifyMsgs = memoized((state, types: readonly string[], userId?: string) =>
  types
    .flatMap(type => messagesOf(state, type, userId))
    .sort((one, other) => one.entry.time - other.entry.time)
    .map(({message}) => message),
);

/** The notices of one type. */
export const getBroadCastMsg = memoized((state, type: string, userId?: string) =>
  messagesOf(state, type, userId).map(({message}) => message),
);

/** The system's notices that name a user. Despite its name, it returns the notices, not their number. */
export const searchSystemFollowCnt = memoized(state =>
  messagesOf(state, NOTIFY_TYPE_SYSTEM, activeUserId(state))
    .map(({message}) => message)
    .filter(({attributes}) => attributes.attrs?.userId && attributes.attrs.nickname),
);

const none: string[] = [];
export const getMuteNotifyTypes = (state: RootState): string[] => {
  const userId = activeUserId(state);
  return userId ? userMessagesOf(state, userId).mutes : none;
};
