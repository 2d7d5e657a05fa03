import {List, Map, Record} from 'immutable';

/** A message in the list of its conversation. */
export interface Listed {
  id: string;
  timestamp?: string;
  time: number;
  /** It turned out to have gone out long ago: what was said after it isn't all here. */
  isApart?: boolean;
}

/** A message as a place in its conversation, in the service's milliseconds. */
export interface Place {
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
  /** The newest message of others that the service has told of. */
  newest: undefined as Place | undefined,
  /** Up to there somebody has read; what comes later is new. */
  readTo: undefined as Place | undefined,
  system: false,
  /** The oldest message that shows: its time, and its id. */
  loadMoreMaxTime: undefined as string | undefined,
  loadMoreMessageId: undefined as string | undefined,
  attributes: Map<string, any>(),
  type: undefined as string | undefined,
  convType: undefined as number | undefined,
  messages: List<Listed>(),
  /** The line on which its newest messages were fetched. On another one something may have been missed. */
  fetchedOn: undefined as number | undefined,
  /** From here on messages came in by themselves, while nobody knew whether some are missing before them. */
  looseFrom: undefined as number | undefined,
  looseOn: undefined as number | undefined,
};

export type ConversationFields = Omit<typeof ConversationProps, 'attributes' | 'members' | 'messages'> & {
  attributes: {[name: string]: any};
  members: string[];
  messages: Listed[];
};

export class Conversation extends Record(ConversationProps, 'Conversation') {}
