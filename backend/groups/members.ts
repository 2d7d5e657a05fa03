import {REFUSALS} from '@/packages/common/contract/refusals';
import type {Context, Reader} from '../context';
import type {Database, Row, Tables} from '../database';
import {fail} from '../errors';
import {byHighest, newestFirst} from '../paging';
import {changeDetail} from '../people/details';
import {isOpen, joinRequestOf} from './applications';
import './rows';
import {stageOf} from './stages';

type User = Row<'_User'> | undefined;
type Group = Row<'Group'>;
type Member = Row<'GroupMember'>;

/** The group; one of another kind than asked for is none. */
export function needGroup(db: Database, groupId: string, subType?: Group['subType']): Group {
  const group = db.get('Group', groupId);
  return group && (!subType || group.subType === subType) ? group : fail(REFUSALS.groupGone, '该群组不存在或已被删除');
}

export const membership = (db: Database, user: User, group: string) =>
  user && db.first('GroupMember', {user: user.objectId, group});

/** The classes that somebody belongs to. */
export const classesOf = (db: Database, user: string | undefined): Group[] =>
  db
    .getAll(
      'Group',
      db.find('GroupMember', {user}).map(({group}) => group),
    )
    .filter(({subType}) => subType === 'classSite');

/** The groups that somebody runs. */
export const groupsRunBy = (db: Database, user: string): string[] =>
  db.find('GroupMember', {user, isAdmin: true}).map(({group}) => group);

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

/** The people of a school, or the members of another group. */
export const belongingTo = (db: Database, {objectId, subType}: Group): string[] =>
  subType === 'campus'
    ? db.find('UserDetail', {campus: objectId}).flatMap(({userId}) => userId ?? [])
    : db.find('GroupMember', {group: objectId}).map(({user}) => user);

/** Owner, admins, then the newest. */
export const ranked = (members: Member[]): Member[] =>
  byHighest(newestFirst(members), ({isOwner, isAdmin}) => (isOwner ? 2 : isAdmin ? 1 : 0));

/** His detail lists the groups that he runs and the classes that he belongs to. */
function listInDetail(db: Database, {objectId: group, subType}: Group, user: string) {
  const detail = db.need('UserDetail', db.need('_User', user).detail);
  const member = db.first('GroupMember', {user, group});
  const isListed = member && (member.isEditor || subType === 'classSite');
  if (detail.group.includes(group) === Boolean(isListed)) return;
  const others = detail.group.filter(id => id !== group);
  db.update('UserDetail', detail.objectId, {group: isListed ? [...others, group] : others});
}

/** Writes the school of a class, and a pupil's stage, into a detail that names no school. */
export function enterSchool(db: Database, {campus: school, schoolCode, grade}: Group, detail: string) {
  const before = db.need('UserDetail', detail);
  if (!school || before.school) return;
  const campus = db.first('Group', {schoolCode, subType: 'campus'})?.objectId;
  // teachers are in no grade, and a club says nothing of it
  const isPupil = db.get('_User', before.userId)?.type === 'normal';
  changeDetail(db, detail, {school, schoolCode, campus, grade: before.grade || (isPupil ? stageOf(grade) : undefined)});
}

const PLAIN = {isOwner: false, isAdmin: false, isEditor: false};

/**
 * The one way into a group, for all of them or for none: a rule about who gets in refuses here, before the first is. One
 * about what members are must hold in `changeUser`, too.
 */
export function join(
  db: Database,
  group: Group,
  users: string[],
  part: Partial<typeof PLAIN> = {},
  createdAt?: string,
) {
  const newcomers = users.filter(user => !db.first('GroupMember', {user, group: group.objectId}));
  for (const user of newcomers) {
    db.create('GroupMember', {group: group.objectId, user, ...PLAIN, ...part, ...(createdAt && {createdAt})});
    listInDetail(db, group, user);
    const {type, detail} = db.need('_User', user);
    // parents and others don't go to school there
    if (group.subType === 'classSite' && (type === 'normal' || type === 'teacher')) enterSchool(db, group, detail);
    // whoever is in doesn't wait any more, whichever way he came
    const request = joinRequestOf(db, group.objectId, user);
    if (isOpen(db, request)) {
      const approveTime = createdAt ?? new Date().toISOString();
      db.update('StatusMetadata', request!.metadata!, {applyStatus: 'approved', approveTime});
    }
  }
}

/** What people may do in a group; makes the memberships that are missing. */
export function changePart(
  db: Database,
  group: Group,
  users: string[],
  part: Partial<Pick<Tables['GroupMember'], 'isAdmin' | 'isEditor'>>,
): Member[] {
  join(db, group, users, part);
  return users.map(user => {
    const member = db.update('GroupMember', db.first('GroupMember', {user, group: group.objectId})!.objectId, part);
    listInDetail(db, group, user);
    return member;
  });
}

/** Ends a membership; the articles stay. */
export function leave(db: Database, group: Group, user: string) {
  db.removeAll('GroupMember', {user, group: group.objectId});
  if (db.get('Group', group.objectId)?.siteStarMem === user) {
    db.update('Group', group.objectId, {siteStarMem: undefined});
  }
  listInDetail(db, group, user);
}
