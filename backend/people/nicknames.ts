import {LONGEST} from '@/packages/common/contract/limits';
import type {Database, Row} from '../database';
import {fail} from '../errors';

export const isTooLong = (nickname: string) => [...nickname].length > LONGEST.nickname;

/** Some signs show nothing, letters among them: with one more, somebody else's name would look like one's own. */
const asSeen = (nickname: string) => nickname.replace(/[\p{Default_Ignorable_Code_Point}\s]/gu, '');

/** One sign can have several codes. */
export const asCompared = (nickname: string) => asSeen(nickname.normalize('NFKC'));

function isTaken(db: Database, nickname: string, me?: Row<'_User'>): boolean {
  const wanted = asCompared(nickname);
  // groups have accounts, too, and keep the names that they once had
  const isOther = ({objectId, type, nickname: other}: Row<'_User'>) =>
    objectId !== me?.objectId && type !== 'abstract' && asCompared(other) === wanted;
  return nickname !== me?.nickname && db.first('_User', isOther) !== undefined;
}

/** What speaks against a name; code 0 says nothing does. */
export function checkNickname(db: Database, nickname: string, me?: Row<'_User'>): {code: number; msg: string} {
  if (isTooLong(nickname)) return {code: 1, msg: `昵称不能超过${LONGEST.nickname}个字`};
  if (!/^[\p{L}\p{N}_-]+$/u.test(nickname) || asSeen(nickname) !== nickname)
    return {code: 2, msg: '昵称不能包含特殊字符'};
  return isTaken(db, nickname, me) ? {code: 3, msg: '昵称已被使用'} : {code: 0, msg: ''};
}

export function requireNickname(db: Database, nickname: string, me?: Row<'_User'>) {
  const {code, msg} = checkNickname(db, nickname, me);
  if (code) fail(403, msg);
}

/** The name that somebody has elsewhere, signs and all, if he can have it here: nobody is turned away for it. */
export function nicknameFromElsewhere(db: Database, given = ''): string | undefined {
  const nickname = given.trim();
  const isFree = asSeen(nickname) && !isTaken(db, nickname);
  return isFree && !isTooLong(nickname) ? nickname : undefined;
}
