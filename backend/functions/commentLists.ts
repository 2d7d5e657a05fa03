import type {ReadContext} from '../context';
import type {Row} from '../database';
import {rawGroupMember} from '../groups/responses';
import {distinct, pageOf, sortNewestFirst} from '../paging';
import {type CommentParent, ownerOfVisibleParent} from '../writing/comments';
import {rawComment, rawUsers} from '../writing/responses';
import {commentRecordData} from '../writing/timelineResponses';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Comment = Row<'Comment'>;

/** The number of replies in `subCommentsObj` for each comment of a list. */
const FIRST_REPLIES = 3;

/** The direct comments on an object, newest first; replies to a comment or a review are sorted oldest first. */
function commentsUnder({db}: ReadContext, {id, type}: CommentParent): Comment[] {
  const newest = sortNewestFirst(db.find('Comment', {parentId: id, parentType: type}));
  return type === 'comment' || type === 'review' ? newest.reverse() : newest;
}

const repliesTo = (reader: ReadContext, id: string) => commentsUnder(reader, {id, type: 'comment'});

/** The authors of these comments, and the users to whom they reply. */
const usersIn = (comments: Comment[]) =>
  distinct(comments.flatMap(({creator, replyTo}) => (replyTo ? [creator, replyTo] : [creator])));

const membersAmong = (reader: ReadContext, group: string, users: string[]) =>
  users.flatMap(user => reader.db.find('GroupMember', {user, group})).map(member => rawGroupMember(reader, member));

export const commentListFunctions = {
  wexaFetchCommentsByParent({parentInfo, ...paging}, context) {
    ownerOfVisibleParent(context, parentInfo);
    const comments = pageOf(commentsUnder(context, parentInfo), paging);
    const writers = usersIn(comments);
    return {
      comments: comments.map(comment => rawComment(context, comment)),
      userList: writers.map(user => userWithDetail(context, user)),
      groupMembers: parentInfo.type === 'group' ? membersAmong(context, parentInfo.id, writers) : undefined,
    };
  },

  wexaBatchedFetchSubComments({parentInfoList, subCommentCount}, context) {
    const ids = parentInfoList.map(({id}) => id);
    for (const {objectId: id} of context.db.getAll('Comment', ids))
      ownerOfVisibleParent(context, {id, type: 'comment'});
    const threads = ids.map(id => ({id, replies: repliesTo(context, id).slice(0, subCommentCount)}));
    return {
      dataList: threads.map(({id, replies}) => ({
        parentInfo: {id},
        subComments: replies.map(reply => rawComment(context, reply)),
      })),
      userList: rawUsers(context, usersIn(threads.flatMap(({replies}) => replies))),
    };
  },

  wexaFetchMixedCommentsByParent({parentInfo, ...paging}, context) {
    ownerOfVisibleParent(context, parentInfo);
    const all = commentsUnder(context, parentInfo);
    const threads = pageOf(all, paging).map(comment => ({comment, replies: repliesTo(context, comment.objectId)}));
    const first = threads.flatMap(({replies}) => replies.slice(0, FIRST_REPLIES));
    return {
      comments: threads.map(({comment}) => commentRecordData(context, comment)),
      subCommentsObj: Object.fromEntries(
        threads.map(({comment, replies}) => {
          const datas = replies.slice(0, FIRST_REPLIES).map(reply => commentRecordData(context, reply));
          return [comment.objectId, {datas, totalCnt: replies.length}];
        }),
      ),
      userList: rawUsers(context, usersIn([...threads.map(({comment}) => comment), ...first])),
      totalCnt: all.length,
    };
  },

  wexaFetchSubComments({commentId, ...paging}, context) {
    ownerOfVisibleParent(context, {id: commentId, type: 'comment'});
    const all = repliesTo(context, commentId);
    const replies = pageOf(all, paging);
    return {
      comments: replies.map(reply => commentRecordData(context, reply)),
      userList: rawUsers(context, usersIn(replies)),
      totalCnt: all.length,
    };
  },

  wexaFetchFeedComments({feedId, ...paging}, context) {
    const feed = {id: feedId, type: 'feed'} as const;
    ownerOfVisibleParent(context, feed);
    const threads = pageOf(commentsUnder(context, feed), paging).map(comment => ({
      comment,
      comments: repliesTo(context, comment.objectId),
    }));
    return {
      datas: threads.map(({comment, comments}) => ({
        comment: rawComment(context, comment),
        comments: comments.map(reply => rawComment(context, reply)),
      })),
      userList: rawUsers(context, usersIn(threads.flatMap(({comment, comments}) => [comment, ...comments]))),
    };
  },
} satisfies Handlers;
