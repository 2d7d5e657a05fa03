import {Container, type ContainerProps, type ProvidedProps} from '@/packages/common/Container';
import {memoizeCommentDetailById, memoizeReviewDetailById} from '../model/memo/views';
import {type CommentDetailProps, createCommentPageSpec} from './commentPage';

const memoizedPage = createCommentPageSpec(memoizeCommentDetailById, memoizeReviewDetailById);
export type MemoizeCommentDetailProvidedProps = ProvidedProps<typeof memoizedPage>;

/** Provides a comment or review with its replies. The likes of the replies are missing. */
export const MemoizeCommentDetailContainer = <View,>(
  own: CommentDetailProps & ContainerProps<View, typeof memoizedPage>,
) => <Container spec={memoizedPage} {...own} />;
