import {List, Map, Record} from 'immutable';
import type {IMClient} from '../api/realtimeLibrary';
import {IMClientStatus} from '../MessengerConstants';
import type {Conversation} from './Conversation';
import type {Message} from './Message';

/** A section of conversations: the chats, or the notices of groups. */
export const ConvSectionRecord = Record(
  {
    convList: List<string>(),
    unreadCount: 0,
    totalCount: 0,
    activeConversations: List<string>(),
  },
  'ConvSectionRecord',
);
export class ConvSection extends ConvSectionRecord {}

/** The notices. Each type has one conversation, whose id is in `staticMap`. */
export const ConvStaticRecord = Record(
  {
    staticMap: Map<string, string>(),
    unreadCount: 0,
    activeConversations: List<string>(),
  },
  'ConvStaticRecord',
);
export class ConvStatic extends ConvStaticRecord {}

/** The messages and conversations of one user. */
export class UserMessages extends Record(
  {
    msgById: Map<string, Message>(),
    convById: Map<string, Conversation>(),
    chat: new ConvSection(),
    dynamics: new ConvSection(),
    statics: new ConvStatic(),
    /** The muted types of notices, such as `NOTIFY_TYPE_STATUS`. */
    mutes: [] as string[],
    /**
     * Conversations that were removed from the list since the app started, each with the time of its last message and
     * `readTo`.
     */
    dropped: Map<string, Conversation>(),
  },
  'UserMessages',
) {}

export const MessengerRecord = Record(
  {
    client: undefined as IMClient | undefined,
    deviceToken: undefined as string | undefined,
    appState: undefined as string | undefined,
    imClientStatus: IMClientStatus.INITIAL as number,
    /**
     * Grows with each new connection and each reconnect. Pages must then fetch the messages that they may have missed.
     */
    connectionNumber: 0,
    messageByUserId: Map<string, UserMessages>(),
  },
  'MessengerRecord',
);
export class Messenger extends MessengerRecord {}

export type SectionName = 'chat' | 'dynamics' | 'statics';
