import {REFUSALS} from '@/packages/common/contract/refusals';
import {lookUp} from '@/packages/common/lookUp';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {handIn, mayHandIn} from '../groups/homework';
import {belongingTo} from '../groups/members';
import {isTelling, metadataOf, place, placementIn, withdraw} from '../groups/placing';
import {feedLink, groupLink} from '../links';
import {distinct} from '../paging';
import {isPublic} from '../writing/access';
import {isForMessages} from '../writing/activities';
import {isClosed, leadTo, mayPlace, noteLeft, refusalOf, type Target, targetOf} from '../writing/targets';
import {post} from '../writing/timeline';
import {apply} from './applications';
import {heardOf, notifyOfGroup} from './notices';

/** Why a class, or a corpus of it, doesn't take somebody's homework, in a sentence for people. */
function homeworkRefusal(db: Database, author: Row<'_User'>, {groupId, corpusId}: Target): string | undefined {
  const group = db.get('Group', groupId);
  if (!group) return '该群组不存在或已被删除';
  if (!mayHandIn(db, author, group)) return '需要加入班级才可以交作业哟！';
  const corpus = db.get('Corpus', corpusId);
  return corpusId && !(corpus?.active && corpus.group === groupId) ? '该文集不存在或已被删除' : undefined;
}

/**
 * Refuses a text that is to be handed in where nobody would get it. What was handed in before stays so, whatever has
 * become of its class; where a draft was to go doesn't count.
 */
export function requireHomeworkTaken(db: Database, author: Row<'_User'>, ctrbTags: string[], held?: Row<'Feed'>) {
  const published = held?.article ? held : undefined;
  const corpora = published?.ctrbTags.map(tag => targetOf(tag).corpusId);
  for (const target of ctrbTags.map(targetOf)) {
    const {isHomework, groupId, corpusId} = target;
    const isNew = isHomework && !(corpusId ? corpora?.includes(corpusId) : published?.homeworkOwners.includes(groupId));
    const refusal = isNew && homeworkRefusal(db, author, target);
    if (refusal) fail(REFUSALS.contribution, refusal);
  }
}

/** Refuses to make a text public for a contest that takes it no more: it could never be private again. */
export function requireContestsRunning(db: Database, author: Row<'_User'>, ctrbTags: string[], held?: Row<'Feed'>) {
  if (held && isPublic(held)) return;
  for (const {kind, groupId} of ctrbTags.map(targetOf)) {
    if (kind !== 'activity') continue;
    const group = db.get('Group', groupId);
    if (group && !isForMessages(group) && mayPlace(db, author, group, {category: 'originalFeed'})) continue;
    // what became private and public again is still in its old contests
    const isThere = held && placementIn(db, held.objectId, groupId);
    if (!isThere) fail(REFUSALS.contribution, '活动已结束，请取消该活动后再发布');
  }
}

/** Files homework in its class, and in the corpus that it names, unless it can't take it any more. */
function handInto(db: Database, feed: Row<'Feed'>, author: Row<'_User'>, target: Target) {
  if (homeworkRefusal(db, author, target)) return;
  const group = db.need('Group', target.groupId);
  handIn(db, feed, group);
  const corpus = db.get('Corpus', target.corpusId);
  if (corpus) handIn(db, feed, group, corpus.inbox);
}

/** What the people of a class or a school hear of. */
const BROADCASTS = {noticeFeed: '发布了公告', activityFeed: '发布了活动'};

interface Taking {
  /** Who decides, when that isn't the contributor; and his word about it. */
  by?: Row<'_User'>;
  content?: string;
  createdAt?: string;
}

/**
 * Puts a feed into a group, and tells whom it concerns: the author and the contributor, when somebody else did it; the
 * followers of a column; of a notice or a contest the people of the class or school. Twice changes nothing.
 */
export function takeIn(
  db: Database,
  feed: Row<'Feed'>,
  group: Row<'Group'>,
  contributor: string,
  {by: me = db.need('_User', contributor), content, createdAt}: Taking = {},
): Row<'Status'> {
  const {objectId, subType, abstUser} = group;
  const held = placementIn(db, feed.objectId, objectId);
  if (held) return held;
  const placed = place(db, feed, group, contributor, createdAt ? {createdAt} : {});
  const writers = distinct([contributor, feed.creator]);
  const taken = [groupLink(group), '收录了你的文章', feedLink(feed)];
  notifyOfGroup({db, me}, group, 'CONTRIBUTION_APPLICATION_APPROVED', taken, {to: writers, content, createdAt});
  const news = {content: feed.objectId, type: 'contributeAndRepostFeed', group: objectId} as const;
  if (subType === 'interest' && isPublic(feed) && !db.first('Status', news)) {
    post(db, news.type, news.content, abstUser, {group: objectId, createdAt});
  }
  const words = lookUp(BROADCASTS, feed.category);
  // what is for the whole platform everybody finds anyway
  if (words && !feed.isGlobal && (subType === 'classSite' || subType === 'campus')) {
    // it may name a class and its school, or come back to one
    const known = new Set([...writers, ...heardOf(db, 'GROUP_BROADCAST_SPECIAL', feed.objectId)]);
    const to = belongingTo(db, group).filter(user => !known.has(user));
    notifyOfGroup({db, me}, group, 'GROUP_BROADCAST_SPECIAL', [groupLink(group), words, feedLink(feed)], {
      to,
      createdAt,
    });
  }
  return placed;
}

/** Puts a public feed into a group, or asks those who run it. */
export function offer(db: Database, feed: Row<'Feed'>, by: Row<'_User'>, group: Row<'Group'>, isNew: boolean) {
  if (mayPlace(db, by, group, feed)) takeIn(db, feed, group, by.objectId);
  // nobody decides about the texts of an activity: one that has ended takes no more, nor does a class that one has left
  else if (group.subType === 'activity' || (group.subType === 'classSite' && !mayHandIn(db, by, group))) return;
  // its name may have come into a draft before
  else if (isClosed(group)) return;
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
    if (isHomework || named.has(groupId)) continue;
    withdraw(db, feed.objectId, groupId);
    const kind = db.get('Group', groupId)?.subType;
    // some columns choose by themselves what they take; what was told a class isn't for others now
    if ((kind === 'interest' && !isTelling(feed)) || (kind === 'classSite' && feed.category === 'noticeFeed')) {
      noteLeft(db, feed.objectId, groupId);
    }
  }
  for (const target of targets) if (target.isHomework) handInto(db, feed, author, target);
  if (!isPublic(feed)) return;
  for (const {groupId, isOpen, isHomework} of targets) {
    const group = db.get('Group', groupId);
    const isNew = !leadTo(before, groupId, isHomework);
    // handed in it stays, also where the page of the class has given it back
    if (isHomework && !isNew && feed.leftGroups?.includes(groupId)) continue;
    const by = (isNew && addedBy) || author;
    if (group && isOpen && !refusalOf(feed, group)) offer(db, feed, by, group, isNew);
  }
  // who tells or calls others says whom
  if (isTelling(feed)) return;
  const campus = db.get('Group', db.get('UserDetail', author.detail)?.campus);
  // Everybody names his school himself, and might name a column.
  if (campus?.subType !== 'campus' || feed.anonymousFlag || feed.leftGroups?.includes(campus.objectId)) return;
  place(db, feed, campus, author.objectId);
}
