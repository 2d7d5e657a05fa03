import type {Context} from '../context';
import {fail} from '../errors';
import {isManager, requireGroup} from '../groups/members';
import {rawGroup} from '../groups/responses';
import {createComment} from '../notices/comments';
import {earn} from '../people/points';
import {rawUser} from '../people/responses';
import {isAllowed} from '../people/roles';
import {isPublic, requireFeed} from '../writing/access';
import {type CommentParent, ownerOfVisibleParent, removeComment} from '../writing/comments';
import {rawArticle, rawComment, rawFeed, rawFeedLight, rawReview} from '../writing/responses';
import {postTimelineEntry} from '../writing/timeline';
import type {Handlers} from './handlers';

/** The object to which a single comment or review belongs. */
function shownParent(context: Context, {id, type}: CommentParent) {
  if (type === 'feed') return rawFeedLight(context, requireFeed(context, id));
  if (type === 'group') return rawGroup(context, requireGroup(context.db, id));
  return {objectId: id};
}

function singleComment(context: Context, id: string) {
  const comment = context.db.getOrThrow('Comment', id);
  const {parentId, parentType, creator} = comment;
  return {
    ...rawComment(context, comment),
    parent: shownParent(context, {id: parentId, type: parentType}),
    creator: rawUser(context, creator),
    active: 1 as const,
  };
}

function singleReview(context: Context, id: string) {
  const review = context.db.getOrThrow('Review', id);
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
      postTimelineEntry(db, 'commentAndRepostFeed', forwarded.objectId, comment.creator, {message: text, atUsers});
    }
    return {comment: rawComment(context, comment), point: earn(context, 'postComment', comment.objectId)};
  },

  wexaDeleteComment({commentId}, {db, requireMe}) {
    const me = requireMe();
    const {creator, rootId, rootType} = db.getOrThrow('Comment', commentId);
    const mayDelete =
      creator === me.objectId ||
      isAllowed(db, me, 'DELETE_COMMENT') ||
      (rootType === 'group' && isManager(db, me, rootId));
    if (!mayDelete) fail(403);
    removeComment(db, commentId);
    return {};
  },

  wexaFetchCommentOrReviewById({id, type}, context) {
    // a missing id isn't an error: the client got it from the backend, so the comment or review was deleted later
    if (!context.db.get(type === 'review' ? 'Review' : 'Comment', id)) return {active: 0};
    ownerOfVisibleParent(context, {id, type});
    return type === 'review' ? singleReview(context, id) : singleComment(context, id);
  },

  wexaFetchCommentParentDetailInfo({parentInfo: {id, type}}, context) {
    if (type === 'feed') return rawFeed(context, requireFeed(context, id));
    if (type === 'group') return rawGroup(context, requireGroup(context.db, id));
    return {};
  },
} satisfies Handlers;
