import {lookupSelector, memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {Memo} from '@/packages/user/selectors/session';
import {
  type CommentBaseInfo,
  commentBaseInfoById,
  commentById,
  commentDetailById,
  commentIdsByParentId,
  getSortedCommentIds,
} from '../comment/selectors';
import {createDetailSelectors} from '../feed/detailViews';
import {likeInfosByFeedId} from '../feed/lookups';
import {userInfoOf} from '../feed/views';
import type {PlainComment} from '../records/comment';
import type {LikeDetailFields} from '../records/feed/LikeDetail';

/** Adds an unused `memo` parameter to a selector: the callers pass one, but `memoized` already caches the results. */
const withMemo =
  <A extends unknown[], R>(select: (state: RootState, ...args: A) => R) =>
  (state: RootState, _memo: Memo, ...args: A): R =>
    select(state, ...args);

/** The fields of a comment except its likes, so that a new like doesn't re-render the comment. */
const commentWithoutLikes = memoized((state, id: string) => withoutLikes(commentBaseInfoById(state, id)));

function withoutLikes({likeFlag: _flag, likeCount: _count, ...info}: CommentBaseInfo) {
  return info;
}

const {feedDetail, reviewDetail} = createDetailSelectors(commentWithoutLikes);

export const memoizeCommentBaseInfoById = withMemo(commentWithoutLikes);

export const memoizeFeedDetailById = withMemo(feedDetail);
export const memoizeReviewDetailById = withMemo(reviewDetail);

/** The gifts that a feed has received, each with its sender. */
export const memoizeLikeInfoList = withMemo(
  memoized((state, feedId: string) =>
    (likeInfosByFeedId(state, feedId).likeList?.toArray() ?? []).map(like => ({
      ...plain<LikeDetailFields>(like),
      sender: userInfoOf(state, like.senderId),
    })),
  ),
);

export const memoizeLikeUserInfoList = withMemo(
  memoized((state, feedId: string) =>
    (likeInfosByFeedId(state, feedId).likeUserIds?.toArray() ?? []).map(id => userInfoOf(state, id)),
  ),
);

export const memoizeCommentsByParentId = withMemo(
  memoized((state, parentId: string) =>
    commentIdsByParentId(state, parentId).map(id => plain<PlainComment>(commentById(state, id))),
  ),
);

const isAwaitingReplies = lookupSelector((state, id: string) => state.comment.idsAwaitingReplies.has(id));

/** A comment with its replies. The replies' likes are omitted, so that a new like doesn't re-render them. */
const commentWithReplies = memoized((state, id: string, platform?: string) => {
  const detail = commentDetailById(state, id, platform);
  const areRepliesLoading = detail.commentCount > 0 && !detail.comments.length && isAwaitingReplies(state, id);
  return {...detail, comments: detail.comments.map(withoutLikes), areRepliesLoading};
});

export const memoizeCommentDetailById = withMemo(commentWithReplies);

export const memoizeCommentBasicInfoList = withMemo(
  memoized((state, parentId: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId), true).map(id => commentWithoutLikes(state, id)),
  ),
);

export const memoizeCommentDetailInfoList = withMemo(
  memoized((state, parentId: string, platform?: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId)).map(id =>
      commentWithReplies(state, id, platform),
    ),
  ),
);
