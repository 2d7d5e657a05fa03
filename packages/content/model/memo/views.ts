import {memoized} from '@/packages/common/memoized';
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
import {detailsWith} from '../feed/detailViews';
import {likeInfosByFeedId} from '../feed/lookups';
import {infoOf} from '../feed/views';
import type {PlainComment} from '../records/comment';
import type {LikeDetailFields} from '../records/feed/LikeDetail';

/** Views are remembered by themselves: they need nothing of the memo, in which the base selectors note changes. */
const withMemo =
  <A extends unknown[], R>(select: (state: RootState, ...args: A) => R) =>
  (state: RootState, _memo: Memo, ...args: A): R =>
    select(state, ...args);

/** A comment without its likes: those change more often than what it says. */
const quietComment = memoized((state, id: string) => withoutLikes(commentBaseInfoById(state, id)));

function withoutLikes({likeFlag: _flag, likeCount: _count, ...info}: CommentBaseInfo) {
  return info;
}

const {feedDetail, reviewDetail} = detailsWith(quietComment);

export const memoizeCommentBaseInfoById = withMemo(quietComment);

/** The page of an article. */
export const memoizeFeedDetailById = withMemo(feedDetail);
export const memoizeReviewDetailById = withMemo(reviewDetail);

/** The gifts that a feed got, each with who sent it. */
export const memoizeLikeInfoList = withMemo(
  memoized((state, feedId: string) =>
    (likeInfosByFeedId(state, feedId).likeList?.toArray() ?? []).map(like => ({
      ...plain<LikeDetailFields>(like),
      sender: infoOf(state, like.senderId),
    })),
  ),
);

export const memoizeLikeUserInfoList = withMemo(
  memoized((state, feedId: string) =>
    (likeInfosByFeedId(state, feedId).likeUserIds?.toArray() ?? []).map(id => infoOf(state, id)),
  ),
);

export const memoizeCommentsByParentId = withMemo(
  memoized((state, parentId: string) =>
    commentIdsByParentId(state, parentId).map(id => plain<PlainComment>(commentById(state, id))),
  ),
);

/** A comment with its first replies. */
const quietDetail = memoized((state, id: string, platform?: string) => {
  const detail = commentDetailById(state, id, platform);
  return {...detail, comments: detail.comments.map(withoutLikes)};
});

export const memoizeCommentDetailById = withMemo(quietDetail);

export const memoizeCommentBasicInfoList = withMemo(
  memoized((state, parentId: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId), true).map(id => quietComment(state, id)),
  ),
);

export const memoizeCommentDetailInfoList = withMemo(
  memoized((state, parentId: string, platform?: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId)).map(id => quietDetail(state, id, platform)),
  ),
);
