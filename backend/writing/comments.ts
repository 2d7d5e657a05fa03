import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {needGroup} from '../groups/members';
import {entryLink, feedLink, groupLink} from '../links';
import {needFeed} from './access';
import {needIssue} from './dailies';

export interface CommentParent {
  id: string;
  type: CommentParentType;
}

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
    // nobody reads what is told the account of a group
    return context.db.first('Group', {abstUser: source})?.creator ?? source;
  },
  dailyReport: ({db}, id) => needIssue(db, id).creator,
};

/** The owner of what is commented or liked; refuses those who may not see it. */
export const needParent = (context: Context, {id, type}: CommentParent): Owner => PARENTS[type](context, id);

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
  return {link: type === 'user' ? {text: '留言板', jumpType: type, jumpId: id} : entryLink(id)};
}

/** With its replies and what was liked of them. */
export function removeComment(db: Database, commentId: string): void {
  for (const {objectId} of db.find('Comment', {parentId: commentId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: commentId});
  db.remove('Comment', commentId);
}
