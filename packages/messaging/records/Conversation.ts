import {List, Map, Record} from 'immutable';

/** A message in the list of its conversation. */
export interface MessageEntry {
  id: string;
  timestamp?: string;
  time: number;
  /** The message is older than all other sent messages in the list, and some between them may be missing. */
  isApart?: boolean;
}

/** A position in a conversation: a message and its time at the service, in milliseconds. */
export interface MessagePosition {
  id: string;
  time: number;
}

const ConversationProps = {
  id: '',
  name: undefined as string | undefined,
  members: List<string>(),
  lastMessageAt: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
  unreadCount: 0,
  /** The newest message of other users that the service has reported. */
  newest: undefined as MessagePosition | undefined,
  /** The last message that the user has read. */
  readTo: undefined as MessagePosition | undefined,
  system: false,
  /** Time and id of the oldest message that is shown. */
  loadMoreMaxTime: undefined as string | undefined,
  loadMoreMessageId: undefined as string | undefined,
  attributes: Map<string, any>(),
  type: undefined as string | undefined,
  convType: undefined as number | undefined,
  messages: List<MessageEntry>(),
  /**
   * The `connectionNumber` when the newest messages were fetched. If it has changed since, newer ones may be missing.
   */
  fetchedOn: undefined as number | undefined,
  /** Messages before this time may be missing since a reconnect, until the newest page is fetched. */
  looseFrom: undefined as number | undefined,
  /** The `connectionNumber` when `looseFrom` was set. Later messages of this connection don't change `looseFrom`. */
  looseOn: undefined as number | undefined,
};

export type ConversationFields = Omit<typeof ConversationProps, 'attributes' | 'members' | 'messages'> & {
  attributes: {[name: string]: any};
  members: string[];
  messages: MessageEntry[];
};

export class Conversation extends Record(ConversationProps, 'Conversation') {}
