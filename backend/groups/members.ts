import type {Context, Reader} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import './rows';

type User = Row<'_User'> | undefined;
type Group = Row<'Group'>;

const GONE = 2;

/** The group; one of another kind than asked for is none. */
export function needGroup(db: Database, groupId: string, subType?: Group['subType']): Group {
  const group = db.get('Group', groupId);
  return group && (!subType || group.subType === subType) ? group : fail(GONE, '该群组不存在或已被删除');
}

export const membership = (db: Database, user: User, group: string) =>
  user && db.first('GroupMember', {user: user.objectId, group});

/** Owner, admin, or one who may do everything. */
export const isManager = (db: Database, user: User, group: string): boolean =>
  user?.editorRole === 'SuperAdmin' || Boolean(membership(db, user, group)?.isAdmin);

/** Who is in the group, or runs it: what its people share isn't for others. */
export const isInside = ({db, me}: Reader, group: string): boolean =>
  membership(db, me, group) !== undefined || isManager(db, me, group);

/** What somebody is called there. In a class that is a pupil's real name. */
export const penNameIn = (reader: Reader, group: string, user: string): string | undefined =>
  isInside(reader, group) ? membership(reader.db, reader.db.get('_User', user), group)?.penName : undefined;

/** Managers and editors place and mark articles. */
export const isGroupEditor = (db: Database, user: User, group: string): boolean =>
  isManager(db, user, group) || Boolean(membership(db, user, group)?.isEditor);

/** The group, when the caller runs it. */
export function requireManager({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = needGroup(db, groupId);
  return isManager(db, me, groupId) ? group : fail(403);
}

/** The group, when the caller owns it or may do everything. */
export function requireOwner({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = needGroup(db, groupId);
  return me.editorRole === 'SuperAdmin' || membership(db, me, groupId)?.isOwner ? group : fail(403);
}

/** The group, when the caller may place and mark articles there. */
export function requireEditor({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = needGroup(db, groupId);
  return isGroupEditor(db, me, groupId) ? group : fail(403);
}

/** Members and followers together, each once. */
export const peopleOf = (db: Database, group: string): string[] => [
  ...new Set([...db.find('GroupMember', {group}), ...db.find('GroupFollow', {group})].map(({user}) => user)),
];
