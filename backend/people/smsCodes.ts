import {randomInt} from 'node:crypto';
import type {Context, ReadContext} from '../context';
import type {Database} from '../database';
import {fail} from '../errors';
import {limitGuesses} from './guessLimit';

const LIFETIME = 10 * 60000;
const MIN_INTERVAL = 60000;
const MAX_WRONG_GUESSES = 5;

/** Creates a code for this number, at most once a minute. The previous code becomes invalid. */
export function makeSmsCode(db: Database, phone: string): string {
  const last = db.first('SmsCode', {phone});
  if (last) {
    if (Date.now() - Date.parse(last.createdAt) < MIN_INTERVAL) fail(601);
    db.remove('SmsCode', last.objectId);
  }
  const code = newSmsCode(db);
  db.create('SmsCode', {phone, code, expires: new Date(Date.now() + LIFETIME).toISOString()});
  return code;
}

/** Unique among all numbers, because a password can be reset with the code alone. */
function newSmsCode(db: Database): string {
  const code = String(randomInt(1000000)).padStart(6, '0');
  return db.first('SmsCode', {code}) ? newSmsCode(db) : code;
}

/**
 * Uses up a code and returns its mobile number. Refuses wrong and expired codes, and a code after several wrong guesses
 * for its number.
 */
export function consumeSmsCode(context: Context, code: string | undefined, phone?: string): string {
  const {db} = context;
  const now = new Date().toISOString();
  const open = db
    .find('SmsCode', phone ? {phone} : {})
    .filter(({expires, wrongGuesses = 0}) => expires > now && wrongGuesses < MAX_WRONG_GUESSES);
  const find = () => open.find(row => row.code === code);
  // a wrong code without a number counts against the IP address, not against any number's code
  const found = phone ? find() : limitGuesses(context, find);
  if (found) {
    db.remove('SmsCode', found.objectId);
    return found.phone;
  }
  const guessed = phone ? open : [];
  for (const {objectId, wrongGuesses = 0} of guessed) db.update('SmsCode', objectId, {wrongGuesses: wrongGuesses + 1});
  return fail(603);
}

/** Allows the caller to bind this verified number soon after, and a visitor to sign up with it. */
export function recordPhoneProof({db, me}: ReadContext, phone: string) {
  db.create('PhoneProof', {phone, user: me?.objectId, expires: new Date(Date.now() + LIFETIME).toISOString()});
}

/** Uses up the proof that the caller has just verified the number; returns whether there was a valid one. */
export function consumePhoneProof({db, me}: ReadContext, phone: string): boolean {
  const now = new Date().toISOString();
  const own = db.find('PhoneProof', {phone}).filter(({user}) => user === me?.objectId);
  for (const {objectId} of own) db.remove('PhoneProof', objectId);
  return own.some(({expires}) => expires > now);
}
