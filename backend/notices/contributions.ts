import type {Database, Row} from '../database';
import {handIn, mayHandIn} from '../groups/homework';
import {metadataOf, place, withdraw} from '../groups/placing';
import {isPublic} from '../writing/access';
import {leadTo, mayPlace, refusalOf, type Target, targetOf} from '../writing/targets';
import {apply} from './applications';

/** Files homework in a class that its author belongs to, or in a corpus of it. */
function handInto(db: Database, feed: Row<'Feed'>, author: Row<'_User'>, {groupId, corpusId}: Target) {
  const group = db.get('Group', groupId);
  if (!group || !mayHandIn(db, author, group)) return;
  if (!corpusId) return void handIn(db, feed, group);
  const corpus = db.get('Corpus', corpusId);
  if (corpus?.active && corpus.group === groupId) handIn(db, feed, group, corpus.inbox);
}

/** Puts a public feed into a group, or asks those who run it. */
export function offer(db: Database, feed: Row<'Feed'>, by: Row<'_User'>, group: Row<'Group'>, isNew: boolean) {
  if (mayPlace(db, by, group, feed)) place(db, feed, group, by.objectId);
  // nobody decides about the texts of an activity: one that has ended takes no more
  else if (group.subType === 'activity') return;
  // what was refused is offered again by who chooses the group anew, not by every change
  else if (isNew || !metadataOf(db, feed.objectId, group.objectId)?.applyStatus) apply(db, feed, group, by.objectId);
}

/**
 * Brings homework to its classes, and a public feed to its targets and to the author's school; it leaves those that are
 * no longer named. Targets that `before` lacks are offered by whoever added them.
 */
export function contribute(db: Database, feed: Row<'Feed'>, before: string[], addedBy?: Row<'_User'>): void {
  const author = db.need('_User', feed.creator);
  const targets = feed.ctrbTags.map(targetOf);
  const named = new Set(targets.map(({groupId}) => groupId));
  for (const {groupId, isHomework} of before.map(targetOf)) {
    if (!isHomework && !named.has(groupId)) withdraw(db, feed.objectId, groupId);
  }
  for (const target of targets) if (target.isHomework) handInto(db, feed, author, target);
  if (!isPublic(feed)) return;
  for (const {groupId, isOpen, isHomework} of targets) {
    const group = db.get('Group', groupId);
    const isNew = !leadTo(before, groupId, isHomework);
    const by = (isNew && addedBy) || author;
    if (group && isOpen && !refusalOf(feed, group)) offer(db, feed, by, group, isNew);
  }
  // Who tells or calls others says whom.
  if (feed.category === 'noticeFeed' || feed.category === 'activityFeed') return;
  const campus = db.get('Group', db.get('UserDetail', author.detail)?.campus);
  // Everybody names his school himself, and might name a column.
  if (campus?.subType !== 'campus' || feed.anonymousFlag || feed.leftGroups?.includes(campus.objectId)) return;
  place(db, feed, campus, author.objectId);
}
