import type {Database, Row} from './database';
import {fail} from './errors';

export interface Context {
  db: Database;
  /** The signed-in user; missing for visitors, with an invalid session token and for a frozen account. */
  me?: Row<'_User'>;
  /** Returns `me`; refuses visitors. */
  requireMe(): Row<'_User'>;
  /** Stands in for text messages and mails: prints the text to the terminal. */
  printMessage(text: string): void;
  /** The caller's IP address; missing for calls in the same process. */
  address?: string;
}

/** What a response depends on: the data, and the user who reads it. */
export type ReadContext = Pick<Context, 'db' | 'me'>;

export function requireSelf({requireMe}: Context, userId: string): Row<'_User'> {
  const me = requireMe();
  return me.objectId === userId ? me : fail(403);
}
