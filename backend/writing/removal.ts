import type {Database, Row, TableName} from '../database';
import {removeMember} from '../groups/members';
import {isNoticeOrActivity, withdraw} from '../groups/placements';
import {announcementOf, isBeyondClasses} from './activities';
import {removeComment} from './comments';
import {parseTarget, rememberRemoval} from './targets';

export function removeReview(db: Database, reviewId: string) {
  const {article, draft} = db.getOrThrow('Review', reviewId);
  for (const text of [article, draft]) if (text) db.remove('Article', text);
  for (const {objectId} of db.find('Comment', {parentId: reviewId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: reviewId});
  db.remove('Review', reviewId);
}

/** Deletes an article with everything that belongs to it. */
export function destroyFeed(db: Database, feedId: string) {
  const drafts = db.find('Status', {content: feedId}).flatMap(({draft}) => draft ?? []);
  for (const text of [...db.getOrThrow('Feed', feedId).articles, ...drafts]) db.remove('Article', text);
  for (const {objectId} of db.find('Review', {parent: feedId})) {
    removeReview(db, objectId);
  }
  for (const {objectId} of db.find('Comment', {parentId: feedId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: feedId});
  db.removeAll('LikeDetail', {feed: feedId});
  db.removeAll('Reward', {feed: feedId});
  db.removeAll('FeedFav', {feed: feedId});
  db.removeAll('FeedLock', {feed: feedId});
  db.removeAll('StatusMetadata', {contentId: feedId});
  db.removeAll('Status', {content: feedId});
  db.remove('Feed', feedId);
}

/** Deletes a group with everything that belongs to it. The articles stay with their authors. */
export function removeGroup(db: Database, group: Row<'Group'>) {
  const {objectId: id, abstUser} = group;
  for (const {user} of db.find('GroupMember', {group: id})) removeMember(db, group, user);
  for (const {objectId} of db.find('Comment', {parentId: id})) removeComment(db, objectId);
  // in every stored class, the rows that belong to a group have the group's id in `group`
  for (const className of Object.keys(db.dump()) as TableName[]) db.removeAll(className, {group: id} as object);
  db.removeAll('Status', ({owner, content}) => owner === abstUser || content === id);
  db.removeAll('StatusMetadata', {groupId: id});
  const isOfGroup = (ctrbTag: string) => parseTarget(ctrbTag).groupId === id;
  const isClass = group.subType === 'classSite';
  for (const feed of db.find('Feed', one => one.ctrbTags.some(isOfGroup) || Boolean(one.leftGroups?.includes(id)))) {
    const {objectId, relatedActivity, leftGroups} = feed;
    const changed = db.update('Feed', objectId, {
      ctrbTags: feed.ctrbTags.filter(tag => !isOfGroup(tag)),
      homeworkOwners: feed.homeworkOwners.filter(owner => owner !== id),
      leftGroups: isClass ? leftGroups : leftGroups?.filter(one => one !== id),
    });
    if (!isNoticeOrActivity(feed)) continue;
    // keep an activity for a deleted class closed to other users, and an activity that was also announced in a deleted
    // column open to everybody
    if (isClass) rememberRemoval(db, objectId, id);
    else if (relatedActivity && !isBeyondClasses(db, changed)) db.update('Feed', objectId, {isGlobal: true});
  }
  for (const {objectId} of db.find('UserDetail', {campus: id})) db.update('UserDetail', objectId, {campus: undefined});
  db.remove('Group', id);
}

/** Deletes an activity with its announcement. Contributed articles stay with their authors. */
export function removeActivity(db: Database, group: Row<'Group'>) {
  const announcement = announcementOf(db, group.objectId);
  if (announcement) {
    const {objectId, creator} = announcement;
    withdraw(db, objectId);
    db.removeAll('Status', {content: objectId, type: 'postFeed', source: creator});
    db.update('Feed', objectId, {active: 0, relatedActivity: undefined});
  }
  db.removeAll('ActivityJury', {group: group.objectId});
  removeGroup(db, group);
}
