import {List, Map, Record} from 'immutable';
import type {IMClient} from '../api/realtimeLibrary';
import {IMClientStatus} from '../MessengerConstants';
import type {Conversation} from './Conversation';
import type {Message} from './Message';

/** Chats, or the notices of groups. */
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

/** Notices, a conversation for each type. */
export const ConvStaticRecord = Record(
  {
    staticMap: Map<string, string>(),
    unreadCount: 0,
    activeConversations: List<string>(),
  },
  'ConvStaticRecord',
);
export class ConvStatic extends ConvStaticRecord {}

/** What one user has. */
export class UserMessages extends Record(
  {
    msgById: Map<string, Message>(),
    convById: Map<string, Conversation>(),
    chat: new ConvSection(),
    dynamics: new ConvSection(),
    statics: new ConvStatic(),
    mutes: [] as string[],
    /** Of conversations taken off the list in this run, when something was last said there, and up to where it was read. */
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
    /** Counts the lines of this run. After a break it is another one: something may have been missed. */
    line: 0,
    messageByUserId: Map<string, UserMessages>(),
  },
  'MessengerRecord',
);
export class Messenger extends MessengerRecord {}

export type SectionName = 'chat' | 'dynamics' | 'statics';
