import {createHash, randomBytes} from 'node:crypto';
import type {Database, Row} from '../database';

const hash = (token: string) => createHash('sha256').update(token).digest('hex');

export function openSession(db: Database, user: string): string {
  const token = randomBytes(16).toString('hex');
  db.create('_Session', {user, token: hash(token)});
  return token;
}

/** The user of a session, even if the account is frozen. */
export function ownerOfSession(db: Database, token: unknown): Row<'_User'> | undefined {
  const session = typeof token === 'string' ? db.first('_Session', {token: hash(token)}) : undefined;
  return db.get('_User', session?.user);
}

/** The user of a session; undefined while the account is frozen. The session stays, and works again afterwards. */
export function activeUserOfSession(db: Database, token: unknown): Row<'_User'> | undefined {
  const owner = ownerOfSession(db, token);
  return owner?.frozen ? undefined : owner;
}

export function endSessions(db: Database, user: string) {
  db.removeAll('LineSession', {user});
  for (const session of db.find('_Session', {user})) db.remove('_Session', session.objectId);
}
