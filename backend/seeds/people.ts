import type {EditorRole, UserDetailFields, UserType} from '@/packages/common/contract/shapes';
import type {Database} from '../database';
import {idFromName} from '../ids';
import {createDetail, createUser} from '../people/accounts';
import {hashPassword} from '../people/passwords';
import {pictureUrl} from '../pictures';
import {daysAgo, latest, sometimeSince} from '../times';

/** The password of all users in the sample data. */
export const PASSWORD = 'wexa1234';
const hashed = hashPassword(PASSWORD);

export interface Person extends Partial<UserDetailFields> {
  nickname: string;
  phone?: string;
  gender: 0 | 1;
  type?: UserType;
  editorRole?: EditorRole;
  /** How many days ago the person registered. */
  days?: number;
}

/** Creates a user with his details. The IDs are `idFromName(nickname)` and `idFromName('detail:' + nickname)`. */
export function createPerson(db: Database, {nickname, phone, gender, type, editorRole, days = 60, ...detail}: Person) {
  const createdAt = daysAgo(days);
  const {objectId} = createDetail(db, {...detail, objectId: idFromName(`detail:${nickname}`), createdAt});
  return createUser(db, {
    objectId: idFromName(nickname),
    createdAt,
    username: phone ?? nickname,
    password: hashed,
    nickname,
    gender,
    type: type ?? 'normal',
    editorRole: editorRole ?? 'Level0',
    avatar: pictureUrl(gender ? 'boy' : 'girl', nickname),
    registerFrom: 'web',
    detail: objectId,
    ...(phone && {mobilePhoneNumber: phone, mobilePhoneVerified: true}),
  });
}

/** Lets a user follow others, from a time when both had registered. */
export function follow(db: Database, follower: string, followees: string[]) {
  const {objectId: user, createdAt: came} = db.getOrThrow('_User', idFromName(follower));
  for (const {objectId: followee, nickname, createdAt} of db.getAll('_User', followees.map(idFromName))) {
    const followed = sometimeSince(latest([came, createdAt]), follower + nickname);
    db.create('Follow', {follower: user, followee, createdAt: followed});
  }
}
