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
import {feedDetail, reviewDetail, type Views} from '../feed/detailViews';
import {likeInfosByFeedId} from '../feed/lookups';
import {infoOf} from '../feed/views';
import type {PlainComment} from '../records/comment';
import type {LikeDetailFields} from '../records/feed/LikeDetail';
import {type Built, rebuilt} from '../utils/remembered';

/*
 * A view holds on to exactly what it was built from, so that two views of one screen both notice a change that concerns
 * both, and none is built again for another's.
 */
function keep<T extends object>(memo: Memo, name: string, id: string | undefined, from: unknown[], build: () => T): T {
  const key = `memoize${name}:${id}`;
  const last: Built<T> | undefined = memo.get(key);
  const built = rebuilt(last, from, build);
  if (built !== last) memo.set(key, built);
  return built.result;
}

/** A whole page or list: nothing is looked at while no slice changed that it could read. */
const page = <T extends object>(
  state: RootState,
  memo: Memo,
  name: string,
  id: string,
  build: () => T,
  platform = '',
): T => keep(memo, `Page:${name}`, id, [state.feed, state.comment, state.user, platform], build);

/** A comment without its likes: those change more often than what it says. */
export const memoizeCommentBaseInfoById = (state: RootState, memo: Memo, id: string) => {
  const info = commentBaseInfoById(state, id);
  return keep(memo, 'CommentBaseInfoById', id, [info], () => withoutLikes(info));
};

function withoutLikes({likeFlag: _flag, likeCount: _count, ...info}: CommentBaseInfo) {
  return info;
}

type QuietComment = ReturnType<typeof withoutLikes>;

const viewsIn = (memo: Memo): Views<QuietComment> => ({
  keep: (name, id, _owner, from, build) => keep(memo, name, id, from, build),
  comment: (state, id) => memoizeCommentBaseInfoById(state, memo, id),
});

/** The page of an article. */
export const memoizeFeedDetailById = (state: RootState, memo: Memo, feedId: string, platform?: string) =>
  page(state, memo, 'FeedDetail', feedId, () => feedDetail(viewsIn(memo), state, feedId, platform), platform);

export const memoizeReviewDetailById = (state: RootState, memo: Memo, reviewId: string, platform?: string) =>
  reviewDetail(viewsIn(memo), state, reviewId, platform);

/** The gifts that a feed got, each with who sent it. */
export function memoizeLikeInfoList(state: RootState, memo: Memo, feedId: string) {
  const likes = likeInfosByFeedId(state, feedId).likeList?.toArray() ?? [];
  const rows = likes.map(like => {
    const sender = infoOf(state, like.senderId);
    return keep(memo, 'like', like.id, [like, sender], () => ({...plain<LikeDetailFields>(like), sender}));
  });
  return keep(memo, 'LikeInfoList', feedId, rows, () => rows);
}

export function memoizeLikeUserInfoList(state: RootState, memo: Memo, feedId: string) {
  const users = likeInfosByFeedId(state, feedId).likeUserIds?.toArray() ?? [];
  const infos = users.map(id => infoOf(state, id));
  return keep(memo, 'LikeUserInfoList', feedId, infos, () => infos);
}

export function memoizeCommentsByParentId(state: RootState, memo: Memo, parentId: string) {
  const comments = commentIdsByParentId(state, parentId).map(id => plain<PlainComment>(commentById(state, id)));
  return keep(memo, 'CommentsByParentId', parentId, comments, () => comments);
}

/** A comment with its first replies. */
export function memoizeCommentDetailById(state: RootState, memo: Memo, id: string, platform?: string) {
  const detail = commentDetailById(state, id, platform);
  return keep(memo, 'CommentDetailById', id, [detail], () => ({
    ...detail,
    comments: detail.comments.map(withoutLikes),
  }));
}

export const memoizeCommentBasicInfoList = (state: RootState, memo: Memo, parentId: string) =>
  page(state, memo, 'CommentBasicInfoList', parentId, () => {
    const ids = getSortedCommentIds(state, commentIdsByParentId(state, parentId), true);
    return ids.map(id => memoizeCommentBaseInfoById(state, memo, id));
  });

export const memoizeCommentDetailInfoList = (state: RootState, memo: Memo, parentId: string, platform?: string) => {
  const build = () => {
    const ids = getSortedCommentIds(state, commentIdsByParentId(state, parentId));
    return ids.map(id => memoizeCommentDetailById(state, memo, id, platform));
  };
  return page(state, memo, 'CommentDetailInfoList', parentId, build, platform);
};
