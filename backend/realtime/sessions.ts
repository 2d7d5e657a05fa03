import {createHash, randomBytes} from 'node:crypto';
import type {Database} from '../database';
import {realtimeSignature} from '../people/realtimeSignature';
import type {Frame} from './frames';

declare module '../database' {
  interface Tables {
    /** Allows a client to reconnect after a break. */
    LineSession: {
      user: string;
      /** Hashed. */
      token: string;
      expires: string;
    };
  }
}

const LIFETIME = 30 * 24 * 3600000;
const SIGNATURE_LIFETIME = 10 * 60000;

const hash = (token: string) => createHash('sha256').update(token).digest('hex');

/**
 * Checks the signature (`s`, with its time `t` and nonce `n`) or the token of an earlier connection (`st`). Returns the
 * token for reconnecting, or undefined if the proof is invalid or the account is frozen.
 */
export function authenticate(db: Database, user: string, {s, t = 0, n = '', st}: NonNullable<Frame['sessionMessage']>) {
  const person = db.get('_User', user);
  if (!person || person.frozen) return undefined;
  if (st) {
    const session = db.first('LineSession', {token: hash(st), user});
    return session && session.expires > new Date().toISOString() ? tokenUntil(st, session.expires) : undefined;
  }
  const isFresh = Math.abs(Date.now() - t) < SIGNATURE_LIFETIME;
  if (!isFresh || s !== realtimeSignature(person, t, n)) return undefined;
  const token = randomBytes(24).toString('hex');
  const expires = new Date(Date.now() + LIFETIME).toISOString();
  db.create('LineSession', {user, token: hash(token), expires});
  return tokenUntil(token, expires);
}

const tokenUntil = (st: string, expires: string) => ({
  st,
  stTtl: Math.floor((Date.parse(expires) - Date.now()) / 1000),
});

export const endRealtimeSession = (db: Database, st: string) => db.removeAll('LineSession', {token: hash(st)});
