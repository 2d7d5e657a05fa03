import {createHmac, randomBytes} from 'node:crypto';
import type {Row} from '../database';

const key = randomBytes(32);

/** Allows the client to open a realtime session for this user. A new password invalidates it. */
export const realtimeSignature = ({objectId, password}: Row<'_User'>, timestamp: number, nonce: string) =>
  createHmac('sha256', key).update([objectId, timestamp, nonce, password].join(':')).digest('hex');
