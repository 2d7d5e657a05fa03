import type {At, CommentParentType} from '@/packages/common/contract/feedShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {needGroup} from '../groups/members';
import {feedLink, groupLink, notify, notifyNamed, userLink} from '../people/notices';
import {needFeed} from './access';
import {needIssue} from './dailies';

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

const LONGEST_COMMENT = 2000;

/** Whose it is. */
type Owner = string;

/** What can be commented and liked; each refuses those who may not see it. */
const PARENTS: {[type in CommentParentType]: (context: Context, id: string) => Owner} = {
  feed: (context, id) => needFeed(context, id).creator,
  group: ({db}, id) => needGroup(db, id).creator,
  user: ({db}, id) => db.need('_User', id).objectId,
  review(context, id) {
    const {parent, article, creator} = context.db.need('Review', id);
    needFeed(context, parent);
    return article ? creator : fail(101);
  },
  comment(context, id) {
    const {rootId, rootType, creator} = context.db.need('Comment', id);
    needParent(context, {id: rootId, type: rootType});
    return creator;
  },
  status(context, id) {
    const {inboxType, content, source} = context.db.need('Status', id);
    if (inboxType !== 'timeline') fail(101);
    needFeed(context, content);
    return source;
  },
  dailyReport: ({db}, id) => needIssue(db, id).creator,
};

/** The owner of what is commented or liked; refuses those who may not see it. */
export const needParent = (context: Context, {id, type}: CommentParent): Owner => PARENTS[type](context, id);

/** A reply to a reply stands under the comment of the first level. */
function placeOf(db: Database, {id, type}: CommentParent) {
  if (type !== 'comment') return {parentId: id, parentType: type, rootId: id, rootType: type};
  const {parentId, parentType, rootId, rootType} = db.need('Comment', id);
  return {parentId: parentType === 'comment' ? parentId : id, parentType: type, rootId, rootType};
}

interface Thread {
  feed?: Row<'Feed'>;
  group?: Row<'Group'>;
  link: LinkSegment;
}

/** What stands above all replies, for notices: an article, a group, a daily issue, somebody's board or an entry of the timeline. */
export function threadOf(db: Database, {id, type}: CommentParent): Thread {
  if (type === 'comment') {
    const {rootId, rootType} = db.need('Comment', id);
    return threadOf(db, {id: rootId, type: rootType});
  }
  if (type === 'review') return threadOf(db, {id: db.need('Review', id).parent, type: 'feed'});
  const feed = db.get('Feed', id);
  const group = db.get('Group', id);
  const issue = db.get('DailyReport', id);
  if (issue) return {link: {text: '日报', jumpType: 'dailyReport', jumpId: id}};
  if (feed) return {feed, link: feedLink(feed)};
  if (group) return {group, link: groupLink(group)};
  return {
    link:
      type === 'user' ? {text: '留言板', jumpType: type, jumpId: id} : {text: '动态', jumpType: 'status', jumpId: id},
  };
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

/** Tells whom it answers and who is named in it, as of the time when it was written. */
export function notifyOfComment(context: Context, comment: Row<'Comment'>, owner: string) {
  const {objectId: id, createdAt, parentId, parentType, replyTo = owner, abstract: content, atUsers} = comment;
  const {feed, link} = threadOf(context.db, {id: parentId, type: parentType});
  const told = {id, parentId, parentType, content, feedId: feed?.objectId, title: feed?.title};
  notify(context, replyTo, 'COMMENT', [userLink(context.requireMe()), WORDS[parentType], link], told, createdAt);
  notifyNamed(context, atUsers, link, {type: 'comment', id, parentId, parentType});
}

export function createComment(
  context: Context,
  parent: CommentParent,
  {text, abstract, replyTo, atUsers}: Text,
): Row<'Comment'> {
  const {db} = context;
  const owner = needParent(context, parent);
  if (!text.trim() || text.length > LONGEST_COMMENT) fail(403, '评论内容应为1到2000字');
  const creator = context.requireMe().objectId;
  if (replyTo) db.need('_User', replyTo);
  const comment = db.create('Comment', {...placeOf(db, parent), creator, text, abstract, replyTo, atUsers});
  notifyOfComment(context, comment, owner);
  return comment;
}

/** With its replies and what was liked of them. */
export function removeComment(db: Database, commentId: string): void {
  for (const {objectId} of db.find('Comment', {parentId: commentId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: commentId});
  db.remove('Comment', commentId);
}
