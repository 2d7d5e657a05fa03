import {randomInt} from 'node:crypto';
import type {Context, Reader} from '../context';
import type {Database} from '../database';
import {fail} from '../errors';
import {limited} from './guesses';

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

/** Uses up a code and answers its number; refuses a wrong or old one, and ends a number's code that is being guessed. */
export function useSmsCode(context: Context, code: string | undefined, phone?: string): string {
  const {db} = context;
  const now = new Date().toISOString();
  const open = db
    .find('SmsCode', phone ? {phone} : {})
    .filter(({expires, wrongGuesses = 0}) => expires > now && wrongGuesses < MOST_GUESSES);
  const find = () => open.find(row => row.code === code);
  // without a number any code may be meant, and none ends
  const found = phone ? find() : limited(context, find);
  if (found) {
    db.remove('SmsCode', found.objectId);
    return found.phone;
  }
  const guessed = phone ? open : [];
  for (const {objectId, wrongGuesses = 0} of guessed) db.update('SmsCode', objectId, {wrongGuesses: wrongGuesses + 1});
  return fail(603);
}

/** Whoever entered the code of a number may soon call it his own; a visitor, in the account that he makes. */
export function provePhone({db, me}: Reader, phone: string) {
  db.create('PhoneProof', {phone, user: me?.objectId, expires: new Date(Date.now() + LIFETIME).toISOString()});
}

/** Whether he has just proved that the number is his; once. */
export function useProof({db, me}: Reader, phone: string): boolean {
  const now = new Date().toISOString();
  const own = db.find('PhoneProof', {phone}).filter(({user}) => user === me?.objectId);
  for (const {objectId} of own) db.remove('PhoneProof', objectId);
  return own.some(({expires}) => expires > now);
}
