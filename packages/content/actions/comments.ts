import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import {deleteOnce} from '@/packages/common/sendOnce';
import type {RootState} from '@/packages/common/state';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import * as api from '../api/comments';
import {commentById} from '../model/comment/selectors';
import {feedById, reviewById} from '../model/feed/lookups';
import type {Comment} from '../model/records/comment';
import {notifyPayloadOf, postCommentOnce} from './idempotentPosts';

type Request = ParamsOf<'wexaPostComment'>;
type CommentInfo = Request['commentInfo'];
type ParentInfo = Request['parentInfo'];
type Parent = Pick<ParentInfo, 'id' | 'type'>;

/** The parent and the text of a comment, either as two objects or in one. */
type CommentForm =
  | Pick<Request, 'parentInfo' | 'commentInfo'>
  | (CommentInfo & {parentId: string; parentInfo?: undefined; commentInfo?: undefined});

type PublishParams = CommentForm & Pick<Request, 'notifyPayload' | 'repostFlag'>;

/**
 * The website ("web") and its mini program ("weapp") show the lists of `fetchMixedCommentsByParent`. This app has the
 * platform "android" or "ios", even in a browser.
 */
const hasMixedList = (platform?: string) => platform === 'web' || platform === 'weapp';

const parentOf = ({parent: id, parentType: type}: Comment): Parent | undefined =>
  id && type ? {id, type: type as CommentParentType} : undefined;

/** The parent of a review or comment, if it is stored. */
function storedParentOf(state: RootState, {id, type}: Parent): Parent | undefined {
  if (type === 'comment') return parentOf(commentById(state, id));
  const feedId = type === 'review' ? reviewById(state, id).parent : undefined;
  return feedId ? {id: feedId, type: 'feed'} : undefined;
}

function withStoredParent(state: RootState, parent: Parent): ParentInfo {
  const parentInfo = storedParentOf(state, parent);
  return {...parent, ...(parentInfo && {parentInfo})};
}

function requestOf(state: RootState, params: PublishParams): Pick<Request, 'parentInfo' | 'commentInfo'> {
  if (params.commentInfo) return {parentInfo: params.parentInfo, commentInfo: params.commentInfo};
  const {parentId, parentType, text, abstract, replyTo, atUsers} = params;
  return {
    parentInfo: withStoredParent(state, {id: parentId, type: parentType}),
    commentInfo: {text, abstract, replyTo, parentType, atUsers},
  };
}

/**
 * The parent under which the new comment is listed: the backend moves a reply to a reply under the first-level comment.
 */
function listParentOf(state: RootState, asked: ParentInfo, comment: Comment): ParentInfo {
  const parent = parentOf(comment);
  return asked.type === 'comment' && parent && parent.id !== asked.id ? withStoredParent(state, parent) : asked;
}

export const publishComment = asyncAction(
  'publishComment',
  {reportsBy: 'callbacksAndRejection', log: '发布评论失败：', singleFlight: true},
  async (work: ActionContext<PublishParams>) => {
    const {dispatch, getState, state, params} = work;
    const {repostFlag, platform} = params;
    const {parentInfo: asked, commentInfo} = requestOf(state, params);
    const notifyPayload = notifyPayloadOf(state, asked, params.notifyPayload);
    const {comment, point} = await postCommentOnce(work, {parentInfo: asked, commentInfo, notifyPayload, repostFlag});

    const now = getState();
    const parentInfo = listParentOf(now, asked, comment);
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
    dispatch(withCacheClear(...actions, ...getUpdateActiveUserIntegralAction(now, point)));
    return {parentId: asked.id, point};
  },
);

export const deleteComment = asyncAction(
  'deleteComment',
  {reportsBy: 'callbacks', log: '删除评论失败：', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaDeleteComment'>>) => {
    const {commentId, platform} = params;
    const comment = commentById(state, commentId);
    const parent = parentOf(comment);
    const parentInfo = parent ? withStoredParent(state, parent) : params.parentInfo;
    await deleteOnce(api.deleteComment({...params, parentInfo}));
    const actions: PlainAction[] = [];
    if (parentInfo) {
      const {commentCount: subCommentCount} = comment;
      actions.push(action('DELETE_COMMENT_SUCCESS', {commentId, parentInfo, subCommentCount}));
    }
    if (parentInfo && hasMixedList(platform)) {
      actions.push(action('UPDATE_PARENT_MIXED_COMMENTS', {parentInfo, commentId, operType: 'delete'}));
    }
    dispatch(withCacheClear(...actions));
  },
);
