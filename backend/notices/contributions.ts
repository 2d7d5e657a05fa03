import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {handIn, mayHandIn} from '../groups/homework';
import {memberIdsOf} from '../groups/members';
import {isNoticeOrActivity, metadataOf, place, placementIn, withdraw} from '../groups/placements';
import {feedLink, groupLink} from '../links';
import {distinct} from '../paging';
import {isPublic} from '../writing/access';
import {isForShortComments} from '../writing/activities';
import {
  contributionRefusal,
  hasTarget,
  isClosedColumn,
  mayPlace,
  parseTarget,
  rememberRemoval,
  type Target,
} from '../writing/targets';
import {postTimelineEntry} from '../writing/timeline';
import {applyToContribute} from './applications';
import {notifiedUsers, notifyOfGroupEvent} from './notices';

/** Returns the text that tells the author why a class or its set can't accept the homework. */
function homeworkRefusal(db: Database, author: Row<'_User'>, {groupId, corpusId}: Target): string | undefined {
  const group = db.get('Group', groupId);
  if (!group) return '该群组不存在或已被删除';
  if (!mayHandIn(db, author, group)) return '需要加入班级才可以交作业哟！';
  const corpus = db.get('Corpus', corpusId);
  return corpusId && !(corpus?.active && corpus.group === groupId) ? '该文集不存在或已被删除' : undefined;
}

/**
 * Refuses to publish an article as homework for a class or set that can't accept it. Targets of the version that is
 * already published aren't checked: the article stays handed in, even if its class is gone.
 */
export function requireHomeworkAllowed(db: Database, author: Row<'_User'>, ctrbTags: string[], held?: Row<'Feed'>) {
  const published = held?.article ? held : undefined;
  const corpora = published?.ctrbTags.map(tag => parseTarget(tag).corpusId);
  for (const target of ctrbTags.map(parseTarget)) {
    const {isHomework, groupId, corpusId} = target;
    const isNew = isHomework && !(corpusId ? corpora?.includes(corpusId) : published?.homeworkOwners.includes(groupId));
    const refusal = isNew && homeworkRefusal(db, author, target);
    if (refusal) fail(ERROR_CODES.contribution, refusal);
  }
}

/** Refuses to publish an article for an activity that has ended: a public article can't be made private again. */
export function requireContestsRunning(db: Database, author: Row<'_User'>, ctrbTags: string[], held?: Row<'Feed'>) {
  if (held && isPublic(held)) return;
  for (const {kind, groupId} of ctrbTags.map(parseTarget)) {
    if (kind !== 'activity') continue;
    const group = db.get('Group', groupId);
    if (group && !isForShortComments(group) && mayPlace(db, author, group, {category: 'originalFeed'})) continue;
    // an article that is in the activity already may stay there after the end
    const isThere = held && placementIn(db, held.objectId, groupId);
    if (!isThere) fail(ERROR_CODES.contribution, '活动已结束，请取消该活动后再发布');
  }
}

/** Hands in an article to its class, and to the set that the target names, if they can still accept it. */
function handInto(db: Database, feed: Row<'Feed'>, author: Row<'_User'>, target: Target) {
  if (homeworkRefusal(db, author, target)) return;
  const group = db.getOrThrow('Group', target.groupId);
  handIn(db, feed, group);
  const corpus = db.get('Corpus', target.corpusId);
  if (corpus) handIn(db, feed, group, corpus.inbox);
}

/** All members of a class or school are notified of notices and activities, with these words. */
const BROADCASTS = {noticeFeed: '发布了公告', activityFeed: '发布了活动'};

interface PlacementOptions {
  /** The user who approved the article, if not the contributor. */
  by?: Row<'_User'>;
  content?: string;
  createdAt?: string;
}

/**
 * Places an article in a group, and notifies author and contributor (except the user who did it). If the group is a
 * column, its followers see the article on their timelines. If the article is a notice or an activity, all members of a
 * class or school are notified. A second call changes nothing.
 */
export function placeAndNotify(
  db: Database,
  feed: Row<'Feed'>,
  group: Row<'Group'>,
  contributor: string,
  {by: me = db.getOrThrow('_User', contributor), content, createdAt}: PlacementOptions = {},
): Row<'Status'> {
  const {objectId, subType, abstUser} = group;
  const held = placementIn(db, feed.objectId, objectId);
  if (held) return held;
  const placed = place(db, feed, group, contributor, createdAt ? {createdAt} : {});
  const writers = distinct([contributor, feed.creator]);
  const taken = [groupLink(group), '收录了你的文章', feedLink(feed)];
  notifyOfGroupEvent({db, me}, group, 'CONTRIBUTION_APPLICATION_APPROVED', taken, {to: writers, content, createdAt});
  const news = {content: feed.objectId, type: 'contributeAndRepostFeed', group: objectId} as const;
  if (subType === 'interest' && isPublic(feed) && !db.first('Status', news)) {
    postTimelineEntry(db, news.type, news.content, abstUser, {group: objectId, createdAt});
  }
  const words = getOwnValue(BROADCASTS, feed.category);
  // everybody sees an announcement for the whole platform anyway
  if (words && !feed.isGlobal && (subType === 'classSite' || subType === 'campus')) {
    // don't notify users twice: the article can be in a class and its school, or return to a group
    const known = new Set([...writers, ...notifiedUsers(db, 'GROUP_BROADCAST_SPECIAL', feed.objectId)]);
    const to = memberIdsOf(db, group).filter(user => !known.has(user));
    notifyOfGroupEvent({db, me}, group, 'GROUP_BROADCAST_SPECIAL', [groupLink(group), words, feedLink(feed)], {
      to,
      createdAt,
    });
  }
  return placed;
}

/** Places a public article in a group, or asks the group's managers to accept it. */
export function placeOrRequest(db: Database, feed: Row<'Feed'>, by: Row<'_User'>, group: Row<'Group'>, isNew: boolean) {
  if (mayPlace(db, by, group, feed)) placeAndNotify(db, feed, group, by.objectId);
  // no request to an activity, where nobody decides about requests, or to a class that the author has left
  else if (group.subType === 'activity' || (group.subType === 'classSite' && !mayHandIn(db, by, group))) return;
  // the column may have stopped accepting articles since the author chose it in the draft
  else if (isClosedColumn(group)) return;
  // after a refusal, only choosing the group again sends another request, not every change of the article
  else if (isNew || !metadataOf(db, feed.objectId, group.objectId)?.applyStatus)
    applyToContribute(db, feed, group, by.objectId);
}

/**
 * Places an article in the groups that its `ctrbTags` name, or asks their managers to accept it. Removes it from groups
 * that only `before` names. Also hands in homework, and places public articles in the author's school. `addedBy` is the
 * user who has added the new groups, if not the author.
 */
export function updatePlacements(db: Database, feed: Row<'Feed'>, before: string[], addedBy?: Row<'_User'>): void {
  const author = db.getOrThrow('_User', feed.creator);
  const targets = feed.ctrbTags.map(parseTarget);
  const named = new Set(targets.map(({groupId}) => groupId));
  for (const {groupId, isHomework} of before.map(parseTarget)) {
    if (isHomework || named.has(groupId)) continue;
    withdraw(db, feed.objectId, groupId);
    const kind = db.get('Group', groupId)?.subType;
    // without `rememberRemoval`, the weekly column would add the article again, and timelines would show a notice that was
    // only meant for its classes
    if (
      (kind === 'interest' && !isNoticeOrActivity(feed)) ||
      (kind === 'classSite' && feed.category === 'noticeFeed')
    ) {
      rememberRemoval(db, feed.objectId, groupId);
    }
  }
  for (const target of targets) if (target.isHomework) handInto(db, feed, author, target);
  if (!isPublic(feed)) return;
  for (const {groupId, isOpen, isHomework} of targets) {
    const group = db.get('Group', groupId);
    const isNew = !hasTarget(before, groupId, isHomework);
    // homework that the class has removed from its page stays handed in, but doesn't return to the page
    if (isHomework && !isNew && feed.leftGroups?.includes(groupId)) continue;
    const by = (isNew && addedBy) || author;
    if (group && isOpen && !contributionRefusal(feed, group)) placeOrRequest(db, feed, by, group, isNew);
  }
  // notices and activities go only to the groups that they name
  if (isNoticeOrActivity(feed)) return;
  const campus = db.get('Group', db.get('UserDetail', author.detail)?.campus);
  // users can set `campus` themselves, even to the id of a column
  if (campus?.subType !== 'campus' || feed.anonymousFlag || feed.leftGroups?.includes(campus.objectId)) return;
  place(db, feed, campus, author.objectId);
}
