import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {requireGroup} from '../groups/members';
import {entryLink, feedLink, groupLink} from '../links';
import {requireFeed} from './access';
import {requireIssue} from './dailies';

export interface CommentParent {
  id: string;
  type: CommentParentType;
}

/** The id of the user to whom the object belongs. */
type Owner = string;

const PARENTS: {[type in CommentParentType]: (context: Context, id: string) => Owner} = {
  feed: (context, id) => requireFeed(context, id).creator,
  group: ({db}, id) => requireGroup(db, id).creator,
  user: ({db}, id) => db.getOrThrow('_User', id).objectId,
  review(context, id) {
    const {parent, article, creator} = context.db.getOrThrow('Review', id);
    requireFeed(context, parent);
    return article ? creator : fail(101);
  },
  comment(context, id) {
    const {rootId, rootType, creator} = context.db.getOrThrow('Comment', id);
    ownerOfVisibleParent(context, {id: rootId, type: rootType});
    return creator;
  },
  status(context, id) {
    const {inboxType, content, source} = context.db.getOrThrow('Status', id);
    if (inboxType !== 'timeline') fail(101);
    requireFeed(context, content);
    // a group's own account reads no notices, so its creator gets them
    return context.db.first('Group', {abstUser: source})?.creator ?? source;
  },
  dailyReport: ({db}, id) => requireIssue(db, id).creator,
};

/** Returns the owner of an object that is commented or liked; refuses callers who may not see it. */
export const ownerOfVisibleParent = (context: Context, {id, type}: CommentParent): Owner => PARENTS[type](context, id);

interface Thread {
  feed?: Row<'Feed'>;
  group?: Row<'Group'>;
  link: LinkSegment;
}

/** The object at the top of a thread, to which notices link, such as an article, a group or a timeline entry. */
export function threadRootOf(db: Database, {id, type}: CommentParent): Thread {
  if (type === 'comment') {
    const {rootId, rootType} = db.getOrThrow('Comment', id);
    return threadRootOf(db, {id: rootId, type: rootType});
  }
  if (type === 'review') return threadRootOf(db, {id: db.getOrThrow('Review', id).parent, type: 'feed'});
  const feed = db.get('Feed', id);
  const group = db.get('Group', id);
  const issue = db.get('DailyReport', id);
  if (issue) return {link: {text: '日报', jumpType: 'dailyReport', jumpId: id}};
  if (feed) return {feed, link: feedLink(feed)};
  if (group) return {group, link: groupLink(group)};
  return {link: type === 'user' ? {text: '留言板', jumpType: type, jumpId: id} : entryLink(id)};
}

export function removeComment(db: Database, commentId: string): void {
  for (const {objectId} of db.find('Comment', {parentId: commentId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: commentId});
  db.remove('Comment', commentId);
}
