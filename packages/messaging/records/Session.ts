import {Map, Record} from 'immutable';

/** A live session in a chat, as the backend sends it. */
export interface SessionFields {
  objectId: string;
  id?: string;
  status?: number;
  updateAt?: string | number;
  creator?: string;
  conversationId?: string;
  isActivatedByCreate?: boolean;
}

/** The stored live sessions, and the id of the current one. */
export class Session extends Record(
  {
    activeSession: undefined as string | undefined,
    sessionById: Map<string, SessionFields>(),
    /** The active user has created the session or made its last change. */
    isActivatedByCreate: false,
  },
  'Session',
) {}
