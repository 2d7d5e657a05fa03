import {createHmac, randomBytes} from 'node:crypto';

const key = randomBytes(32);

/** Proves to the realtime service that somebody may open a session for this user. */
export const realtimeSignature = (userId: string, timestamp: number, nonce: string) =>
  createHmac('sha256', key).update([userId, timestamp, nonce].join(':')).digest('hex');
