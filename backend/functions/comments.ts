import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {rawGroupMember} from '../groups/answers';
import {isManager} from '../groups/members';
import {distinct, newestFirst, pageOf} from '../paging';
import {userWithDetail} from '../people/answers';
import {earn} from '../people/points';
import {isAllowed} from '../people/roles';
import {isPublic} from '../writing/access';
import {rawComment, rawUsers} from '../writing/answers';
import {createComment, needParent, removeComment} from '../writing/comments';
import {post} from '../writing/timeline';
import type {Handlers} from './handlers';

const namedIn = (comments: Row<'Comment'>[]) =>
  distinct(comments.flatMap(({creator, replyTo}) => (replyTo ? [creator, replyTo] : [creator])));

const membersAmong = (context: Context, group: string, users: string[]) =>
  users.flatMap(user => context.db.find('GroupMember', {user, group})).map(member => rawGroupMember(context, member));

export const commentFunctions = {
  wexaPostComment({parentInfo, commentInfo, repostFlag, feedId}, context) {
    const {db} = context;
    const comment = createComment(context, parentInfo, commentInfo);
    const forwarded = db.get('Feed', parentInfo.type === 'feed' ? parentInfo.id : feedId);
    if (repostFlag && forwarded && isPublic(forwarded)) {
      const {text, atUsers} = commentInfo;
      post(db, 'commentAndRepostFeed', forwarded.objectId, comment.creator, {message: text, atUsers});
    }
    return {comment: rawComment(context, comment), point: earn(context, 'postComment', comment.objectId)};
  },

  wexaDeleteComment({commentId}, {db, requireMe}) {
    const me = requireMe();
    const {creator, rootId, rootType} = db.need('Comment', commentId);
    const mayDelete =
      creator === me.objectId ||
      isAllowed(db, me, 'DELETE_COMMENT') ||
      (rootType === 'group' && isManager(db, me, rootId));
    if (!mayDelete) fail(403);
    removeComment(db, commentId);
    return {};
  },

  wexaFetchCommentsByParent({parentInfo, ...paging}, context) {
    const {db} = context;
    needParent(context, parentInfo);
    const {id, type} = parentInfo;
    const newest = newestFirst(db.find('Comment', {parentId: id, parentType: type}));
    const isThread = type === 'comment' || type === 'review';
    const comments = pageOf(isThread ? newest.reverse() : newest, paging);
    const writers = namedIn(comments);
    return {
      comments: comments.map(comment => rawComment(context, comment)),
      userList: writers.map(user => userWithDetail(context, user)),
      groupMembers: type === 'group' ? membersAmong(context, id, writers) : undefined,
    };
  },

  wexaBatchedFetchSubComments({parentInfoList, subCommentCount}, context) {
    const {db} = context;
    const ids = parentInfoList.map(({id}) => id);
    for (const {objectId: id} of db.getAll('Comment', ids)) needParent(context, {id, type: 'comment'});
    const threads = ids.map(id => ({
      id,
      replies: newestFirst(db.find('Comment', {parentId: id, parentType: 'comment'}))
        .reverse()
        .slice(0, subCommentCount),
    }));
    return {
      dataList: threads.map(({id, replies}) => ({
        parentInfo: {id},
        subComments: replies.map(reply => rawComment(context, reply)),
      })),
      userList: rawUsers(context, namedIn(threads.flatMap(({replies}) => replies))),
    };
  },
} satisfies Handlers;
