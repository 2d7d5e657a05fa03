import type {CommentParentType, Mention} from '@/packages/common/contract/feedShapes';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {trimString} from '@/packages/common/trimString';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {userLink} from '../links';
import {type CommentParent, ownerOfVisibleParent, threadRootOf} from '../writing/comments';
import {notify, notifyMentioned} from './notices';

interface Text {
  text: string;
  abstract: string;
  replyTo?: string;
  atUsers: Mention[];
}

/** A reply to a reply is stored under the first comment: threads have only one level. */
function placeOf(db: Database, {id, type}: CommentParent) {
  if (type !== 'comment') return {parentId: id, parentType: type, rootId: id, rootType: type};
  const {parentId, parentType, rootId, rootType} = db.getOrThrow('Comment', id);
  return {parentId: parentType === 'comment' ? parentId : id, parentType: type, rootId, rootType};
}

const WORDS: {[type in CommentParentType]: string} = {
  feed: '评论了你的文章',
  review: '回复了你的点评，见',
  comment: '回复了你的评论，见',
  group: '留言，见',
  user: '给你留言，见',
  status: '评论了你的',
  dailyReport: '评论了你编的',
};

/** Notifies the user whose text or page is commented, or who gets the reply, and the users mentioned in the comment. */
export function notifyOfComment(context: Context, comment: Row<'Comment'>, owner: string) {
  const {objectId: id, createdAt, parentId, parentType, abstract: content, atUsers} = comment;
  // a comment on an article notifies `owner`: `replyTo` can be the placeholder for an anonymous author
  const answered = (parentType !== 'feed' && comment.replyTo) || owner;
  const {feed, link} = threadRootOf(context.db, {id: parentId, type: parentType});
  const told = {id, parentId, parentType, content, feedId: feed?.objectId, title: feed?.title};
  notify(context, answered, 'COMMENT', [userLink(context.requireMe()), WORDS[parentType], link], told, createdAt);
  notifyMentioned(context, atUsers, link, {type: 'comment', id, parentId, parentType});
}

export function createComment(
  context: Context,
  parent: CommentParent,
  {text, abstract, replyTo, atUsers}: Text,
): Row<'Comment'> {
  const {db} = context;
  const owner = ownerOfVisibleParent(context, parent);
  if (!text || text.length > MAX_LENGTHS.comment) fail(403, `评论内容应为1到${MAX_LENGTHS.comment}字`);
  const creator = context.requireMe().objectId;
  if (replyTo) db.getOrThrow('_User', replyTo);
  const words = {text, abstract: trimString(abstract, MAX_LENGTHS.abstract), replyTo, atUsers};
  const comment = db.create('Comment', {...placeOf(db, parent), creator, ...words});
  notifyOfComment(context, comment, owner);
  return comment;
}
