import '@/packages/common/sharedActions';
import '../actionTypes/lists';
import '../actionTypes/shared';
import {is, type Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import {getIdArray} from '@/packages/common/objectIds';
import type {LikeResult} from '../actionTypes/shared';
import {Comment, CommentInfos, CommentState} from '../records/comment';
import {addPageToList, mergeListAndArray, processList, replaceList, withoutValues} from '../utils/listHelpers';

declare module '@/packages/common/state' {
  interface RootState {
    comment: CommentState;
  }
}

type Comments = Map<string, Comment>;

const storeComment = (comments: Comments, given: any): Comments => {
  const comment = Comment.fromCloudFuncResult(given);
  return !comment.id || is(comments.get(comment.id), comment) ? comments : comments.set(comment.id, comment);
};

const changeComment = (
  comments: Comments,
  id: string | undefined,
  changed: (comment: Comment) => Comment,
): Comments => {
  const comment = id ? comments.get(id) : undefined;
  return comment && id ? comments.set(id, changed(comment)) : comments;
};

const infosOf = (state: CommentState, parentId: string) =>
  state.commentInfosByParentId.get(parentId, new CommentInfos());

export const commentReducer = createReducer<CommentState>(() => new CommentState(), {
  ADD_COMMENTS: (state, {comments}) =>
    state.update('commentById', stored =>
      stored.withMutations(map => {
        for (const comment of Array.isArray(comments) ? comments : []) storeComment(map, comment);
      }),
    ),

  SET_PARENT_CHILDS_PAIRS: (state, {parentChildsPairs}) => pairParents(state, parentChildsPairs, replaceList),

  UPDATE_PARENT_CHILDS_PAIRS: (state, {parentChildsPairs, pagingMode}) =>
    pairParents(state, parentChildsPairs, (list, ids) => addPageToList(list, ids, pagingMode)),

  SET_AWAITING_REPLIES: (state, {commentIds, isAwaiting}) =>
    state.update('idsAwaitingReplies', ids => (isAwaiting ? ids.union(commentIds) : ids.subtract(commentIds))),

  SET_PARENT_MIXED_COMMENTS: (state, {parentInfo, comments, subCommentsObj, totalCnt, pagingMode}) => {
    if (!parentInfo?.id) return state;
    const ids = getIdArray(comments);
    const {commentIds} = infosOf(state, parentInfo.id);
    return state.update('commentInfosByParentId', stored =>
      stored.withMutations(infos => {
        infos.set(
          parentInfo.id,
          new CommentInfos({commentIds: addPageToList(commentIds, ids, pagingMode), totalCnt: totalCnt ?? 0}),
        );
        for (const id of ids) {
          const replies = subCommentsObj?.[id];
          if (!replies) continue;
          const replyIds = replaceList<string>(undefined, getIdArray(replies.datas));
          infos.set(id, new CommentInfos({commentIds: replyIds, totalCnt: replies.totalCnt ?? 0}));
        }
      }),
    );
  },

  UPDATE_PARENT_MIXED_COMMENTS: (state, {operType, parentInfo, commentId}) => {
    if (!parentInfo?.id || !commentId || (operType !== 'add' && operType !== 'delete')) return state;
    const {commentIds, totalCnt} = infosOf(state, parentInfo.id);
    const others = withoutValues(commentIds, [commentId]);
    const added = parentInfo.type === 'comment' ? others.push(commentId) : others.unshift(commentId);
    const next =
      operType === 'add'
        ? new CommentInfos({commentIds: added, totalCnt: totalCnt + 1})
        : new CommentInfos({commentIds: others, totalCnt: Math.max(totalCnt - 1, 0)});
    return state.setIn(['commentInfosByParentId', parentInfo.id], next);
  },

  POST_COMMENT_SUCCESS: (state, {parentInfo, comment}) =>
    state.update('commentById', comments => {
      const stored = storeComment(comments, comment);
      if (parentInfo?.type !== 'comment') return stored;
      return changeComment(stored, parentInfo.id, parent => parent.set('commentCount', parent.commentCount + 1));
    }),

  DELETE_COMMENT_SUCCESS: (state, {commentId, parentInfo, subCommentCount}) => {
    const removed = 1 + (subCommentCount || 0);
    return state
      .update('commentIdsByParentId', lists => {
        const siblings = lists.get(parentInfo?.id);
        return siblings ? lists.set(parentInfo.id, withoutValues(siblings, [commentId])) : lists;
      })
      .update('commentById', comments => {
        const others = comments.delete(commentId);
        if (parentInfo?.type !== 'comment') return others;
        return changeComment(others, parentInfo.id, parent =>
          parent.set('commentCount', Math.max(parent.commentCount - removed, 0)),
        );
      });
  },

  POST_LIKE_SUCCESS: (state, payload) => like(state, payload, true),
  POST_UNLIKE_SUCCESS: (state, payload) => like(state, payload, false),
});

function pairParents(
  state: CommentState,
  pairs: {key: string; value: string[]}[],
  next: typeof mergeListAndArray<string>,
): CommentState {
  return state.update('commentIdsByParentId', stored =>
    stored.withMutations(lists => {
      for (const pair of Array.isArray(pairs) ? pairs : []) {
        if (pair?.key) lists.set(pair.key, next(lists.get(pair.key), pair.value));
      }
    }),
  );
}

function like(state: CommentState, {parentId, parentType, activeUser, comment}: LikeResult, likeFlag: boolean) {
  if (parentType !== 'comment' || !comment) return state;
  return state.update('commentById', comments =>
    changeComment(comments, parentId, stored =>
      stored.merge({
        likeFlag,
        likeCount: comment.likeCount ?? 0,
        likeUsers: likeFlag ? processList(stored.likeUsers, activeUser) : withoutValues(stored.likeUsers, [activeUser]),
      }),
    ),
  );
}
