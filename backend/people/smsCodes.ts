import {randomInt} from 'node:crypto';
import type {Database} from '../database';
import {fail} from '../errors';

const LIFETIME = 10 * 60000;
const PAUSE = 60000;

/** Makes a code for this number; the one before ends. */
export function makeSmsCode(db: Database, phone: string): string {
  const last = db.first('SmsCode', {phone});
  if (last) {
    if (Date.now() - Date.parse(last.createdAt) < PAUSE) fail(601);
    db.remove('SmsCode', last.objectId);
  }
  const code = freshCode(db);
  db.create('SmsCode', {phone, code, expires: new Date(Date.now() + LIFETIME).toISOString()});
  return code;
}

/** No two numbers have the same code: a password is reset with the code alone. */
function freshCode(db: Database): string {
  const code = String(randomInt(1000000)).padStart(6, '0');
  return db.first('SmsCode', {code}) ? freshCode(db) : code;
}

/** Uses up a code and answers its number; refuses a wrong or old one. */
export function useSmsCode(db: Database, code: unknown, phone?: string): string {
  const found = db.first('SmsCode', {code: String(code)});
  if (!found || (phone && found.phone !== phone) || found.expires < new Date().toISOString()) fail(603);
  db.remove('SmsCode', found.objectId);
  return found.phone;
}
