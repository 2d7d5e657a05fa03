import type {Database, Row} from '../database';
import './rows';

type User = Row<'_User'> | undefined;

export const membership = (db: Database, user: User, group: string) =>
  user && db.first('GroupMember', {user: user.objectId, group});

/** Owner, admin, or one who may do everything. */
export const isManager = (db: Database, user: User, group: string): boolean =>
  user?.editorRole === 'SuperAdmin' || Boolean(membership(db, user, group)?.isAdmin);

/** Managers and editors place and mark articles. */
export const isGroupEditor = (db: Database, user: User, group: string): boolean =>
  isManager(db, user, group) || Boolean(membership(db, user, group)?.isEditor);

/** Members and followers together, each once. */
export const peopleOf = (db: Database, group: string): string[] => [
  ...new Set([...db.find('GroupMember', {group}), ...db.find('GroupFollow', {group})].map(({user}) => user)),
];
