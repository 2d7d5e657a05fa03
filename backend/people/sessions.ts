import {createHash, randomBytes} from 'node:crypto';
import type {Database, Row} from '../database';

const hash = (token: string) => createHash('sha256').update(token).digest('hex');

/** Answers the new session's token. */
export function openSession(db: Database, user: string): string {
  const token = randomBytes(16).toString('hex');
  db.create('_Session', {user, token: hash(token)});
  return token;
}

/** Whose session it is, though he may be frozen. */
export function ownerOfSession(db: Database, token: unknown): Row<'_User'> | undefined {
  const session = typeof token === 'string' ? db.first('_Session', {token: hash(token)}) : undefined;
  return db.get('_User', session?.user);
}

/** Who may act in a session. It stays while its user is frozen: once released, he goes on. */
export function userOfSession(db: Database, token: unknown): Row<'_User'> | undefined {
  const owner = ownerOfSession(db, token);
  return owner?.frozen ? undefined : owner;
}

export function endSessions(db: Database, user: string) {
  db.removeAll('LineSession', {user});
  for (const session of db.find('_Session', {user})) db.remove('_Session', session.objectId);
}
