import type {Database, Row} from '../database';
import {isGroupEditor, membership} from '../groups/members';
import {apply, place, withdraw} from '../groups/placing';
import {isPublic} from './access';

interface Target {
  kind: string;
  groupId: string;
  isOpen: boolean;
  isHomework: boolean;
}

/** Reads `kind_id_flag_name`; a corpus is named with its group as `corpus:group`. */
function targetOf(ctrbTag: string): Target {
  const [kind, id = '', flag] = ctrbTag.split('_');
  return {
    kind: kind.replace(':homework', ''),
    groupId: id.split(':').at(-1) ?? '',
    isOpen: flag === '1',
    isHomework: kind.endsWith(':homework'),
  };
}

/** Classes whose homework it is. */
export const homeworkOwners = (ctrbTags: string[]) => [
  ...new Set(
    ctrbTags
      .map(targetOf)
      .filter(({isHomework}) => isHomework)
      .map(({groupId}) => groupId),
  ),
];

/** Whether this person's articles stand in the group without anybody's consent. */
function mayPlace(db: Database, user: Row<'_User'>, group: Row<'Group'>): boolean {
  const {objectId, subType, status, takesUnreviewed} = group;
  if (isGroupEditor(db, user, objectId)) return true;
  if (subType === 'classSite') return Boolean(membership(db, user, objectId));
  return (subType === 'activity' && status === 'activated') || (subType === 'plate' && Boolean(takesUnreviewed));
}

/** Brings a public feed to its targets and to the author's school; it leaves those that are no longer named. */
export function contribute(db: Database, feed: Row<'Feed'>, before: string[]): void {
  const author = db.need('_User', feed.creator);
  const targets = feed.ctrbTags.map(targetOf);
  const named = new Set(targets.map(({groupId}) => groupId));
  for (const {groupId, isHomework} of before.map(targetOf)) {
    if (!isHomework && !named.has(groupId)) withdraw(db, feed.objectId, groupId);
  }
  if (!isPublic(feed)) return;
  for (const {groupId, isOpen} of targets) {
    const group = db.get('Group', groupId);
    if (!group || !isOpen) continue;
    if (mayPlace(db, author, group)) place(db, feed, group, author.objectId);
    else apply(db, feed, group, author.objectId);
  }
  const campus = db.get('Group', db.get('UserDetail', author.detail)?.campus);
  // Everybody names his school himself, and might name a column.
  if (campus?.subType === 'campus' && !feed.anonymousFlag) place(db, feed, campus, author.objectId);
}
