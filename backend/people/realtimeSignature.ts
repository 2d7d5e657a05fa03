import {createHmac, randomBytes} from 'node:crypto';
import type {Row} from '../database';

const key = randomBytes(32);

/** Proves to the realtime service that somebody may open a session for this user, until he has another password. */
export const realtimeSignature = ({objectId, password}: Row<'_User'>, timestamp: number, nonce: string) =>
  createHmac('sha256', key).update([objectId, timestamp, nonce, password].join(':')).digest('hex');
