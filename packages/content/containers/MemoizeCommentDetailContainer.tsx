import {Container, type GivenBy, type Shows} from '@/packages/common/Container';
import {memoizeCommentDetailById, memoizeReviewDetailById} from '../model/memo/views';
import {type CommentDetailProps, commentPage} from './commentPage';

const memoizedPage = commentPage(memoizeCommentDetailById, memoizeReviewDetailById);
export type MemoizeCommentDetailGiven = GivenBy<typeof memoizedPage>;

/** One comment or review with its replies; a change elsewhere doesn't draw it again. */
export const MemoizeCommentDetailContainer = <View,>(own: CommentDetailProps & Shows<View, typeof memoizedPage>) => (
  <Container spec={memoizedPage} {...own} />
);
