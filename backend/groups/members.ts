import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context, ReadContext} from '../context';
import type {Database, Row, Tables} from '../database';
import {fail} from '../errors';
import {sortHighestFirst, sortNewestFirst} from '../paging';
import {changeDetail} from '../people/details';
import {isUndecided, joinRequestOf} from './applications';
import './rows';
import {stageOf} from './stages';

type User = Row<'_User'> | undefined;
type Group = Row<'Group'>;
type Member = Row<'GroupMember'>;

export function requireGroup(db: Database, groupId: string, subType?: Group['subType']): Group {
  const group = db.get('Group', groupId);
  return group && (!subType || group.subType === subType)
    ? group
    : fail(ERROR_CODES.groupGone, '该群组不存在或已被删除');
}

export const membership = (db: Database, user: User, group: string) =>
  user && db.first('GroupMember', {user: user.objectId, group});

export const classesOf = (db: Database, user: string | undefined): Group[] =>
  db
    .getAll(
      'Group',
      db.find('GroupMember', {user}).map(({group}) => group),
    )
    .filter(({subType}) => subType === 'classSite');

export const groupsManagedBy = (db: Database, user: string): string[] =>
  db.find('GroupMember', {user, isAdmin: true}).map(({group}) => group);

/** Whether the user is the group's owner or an administrator, or a SuperAdmin. */
export const isManager = (db: Database, user: User, group: string): boolean =>
  user?.editorRole === 'SuperAdmin' || Boolean(membership(db, user, group)?.isAdmin);

/** Whether the reader is a member or manager of the group, and so may see what others may not. */
export const isInside = ({db, me}: ReadContext, group: string): boolean =>
  membership(db, me, group) !== undefined || isManager(db, me, group);

/** The name of a member in the group, only for readers inside it: in a class it is a student's real name. */
export const penNameIn = (reader: ReadContext, group: string, user: string): string | undefined =>
  isInside(reader, group) ? membership(reader.db, reader.db.get('_User', user), group)?.penName : undefined;

/** Whether the user may place, recommend and pin articles in the group. */
export const isGroupEditor = (db: Database, user: User, group: string): boolean =>
  isManager(db, user, group) || Boolean(membership(db, user, group)?.isEditor);

export function requireManager({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = requireGroup(db, groupId);
  return isManager(db, me, groupId) ? group : fail(403);
}

/** Returns the group; refuses callers who are neither its owner nor a SuperAdmin. */
export function requireOwner({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = requireGroup(db, groupId);
  return me.editorRole === 'SuperAdmin' || membership(db, me, groupId)?.isOwner ? group : fail(403);
}

/** Returns the group; refuses callers who are neither its editors nor its managers. */
export function requireEditor({db, requireMe}: Context, groupId: string): Group {
  const me = requireMe();
  const group = requireGroup(db, groupId);
  return isGroupEditor(db, me, groupId) ? group : fail(403);
}

/** Members and followers together, each once. */
export const membersAndFollowersOf = (db: Database, group: string): string[] => [
  ...new Set([...db.find('GroupMember', {group}), ...db.find('GroupFollow', {group})].map(({user}) => user)),
];

/** The users of a school, or the members of any other group. */
export const memberIdsOf = (db: Database, {objectId, subType}: Group): string[] =>
  subType === 'campus'
    ? db.find('UserDetail', {campus: objectId}).flatMap(({userId}) => userId ?? [])
    : db.find('GroupMember', {group: objectId}).map(({user}) => user);

/** The owner first, then administrators, then the newest members. */
export const sortMembers = (members: Member[]): Member[] =>
  sortHighestFirst(sortNewestFirst(members), ({isOwner, isAdmin}) => (isOwner ? 2 : isAdmin ? 1 : 0));

/** Updates `UserDetail.group`: the classes to which the user belongs, and the other groups that the user edits. */
function updateGroupsInDetail(db: Database, {objectId: group, subType}: Group, user: string) {
  const detail = db.getOrThrow('UserDetail', db.getOrThrow('_User', user).detail);
  const member = db.first('GroupMember', {user, group});
  const isListed = member && (member.isEditor || subType === 'classSite');
  if (detail.group.includes(group) === Boolean(isListed)) return;
  const others = detail.group.filter(id => id !== group);
  db.update('UserDetail', detail.objectId, {group: isListed ? [...others, group] : others});
}

/** Copies a class's school, and for students its stage, to a `UserDetail` without a school. */
export function copySchoolToDetail(db: Database, {campus: school, schoolCode, grade}: Group, detail: string) {
  const before = db.getOrThrow('UserDetail', detail);
  if (!school || before.school) return;
  const campus = db.first('Group', {schoolCode, subType: 'campus'})?.objectId;
  // teachers have no grade
  const isPupil = db.get('_User', before.userId)?.type === 'normal';
  changeDetail(db, detail, {school, schoolCode, campus, grade: before.grade || (isPupil ? stageOf(grade) : undefined)});
}

const NO_ROLE = {isOwner: false, isAdmin: false, isEditor: false};

/**
 * Makes these users members. New conditions must be checked for all users before the first change, so that either all
 * join or none. `changeUser` must also check conditions on a user's type, because the type can change later.
 */
export function addMembers(
  db: Database,
  group: Group,
  users: string[],
  role: Partial<typeof NO_ROLE> = {},
  createdAt?: string,
) {
  const newcomers = users.filter(user => !db.first('GroupMember', {user, group: group.objectId}));
  for (const user of newcomers) {
    db.create('GroupMember', {group: group.objectId, user, ...NO_ROLE, ...role, ...(createdAt && {createdAt})});
    updateGroupsInDetail(db, group, user);
    const {type, detail} = db.getOrThrow('_User', user);
    // parents and others don't belong to the school
    if (group.subType === 'classSite' && (type === 'normal' || type === 'teacher'))
      copySchoolToDetail(db, group, detail);
    // joining in any way also settles a pending request
    const request = joinRequestOf(db, group.objectId, user);
    if (isUndecided(db, request)) {
      const approveTime = createdAt ?? new Date().toISOString();
      db.update('StatusMetadata', request!.metadata!, {applyStatus: 'approved', approveTime});
    }
  }
}

/** Changes the roles of users in a group, and makes them members if they aren't yet. */
export function updateMembership(
  db: Database,
  group: Group,
  users: string[],
  role: Partial<Pick<Tables['GroupMember'], 'isAdmin' | 'isEditor'>>,
): Member[] {
  addMembers(db, group, users, role);
  return users.map(user => {
    const member = db.update('GroupMember', db.first('GroupMember', {user, group: group.objectId})!.objectId, role);
    updateGroupsInDetail(db, group, user);
    return member;
  });
}

/** Ends a membership; the member's articles stay in the group. */
export function removeMember(db: Database, group: Group, user: string) {
  db.removeAll('GroupMember', {user, group: group.objectId});
  if (db.get('Group', group.objectId)?.siteStarMem === user) {
    db.update('Group', group.objectId, {siteStarMem: undefined});
  }
  updateGroupsInDetail(db, group, user);
}
