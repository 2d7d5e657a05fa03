import type {Context} from '../context';
import {fail} from '../errors';
import {rawGroup} from '../groups/answers';
import {isManager, needGroup} from '../groups/members';
import {createComment} from '../notices/comments';
import {rawUser} from '../people/answers';
import {earn} from '../people/points';
import {isAllowed} from '../people/roles';
import {isPublic, needFeed} from '../writing/access';
import {rawArticle, rawComment, rawFeed, rawFeedLight, rawReview} from '../writing/answers';
import {type CommentParent, needParent, removeComment} from '../writing/comments';
import {post} from '../writing/timeline';
import type {Handlers} from './handlers';

/** What a single comment or review stands under. */
function shownParent(context: Context, {id, type}: CommentParent) {
  if (type === 'feed') return rawFeedLight(context, needFeed(context, id));
  if (type === 'group') return rawGroup(context, needGroup(context.db, id));
  return {objectId: id};
}

function singleComment(context: Context, id: string) {
  const comment = context.db.need('Comment', id);
  const {parentId, parentType, creator} = comment;
  return {
    ...rawComment(context, comment),
    parent: shownParent(context, {id: parentId, type: parentType}),
    creator: rawUser(context, creator),
    active: 1 as const,
  };
}

function singleReview(context: Context, id: string) {
  const review = context.db.need('Review', id);
  const {parent, article, creator} = review;
  return {
    ...rawReview(context, review),
    parentType: 'feed' as const,
    parent: shownParent(context, {id: parent, type: 'feed'}),
    creator: rawUser(context, creator),
    article: article ? rawArticle(context, article) : undefined,
    active: 1 as const,
  };
}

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

  wexaFetchCommentOrReviewById({id, type}, context) {
    // whoever has the id has seen it: it was deleted since
    if (!context.db.get(type === 'review' ? 'Review' : 'Comment', id)) return {active: 0};
    needParent(context, {id, type});
    return type === 'review' ? singleReview(context, id) : singleComment(context, id);
  },

  wexaFetchCommentParentDetailInfo({parentInfo: {id, type}}, context) {
    if (type === 'feed') return rawFeed(context, needFeed(context, id));
    if (type === 'group') return rawGroup(context, needGroup(context.db, id));
    return {};
  },
} satisfies Handlers;
