import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {apply} from '../groups/applications';
import {handIn} from '../groups/homework';
import {isGroupEditor, membership} from '../groups/members';
import {metadataOf, place, withdraw} from '../groups/placing';
import {isPublic} from './access';

interface Target {
  kind: string;
  groupId: string;
  corpusId?: string;
  isOpen: boolean;
  isHomework: boolean;
}

/** Reads `kind_id_flag_name`; a corpus is named with its group as `corpus:group`. */
export function targetOf(ctrbTag: string): Target {
  const [kind, id = '', flag] = ctrbTag.split('_');
  const [groupId = '', corpusId] = id.split(':').reverse();
  return {
    kind: kind.replace(':homework', ''),
    groupId,
    corpusId,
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
export function mayPlace(db: Database, user: Row<'_User'>, group: Row<'Group'>): boolean {
  const {objectId, subType, status, takesUnreviewed} = group;
  if (isGroupEditor(db, user, objectId)) return true;
  if (subType === 'classSite') return Boolean(membership(db, user, objectId));
  return (subType === 'activity' && status === 'activated') || (subType === 'plate' && Boolean(takesUnreviewed));
}

/** Why a group never takes this feed, in a sentence for people. */
export function refusalOf(feed: Row<'Feed'>, {subType}: Row<'Group'>): string | undefined {
  if (!isPublic(feed)) return '只能投稿已公开的文章';
  const isStrict = subType === 'interest' || subType === 'activity';
  return isStrict && (feed.category === 'activityFeed' || feed.active === 2) ? '这篇文章不能投稿到这里' : undefined;
}

/** Notes where a feed was contributed, as its next change has to name it. */
export function addTarget({db}: Reader, feed: Row<'Feed'>, {objectId, subType, name}: Row<'Group'>) {
  const others = feed.ctrbTags.filter(tag => targetOf(tag).isHomework || targetOf(tag).groupId !== objectId);
  db.update('Feed', feed.objectId, {ctrbTags: [...others, `${subType}_${objectId}_1_${name}`]});
}

/** Without it, the next change doesn't bring the feed back. */
export const removeTarget = ({db}: Reader, {objectId, ctrbTags}: Row<'Feed'>, groupId: string) =>
  db.update('Feed', objectId, {ctrbTags: ctrbTags.filter(tag => targetOf(tag).groupId !== groupId)});

/** Files homework in a class that its author belongs to, or in a corpus of it. */
function handInto(db: Database, feed: Row<'Feed'>, author: Row<'_User'>, {groupId, corpusId}: Target) {
  const group = db.get('Group', groupId);
  if (group?.subType !== 'classSite' || !membership(db, author, groupId)) return;
  if (!corpusId) return void handIn(db, feed, group);
  const corpus = db.get('Corpus', corpusId);
  if (corpus?.active && corpus.group === groupId) handIn(db, feed, group, corpus.inbox);
}

/** Brings homework to its classes, and a public feed to its targets and to the author's school; it leaves those that are no longer named. */
export function contribute(db: Database, feed: Row<'Feed'>, before: string[]): void {
  const author = db.need('_User', feed.creator);
  const targets = feed.ctrbTags.map(targetOf);
  const named = new Set(targets.map(({groupId}) => groupId));
  for (const {groupId, isHomework} of before.map(targetOf)) {
    if (!isHomework && !named.has(groupId)) withdraw(db, feed.objectId, groupId);
  }
  for (const target of targets) if (target.isHomework) handInto(db, feed, author, target);
  if (!isPublic(feed)) return;
  for (const {groupId, isOpen} of targets) {
    const group = db.get('Group', groupId);
    if (!group || !isOpen || refusalOf(feed, group)) continue;
    if (mayPlace(db, author, group)) place(db, feed, group, author.objectId);
    // nobody decides about the texts of an activity: one that has ended takes no more
    else if (group.subType === 'activity') continue;
    // what was refused isn't offered again by every change
    else if (!metadataOf(db, feed.objectId, groupId)?.applyStatus) apply(db, feed, group, author.objectId);
  }
  const campus = db.get('Group', db.get('UserDetail', author.detail)?.campus);
  // Everybody names his school himself, and might name a column.
  if (campus?.subType === 'campus' && !feed.anonymousFlag) place(db, feed, campus, author.objectId);
}
