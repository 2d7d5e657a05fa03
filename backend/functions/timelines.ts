import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {entryLink, userLink} from '../links';
import {notify} from '../notices/notices';
import {pageOf, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {isAllowed} from '../people/roles';
import {isPublic, requireFeed, shownAuthor} from '../writing/access';
import {ownerOfVisibleParent, removeComment} from '../writing/comments';
import {forwardEntriesOf} from '../writing/counts';
import {entriesBy, followTimeline, shownEntries} from '../writing/followTimeline';
import {feedRecordData, rawUsers, timelineEntry} from '../writing/responses';
import {commentRecordData, groupRecordData, timelinePage} from '../writing/timelineResponses';
import type {Handlers} from './handlers';

/** A timeline entry with its article, if everybody may see it. */
function entryOf({db}: Context, statusId: string) {
  const status = db.get('Status', statusId);
  const feed = db.get('Feed', status?.content);
  return status?.inboxType === 'timeline' && feed && isPublic(feed) ? {status, feed} : undefined;
}

const requireEntry = (context: Context, statusId: string): Row<'Status'> =>
  entryOf(context, statusId)?.status ?? fail(101);

export const timelineFunctions = {
  wexaFetchUserTimelineDatas({filterType, messageId}, context) {
    const entries = followTimeline(context, context.requireMe().objectId, filterType);
    const older = messageId === undefined ? entries : entries.filter(entry => (entry.messageId ?? 0) <= messageId);
    return timelinePage(context, pageOf(older, {}));
  },

  wexaFetchUserPersonalTimelineDatas({userId, ...paging}, context) {
    const entries = shownEntries(context.db, entriesBy(context.db, userId));
    return {...timelinePage(context, pageOf(entries, paging)), totalCnt: entries.length};
  },

  wexaFetchTimelineDetail({statusId}, context) {
    const entry = entryOf(context, statusId);
    if (!entry) return {code: 1, message: '该动态已被删除'};
    const {status, feed} = entry;
    const group = context.db.get('Group', status.group);
    return {
      code: 0,
      data: {
        status: timelineEntry(context, status),
        feed: feedRecordData(context, feed),
        feedCreator: rawUser(context, shownAuthor(context, feed)),
        source: rawUser(context, status.source),
        group: group && groupRecordData(group),
      },
    };
  },

  wexaFetchTimelineComments({statusId, ...paging}, context) {
    requireEntry(context, statusId);
    const comments = sortNewestFirst(context.db.find('Comment', {rootId: statusId}));
    const page = pageOf(comments, paging);
    return {
      comments: page.map(comment => commentRecordData(context, comment)),
      userList: rawUsers(
        context,
        page.flatMap(({creator, replyTo}) => (replyTo ? [creator, replyTo] : [creator])),
      ),
      totalCnt: comments.length,
    };
  },

  wexaFetchFeedRepostRecords({feedId, ...paging}, context) {
    requireFeed(context, feedId);
    const entries = shownEntries(context.db, forwardEntriesOf(context.db, feedId));
    const {feedList: _, ...page} = timelinePage(context, pageOf(entries, paging));
    return {...page, totalCnt: entries.length};
  },

  wexaLikeTimeline({statusId}, context) {
    const {db} = context;
    const me = context.requireMe();
    const owner = ownerOfVisibleParent(context, {id: statusId, type: 'status'});
    const like = {parent: statusId, user: me.objectId};
    if (db.first('Like', like)) return {};
    db.create('Like', like);
    const {message: content = ''} = db.getOrThrow('Status', statusId);
    const attributes = {likeType: 0, parentId: statusId, parentType: 'status', content} as const;
    notify(context, owner, 'LIKE', [userLink(me), '喜欢你的', entryLink(statusId)], attributes);
    return {};
  },

  wexaUnlikeTimeline({statusId}, context) {
    const user = context.requireMe().objectId;
    ownerOfVisibleParent(context, {id: statusId, type: 'status'});
    context.db.removeAll('Like', {parent: statusId, user});
    return {};
  },

  /** Deletes an entry with its comments and likes. Users can delete their own even when the article is gone. */
  wexaDeleteTimeline({statusId}, context) {
    const {db} = context;
    const me = context.requireMe();
    const isOwn = entriesBy(db, me.objectId).some(({objectId}) => objectId === statusId);
    if (!isOwn && requireEntry(context, statusId) && !isAllowed(db, me, 'DELETE_STATUS')) fail(403);
    for (const {objectId} of db.find('Comment', {parentId: statusId})) removeComment(db, objectId);
    db.removeAll('Like', {parent: statusId});
    db.remove('Status', statusId);
    return {code: 0};
  },
} satisfies Handlers;
