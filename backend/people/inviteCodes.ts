import {randomInt} from 'node:crypto';

/** Codes are read from blackboards and typed by pupils: nothing that looks like something else. */
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

export function newInviteCode(length: number, isTaken: (code: string) => boolean): string {
  const code = Array.from({length}, () => SIGNS[randomInt(SIGNS.length)]).join('');
  return isTaken(code) ? newInviteCode(length, isTaken) : code;
}
