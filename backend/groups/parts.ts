import type {Database, Row, Tables} from '../database';
import {byHighest, newestFirst} from '../paging';
import {join} from './create';

type Group = Row<'Group'>;
type Member = Row<'GroupMember'>;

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

/** What somebody may do in a group; makes the membership when it is missing. */
export function changePart(
  db: Database,
  group: Group,
  user: string,
  part: Partial<Pick<Tables['GroupMember'], 'isAdmin' | 'isEditor'>>,
): Member {
  const held = db.first('GroupMember', {user, group: group.objectId});
  if (held) db.update('GroupMember', held.objectId, part);
  else join(db, group, user, part);
  listInDetail(db, group, user);
  return db.first('GroupMember', {user, group: group.objectId})!;
}

/** Ends a membership; the articles stay. */
export function leave(db: Database, group: Group, user: string) {
  db.removeAll('GroupMember', {user, group: group.objectId});
  if (db.get('Group', group.objectId)?.siteStarMem === user) {
    db.update('Group', group.objectId, {siteStarMem: undefined});
  }
  listInDetail(db, group, user);
}
