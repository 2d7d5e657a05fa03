import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {Database, Row} from '../database';
import {fail} from '../errors';

export const isNicknameTooLong = (nickname: string) => [...nickname].length > MAX_LENGTHS.nickname;

/** Removes invisible characters (some are letters), with which a nickname could look like another user's. */
const withoutInvisible = (nickname: string) => nickname.replace(/[\p{Default_Ignorable_Code_Point}\s]/gu, '');

/**
 * The form in which nicknames are compared: like `withoutInvisible`, and with one code point for characters that have
 * several.
 */
export const normalizedNickname = (nickname: string) => withoutInvisible(nickname.normalize('NFKC'));

function isTaken(db: Database, nickname: string, me?: Row<'_User'>): boolean {
  const wanted = normalizedNickname(nickname);
  // ignores the accounts of groups: after a group was renamed, its account still has the old name
  const isOther = ({objectId, type, nickname: other}: Row<'_User'>) =>
    objectId !== me?.objectId && type !== 'abstract' && normalizedNickname(other) === wanted;
  return nickname !== me?.nickname && db.first('_User', isOther) !== undefined;
}

/** Returns why a nickname is refused, as a sentence for the user. The code is 0 if it is allowed. */
export function checkNickname(db: Database, nickname: string, me?: Row<'_User'>): {code: number; msg: string} {
  if (isNicknameTooLong(nickname)) return {code: 1, msg: `昵称不能超过${MAX_LENGTHS.nickname}个字`};
  if (!/^[\p{L}\p{N}_-]+$/u.test(nickname) || withoutInvisible(nickname) !== nickname)
    return {code: 2, msg: '昵称不能包含特殊字符'};
  return isTaken(db, nickname, me) ? {code: 3, msg: '昵称已被使用'} : {code: 0, msg: ''};
}

export function requireValidNickname(db: Database, nickname: string, me?: Row<'_User'>) {
  const {code, msg} = checkNickname(db, nickname, me);
  if (code) fail(403, msg);
}

/** Returns the nickname, or undefined if it is taken or too long: signing up must not fail because of a nickname. */
export function nicknameIfUsable(db: Database, given = ''): string | undefined {
  const nickname = given.trim();
  const isFree = withoutInvisible(nickname) && !isTaken(db, nickname);
  return isFree && !isNicknameTooLong(nickname) ? nickname : undefined;
}
