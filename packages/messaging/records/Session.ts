import {Map, Record} from 'immutable';

/** A live exchange in a chat, as the backend keeps it. */
export interface SessionFields {
  objectId: string;
  id?: string;
  status?: number;
  updateAt?: string | number;
  creator?: string;
  conversationId?: string;
  isActivatedByCreate?: boolean;
}

/** The exchanges that are known, and the one that goes on. */
export class Session extends Record(
  {
    activeSession: undefined as string | undefined,
    sessionById: Map<string, SessionFields>(),
    /** The last step was one's own. */
    isActivatedByCreate: false,
  },
  'Session',
) {}
