import {INVITE_CODE_LENGTHS} from '@/packages/common/contract/invites';
import type {UserDetailFields, UserType} from '@/packages/common/contract/shapes';
import type {Database, Row, Stored, Tables} from '../database';
import {fail} from '../errors';
import {newId} from '../ids';
import {newInviteCode} from './inviteCodes';
import {rewardInvite} from './invites';
import {requireValidNickname} from './nicknames';
import {defaultPasswordHash} from './passwords';
import {consumePhoneProof} from './smsCodes';
import './rows';

type UserFields = Tables['_User'];
export type NewUser = Pick<UserFields, 'username'> & Partial<UserFields & Stored>;

export function createUser(db: Database, {detail, nickname, ...fields}: NewUser): Row<'_User'> {
  refuseTaken(db, fields);
  refuseForeignUsername(fields);
  const objectId = fields.objectId ?? newId();
  return db.create('_User', {
    nickname: nickname ?? `用户${objectId.slice(-4)}`,
    gender: 1,
    type: 'normal',
    editorRole: 'Level0',
    ...fields,
    objectId,
    detail: detailForAccount(db, objectId, detail),
  });
}

/**
 * Returns the id of the account's `UserDetail`. The client library stores it before the account and sends its `id`;
 * otherwise it is created here.
 */
function detailForAccount(db: Database, userId: string, id?: string): string {
  const stored = id ? db.getOrThrow('UserDetail', id) : createDetail(db);
  if (stored.userId) fail(403);
  const inviteCode = newInviteCode(INVITE_CODE_LENGTHS.user, code => !!db.first('UserDetail', {inviteCode: code}));
  return db.update('UserDetail', stored.objectId, {userId, inviteCode}).objectId;
}

export const createDetail = (db: Database, fields: Partial<UserDetailFields & Stored> = {}) =>
  db.create('UserDetail', {group: [], teacherInfoFilled: false, ...fields});

/** False for the accounts of groups and of the system. */
export const isPerson = ({type}: Pick<UserFields, 'type'>) => !['abstract', 'sysAdmin', 'system'].includes(type);

const SELECTABLE_TYPES: UserType[] = ['normal', 'teacher', 'parent', 'other'];

type EditableField = 'username' | 'nickname' | 'avatar' | 'gender' | 'type' | 'mobilePhoneNumber' | 'email';

/**
 * Changes fields that users may edit themselves. A certified teacher stays a teacher. A new mobile number must be
 * verified already, and a new e-mail address is unverified until its link is opened.
 */
export function changeUser(
  db: Database,
  user: Row<'_User'>,
  {type, ...fields}: Partial<Pick<UserFields, EditableField>>,
): Row<'_User'> {
  refuseTaken(db, fields, user.objectId);
  const changed = {...user, ...fields};
  if (UNIQUE_FIELDS.some(([field]) => changed[field] !== user[field])) refuseForeignUsername(changed);
  if (changed.nickname !== user.nickname) requireValidNickname(db, changed.nickname, user);
  if (type && !SELECTABLE_TYPES.includes(type)) fail(403);
  const isCertified = db.get('UserDetail', user.detail)?.teacherIdentifiedStatus === 'review_passed';
  const {mobilePhoneNumber: phone, email} = changed;
  const isVerified = phone !== undefined && consumePhoneProof({db, me: user}, phone);
  if (phone !== user.mobilePhoneNumber && !isVerified) fail(603);
  const updated = db.update('_User', user.objectId, {
    ...fields,
    ...(type && !isCertified && {type}),
    ...(isVerified && {mobilePhoneVerified: true}),
    ...(isVerified && !user.password && {password: defaultPasswordHash()}),
    ...(email !== user.email && {emailVerified: false}),
  });
  if (isVerified) rewardInvite(db, user.objectId);
  return updated;
}

const UNIQUE_FIELDS = [
  ['username', 202],
  ['mobilePhoneNumber', 214],
  ['email', 203],
] as const;

/** Finds an account by name, number or e-mail address. Addresses ignore case, but an exact match comes first. */
export function accountNamed(db: Database, name: Partial<Pick<UserFields, (typeof UNIQUE_FIELDS)[number][0]>>) {
  const exact = db.first('_User', name);
  const [field, value] = Object.entries(name)[0] as [keyof typeof name, string?];
  if (exact || !value?.includes('@')) return exact;
  return db.first('_User', user => user[field]?.toLowerCase() === value.toLowerCase());
}

function refuseTaken(db: Database, fields: Partial<UserFields>, ownId?: string) {
  for (const [field, code] of UNIQUE_FIELDS) {
    const owner = fields[field] && accountNamed(db, {[field]: fields[field]});
    if (owner && owner.objectId !== ownId) fail(code);
  }
}

/**
 * Refuses a user name that looks like an e-mail address, a number or an id, but isn't the account's own: the owner of
 * that address or number couldn't sign up any more.
 */
function refuseForeignUsername({username = '', mobilePhoneNumber, email, objectId}: Partial<UserFields & Stored>) {
  if (username.includes('@') && username !== email) fail(403);
  if (/^\d+$/.test(username) && username !== mobilePhoneNumber) fail(403);
  // the system's own accounts have their id as user name
  if (/^[\da-f]{24}$/.test(username) && username !== objectId) fail(403);
}
