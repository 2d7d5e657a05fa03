import {action, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import {deleteOnce} from '@/packages/common/sayOnce';
import type {RootState} from '@/packages/common/state';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import * as api from '../api/comments';
import {commentById} from '../model/comment/selectors';
import {feedById, reviewById} from '../model/feed/lookups';
import type {Comment} from '../model/records/comment';
import {notifyPayloadOf, postComment} from './wordsOnce';

type Request = ParamsOf<'wexaPostComment'>;
type CommentInfo = Request['commentInfo'];
type ParentInfo = Request['parentInfo'];
type Parent = Pick<ParentInfo, 'id' | 'type'>;

/** What is commented and what is said, in one of two forms. */
type Said =
  | Pick<Request, 'parentInfo' | 'commentInfo'>
  | (CommentInfo & {parentId: string; parentInfo?: undefined; commentInfo?: undefined});

type PublishParams = Said & Pick<Request, 'notifyPayload' | 'repostFlag'>;

/** The browser and the mini program show lists of their own. */
const hasMixedList = (platform?: string) => platform === 'web' || platform === 'weapp';

const parentOf = ({parent: id, parentType: type}: Comment): Parent | undefined =>
  id && type ? {id, type: type as CommentParentType} : undefined;

/** What a review or a comment stands under, when that is known. */
function aboveOf(state: RootState, {id, type}: Parent): Parent | undefined {
  if (type === 'comment') return parentOf(commentById(state, id));
  const feedId = type === 'review' ? reviewById(state, id).parent : undefined;
  return feedId ? {id: feedId, type: 'feed'} : undefined;
}

function withAbove(state: RootState, parent: Parent): ParentInfo {
  const parentInfo = aboveOf(state, parent);
  return {...parent, ...(parentInfo && {parentInfo})};
}

function requestOf(state: RootState, params: PublishParams): Pick<Request, 'parentInfo' | 'commentInfo'> {
  if (params.commentInfo) return {parentInfo: params.parentInfo, commentInfo: params.commentInfo};
  const {parentId, parentType, text, abstract, replyTo, atUsers} = params;
  return {
    parentInfo: withAbove(state, {id: parentId, type: parentType}),
    commentInfo: {text, abstract, replyTo, parentType, atUsers},
  };
}

/** A reply to a reply comes under the first comment, wherever it was written. */
function placedAt(state: RootState, asked: ParentInfo, comment: Comment): ParentInfo {
  const parent = parentOf(comment);
  return asked.type === 'comment' && parent && parent.id !== asked.id ? withAbove(state, parent) : asked;
}

export const publishComment = asyncAction(
  'publishComment',
  {tells: 'callbacksAndRejection', log: '发布评论失败：', once: true},
  async (work: Work<PublishParams>) => {
    const {dispatch, getState, state, params} = work;
    const {repostFlag, platform} = params;
    const {parentInfo: asked, commentInfo} = requestOf(state, params);
    const notifyPayload = notifyPayloadOf(state, asked, params.notifyPayload);
    const {comment, point} = await postComment(work, {parentInfo: asked, commentInfo, notifyPayload, repostFlag});

    const now = getState();
    const parentInfo = placedAt(now, asked, comment);
    const {id, type} = parentInfo;
    const actions: PlainAction[] = [action('POST_COMMENT_SUCCESS', {parentInfo, comment})];
    if (comment.id && hasMixedList(platform) && type !== 'review') {
      const added = {parentInfo: {id, type}, commentId: comment.id, operType: 'add'} as const;
      actions.push(action('UPDATE_PARENT_MIXED_COMMENTS', added));
    } else if (comment.id) {
      actions.push(action('UPDATE_PARENT_CHILDS_PAIRS', {parentChildsPairs: [{key: id, value: [comment.id]}]}));
    }
    const {repostCount, privacy} = feedById(now, id);
    if (type === 'feed' && repostFlag && !privacy) {
      actions.push(action('UPDATE_FEED_ATTRS_SUCCESS', {feedId: id, attrs: {repostCount: repostCount + 1}}));
    }
    dispatch(changed(...actions, ...getUpdateActiveUserIntegralAction(now, point)));
    return {parentId: asked.id, point};
  },
);

export const deleteComment = asyncAction(
  'deleteComment',
  {tells: 'callbacks', log: '删除评论失败：', once: true},
  async ({dispatch, state, params}: Work<ParamsOf<'wexaDeleteComment'>>) => {
    const {commentId, platform} = params;
    const comment = commentById(state, commentId);
    const parent = parentOf(comment);
    const parentInfo = parent ? withAbove(state, parent) : params.parentInfo;
    await deleteOnce(api.deleteComment({...params, parentInfo}));
    const actions: PlainAction[] = [];
    if (parentInfo) {
      const {commentCount: subCommentCount} = comment;
      actions.push(action('DELETE_COMMENT_SUCCESS', {commentId, parentInfo, subCommentCount}));
    }
    if (parentInfo && hasMixedList(platform)) {
      actions.push(action('UPDATE_PARENT_MIXED_COMMENTS', {parentInfo, commentId, operType: 'delete'}));
    }
    dispatch(changed(...actions));
  },
);
