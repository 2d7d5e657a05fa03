import {Container, type GivenBy, type Shows} from '@/packages/common/Container';
import {commentDetailById} from '../model/comment/selectors';
import {reviewDetailById} from '../model/feed/detailViews';
import {type CommentDetailProps, commentPage} from './commentPage';

const livelyPage = commentPage(
  (state, _memo, id, platform) => commentDetailById(state, id, platform),
  (state, _memo, id, platform) => reviewDetailById(state, id, platform),
);
export type CommentDetailGiven = GivenBy<typeof livelyPage>;

/** The same with the likes of the replies. */
export const CommentDetailContainer = <View,>(own: CommentDetailProps & Shows<View, typeof livelyPage>) => (
  <Container spec={livelyPage} {...own} />
);
