import {randomInt} from 'node:crypto';
import type {Database} from '../database';
import {fail} from '../errors';

const LIFETIME = 10 * 60000;
const PAUSE = 60000;
const MOST_GUESSES = 5;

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

/** Uses up a code and answers its number; refuses a wrong or old one, and ends codes that are being guessed. */
export function useSmsCode(db: Database, code: string | undefined, phone?: string): string {
  const now = new Date().toISOString();
  // Without a number any code may be meant.
  const open = db
    .find('SmsCode', phone ? {phone} : {})
    .filter(({expires, wrongGuesses = 0}) => expires > now && wrongGuesses < MOST_GUESSES);
  const found = open.find(row => row.code === code);
  if (found) {
    db.remove('SmsCode', found.objectId);
    return found.phone;
  }
  for (const {objectId, wrongGuesses = 0} of open) db.update('SmsCode', objectId, {wrongGuesses: wrongGuesses + 1});
  return fail(603);
}

/** Whoever entered the code of a number may soon call it his own. */
export function provePhone(db: Database, phone: string) {
  db.create('PhoneProof', {phone, expires: new Date(Date.now() + LIFETIME).toISOString()});
}

/** Whether somebody has just proved that the number is his; once. */
export function useProof(db: Database, phone: string): boolean {
  const now = new Date().toISOString();
  const isProved = db.find('PhoneProof', {phone}).some(({expires}) => expires > now);
  db.removeAll('PhoneProof', {phone});
  return isProved;
}
