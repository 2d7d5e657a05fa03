import {Container, type ContainerProps} from '@/packages/common/Container';
import {commentDetailById} from '../model/comment/selectors';
import {reviewDetailById} from '../model/feed/detailViews';
import {type CommentDetailProps, createCommentPageSpec} from './commentPage';

const pageWithLikes = createCommentPageSpec(
  (state, _memo, id, platform) => commentDetailById(state, id, platform),
  (state, _memo, id, platform) => reviewDetailById(state, id, platform),
);

/** Like `MemoizeCommentDetailContainer`, but with the likes of the replies. */
export const CommentDetailContainer = <View,>(own: CommentDetailProps & ContainerProps<View, typeof pageWithLikes>) => (
  <Container spec={pageWithLikes} {...own} />
);
