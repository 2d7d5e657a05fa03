import {randomInt} from 'node:crypto';

/** Without characters that look alike, because students type these codes from a blackboard. */
const CHARACTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

export function newInviteCode(length: number, isTaken: (code: string) => boolean): string {
  const code = Array.from({length}, () => CHARACTERS[randomInt(CHARACTERS.length)]).join('');
  return isTaken(code) ? newInviteCode(length, isTaken) : code;
}
