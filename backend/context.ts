import type {Database, Row} from './database';
import {fail} from './errors';

/** What every handler works with. */
export interface Context {
  db: Database;
  /** The caller; absent for visitors, also with a dead token. */
  me?: Row<'_User'>;
  /** The caller; refuses visitors. */
  requireMe(): Row<'_User'>;
  /** Tells somebody something outside the app: text messages and mails stand in the terminal. */
  tell(text: string): void;
  /** Where in the network the request comes from; none in the same process. */
  address?: string;
}

/** What an answer depends on: the data, and who reads it. */
export type Reader = Pick<Context, 'db' | 'me'>;

/** The caller, when `userId` means himself; nobody writes for somebody else. */
export function requireSelf({requireMe}: Context, userId: string): Row<'_User'> {
  const me = requireMe();
  return me.objectId === userId ? me : fail(403);
}
