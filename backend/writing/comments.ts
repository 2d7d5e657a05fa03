import type {At, CommentParentType} from '@/packages/common/contract/feedShapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {needGroup} from '../groups/answers';
import {needFeed} from './access';

export interface CommentParent {
  id: string;
  type: CommentParentType;
}

interface Text {
  text: string;
  abstract: string;
  replyTo?: string;
  atUsers: At[];
}

const MOST = 2000;

/** Refuses those who may not see what the comment stands under. */
export function requireParent(context: Context, {id, type}: CommentParent): void {
  const {db} = context;
  if (type === 'feed') needFeed(context, id);
  else if (type === 'review') needFeed(context, db.need('Review', id).parent);
  else if (type === 'group') needGroup(db, id);
  else if (type === 'comment') {
    const {rootId, rootType} = db.need('Comment', id);
    requireParent(context, {id: rootId, type: rootType});
  }
}

/** A reply to a reply stands under the comment of the first level. */
function placeOf(db: Database, {id, type}: CommentParent) {
  if (type !== 'comment') return {parentId: id, parentType: type, rootId: id, rootType: type};
  const {parentId, parentType, rootId, rootType} = db.need('Comment', id);
  return {parentId: parentType === 'comment' ? parentId : id, parentType: type, rootId, rootType};
}

export function createComment(
  context: Context,
  parent: CommentParent,
  {text, abstract, replyTo, atUsers}: Text,
): Row<'Comment'> {
  const {db} = context;
  requireParent(context, parent);
  if (!text.trim() || text.length > MOST) fail(403, '评论内容应为1到2000字');
  const creator = context.requireMe().objectId;
  return db.create('Comment', {...placeOf(db, parent), creator, text, abstract, replyTo, atUsers});
}

/** With its replies and what was liked of them. */
export function removeComment(db: Database, commentId: string): void {
  for (const {objectId} of db.find('Comment', {parentId: commentId})) removeComment(db, objectId);
  for (const {objectId} of db.find('Like', {parent: commentId})) db.remove('Like', objectId);
  db.remove('Comment', commentId);
}
