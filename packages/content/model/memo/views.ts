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

/**
 * Adds the `memo` parameter that callers pass. These selectors don't use it, because `memoized` caches their results.
 */
const withMemo =
  <A extends unknown[], R>(select: (state: RootState, ...args: A) => R) =>
  (state: RootState, _memo: Memo, ...args: A): R =>
    select(state, ...args);

/** A comment without its likes, which change more often than its text. */
const commentWithoutLikes = memoized((state, id: string) => withoutLikes(commentBaseInfoById(state, id)));

function withoutLikes({likeFlag: _flag, likeCount: _count, ...info}: CommentBaseInfo) {
  return info;
}

const {feedDetail, reviewDetail} = detailsWith(commentWithoutLikes);

export const memoizeCommentBaseInfoById = withMemo(commentWithoutLikes);

export const memoizeFeedDetailById = withMemo(feedDetail);
export const memoizeReviewDetailById = withMemo(reviewDetail);

/** The gifts that a feed has received, each with its sender. */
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

/** A comment with its first replies, without the likes of the replies. */
const detailWithoutLikes = memoized((state, id: string, platform?: string) => {
  const detail = commentDetailById(state, id, platform);
  return {...detail, comments: detail.comments.map(withoutLikes)};
});

export const memoizeCommentDetailById = withMemo(detailWithoutLikes);

export const memoizeCommentBasicInfoList = withMemo(
  memoized((state, parentId: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId), true).map(id => commentWithoutLikes(state, id)),
  ),
);

export const memoizeCommentDetailInfoList = withMemo(
  memoized((state, parentId: string, platform?: string) =>
    getSortedCommentIds(state, commentIdsByParentId(state, parentId)).map(id =>
      detailWithoutLikes(state, id, platform),
    ),
  ),
);
