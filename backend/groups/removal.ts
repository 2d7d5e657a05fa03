import type {ClassName, Database, Row} from '../database';
import {removeComment} from '../writing/comments';
import {targetOf} from '../writing/targets';
import {leave} from './parts';

/** A group with everything that hangs on it; the articles stay with their authors. */
export function removeGroup(db: Database, group: Row<'Group'>) {
  const {objectId: id, abstUser} = group;
  for (const {user} of db.find('GroupMember', {group: id})) leave(db, group, user);
  for (const {objectId} of db.find('Comment', {parentId: id})) removeComment(db, objectId);
  // whatever belongs to a group names it so
  for (const className of Object.keys(db.dump()) as ClassName[]) db.removeAll(className, {group: id} as object);
  db.removeAll('Status', ({owner, content}) => owner === abstUser || content === id);
  db.removeAll('StatusMetadata', {groupId: id});
  const isOfGroup = (ctrbTag: string) => targetOf(ctrbTag).groupId === id;
  for (const {objectId, ctrbTags, homeworkOwners} of db.find('Feed', feed => feed.ctrbTags.some(isOfGroup))) {
    db.update('Feed', objectId, {
      ctrbTags: ctrbTags.filter(tag => !isOfGroup(tag)),
      homeworkOwners: homeworkOwners.filter(owner => owner !== id),
    });
  }
  for (const {objectId} of db.find('UserDetail', {campus: id})) db.update('UserDetail', objectId, {campus: undefined});
  db.remove('Group', id);
}
