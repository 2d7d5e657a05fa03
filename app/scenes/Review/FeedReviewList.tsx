import {memo, useMemo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import CommentListCell from '@/app/cells/comments/CommentListCell';
import type {CommentRow} from '@/app/cells/comments/comment';
import {AtUserText} from '@/app/cells/parts/AtUserText';
import {RightDivider} from '@/app/components/Divider';
import type {CellOperations} from '@/app/components/lists/cell';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailStarSel} from '@/app/img';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router/sceneTable';
import {timeText} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import {DiscussionHeader, NoDiscussion, SectionPlaceholder} from '../Comment/DiscussionSection';
import {openReviewWriting, ownReviewOf} from './openReviewWriting';

interface ReviewRow extends CommentRow {
  /** False if the review consists of stars only. */
  hasContent?: boolean;
}

interface Operations
  extends Pick<CellOperations, 'like' | 'unlike' | 'deleteReview' | 'onOpenComment' | 'onOpenOperation'> {
  deleteComment?: (params: any) => unknown;
}

interface FeedReviewListProps
  extends Operations,
    Pick<SceneProps['FEED_REVIEW'], 'feedId' | 'feedType' | 'title' | 'starDesc' | 'publishReview'> {
  activeUserId?: string;
  /** Newest first. */
  reviews?: Iterable<object>;
  showReview?: boolean;
  /** The reader is the author of the article. */
  isCreator?: boolean;
  haveWriteReviewPerm?: boolean;
  /** The reader edits a group to which the article was contributed. */
  isFeedRelaGroupEditor?: boolean;
  haveDeleteReviewPerm?: boolean;
  haveDeleteCommentPerm?: boolean;
  /** The number of reviews according to the article's record. */
  reviewCount?: number;
  load: 'loading' | 'ready' | 'failed';
  reload: () => void;
}

const FROM = {source: 'feedDetail', subSource: 'review', objectId: ''};

/** The reviews of an article by teachers and editors. */
export const FeedReviewList = memo((props: FeedReviewListProps) => {
  const {activeUserId, showReview, isCreator, haveWriteReviewPerm, isFeedRelaGroupEditor, load, reload} = props;
  const reviews = plain<ReviewRow[]>(props.reviews ?? []);
  const shared = useShared(props);
  const own = ownReviewOf(reviews, activeUserId);
  const written = reviews.filter(({hasContent}) => hasContent);
  const mayWrite = Boolean(haveWriteReviewPerm || isFeedRelaGroupEditor);
  const isKnown = load === 'ready';
  if (!isKnown && !reviews.length) {
    const isExpected = load === 'failed' || mayWrite || props.reviewCount;
    if (!isExpected) return null;
    return (
      <View style={styles.block}>
        <SectionPlaceholder text="点评" hasFailed={load === 'failed'} reload={reload} />
      </View>
    );
  }
  if (!mayWrite && !own && !written.length) return null;

  const write = () => openReviewWriting({...props, reviews});
  const analPayload = {code: 60210, event: '文章详情-发表点评'};
  // the reader's own review may not have loaded yet
  const canWrite = isKnown && mayWrite && !isCreator && !own;
  return (
    <View style={styles.block}>
      <DiscussionHeader
        text={`${written.length}条点评`}
        button={canWrite ? {text: '写点评', analPayload, onPress: write} : undefined}
      />
      {showReview && reviews.length ? (
        <>
          {own && <OwnReview {...props} review={own} write={write} />}
          {written.map(review => (
            <CommentListCell key={review.id} {...review} commentType="review" {...shared} />
          ))}
        </>
      ) : (
        <NoDiscussion text="暂时还没有点评" />
      )}
    </View>
  );
});

/** Props that all rows share, memoized so that a like re-renders only one row. */
function useShared(props: FeedReviewListProps) {
  const {feedId, feedType, title, haveDeleteReviewPerm, haveDeleteCommentPerm} = props;
  const {like, unlike, deleteReview, deleteComment, onOpenComment, onOpenOperation} = props;
  const operations = useMemo(
    () => ({like, unlike, deleteReview, deleteComment, onOpenComment, onOpenOperation}) as CellOperations,
    [like, unlike, deleteReview, deleteComment, onOpenComment, onOpenOperation],
  );
  const passedProps = useMemo(
    () => ({
      index: 0,
      isLastRow: false,
      parentInfo: {type: 'feed' as const, id: feedId},
      notifyPayload: {feedId, feedType, title},
      from: FROM,
      haveDeleteReviewPerm,
      haveDeleteCommentPerm,
    }),
    [feedId, feedType, title, haveDeleteReviewPerm, haveDeleteCommentPerm],
  );
  return {operations, passedProps};
}

interface OwnReviewProps extends FeedReviewListProps {
  review: ReviewRow;
  write: () => void;
}

function OwnReview({review, write, onOpenOperation, deleteReview}: OwnReviewProps) {
  const {id, score = 0, pubTime, hasContent, content, atUsers} = review;
  const openSheet = () =>
    onOpenOperation?.(undefined, {
      withModify: true,
      commentType: 'review',
      onModifyComment: write,
      // the operation logs a failure itself, and the review stays
      onDeleteComment: () => deleteReview && outcome(deleteReview, {platform: osName, reviewId: id}),
    });
  return (
    <View>
      <RightDivider />
      <TouchRow changeUnderlayColor onPress={openSheet} buttonStyle={styles.own} style={styles.ownBody}>
        <RowBody label={`我的点评 ${score}星`} style={styles.line}>
          <Text style={styles.label}>我的点评</Text>
          {Array.from({length: score}, (_, index) => (
            <Image key={index} source={DetailStarSel} style={styles.star} />
          ))}
          <View style={styles.gap} />
          <Text style={styles.time}>{timeText(pubTime)}</Text>
        </RowBody>
        {hasContent && <AtUserText content={content} atUsers={atUsers} from={FROM} textStyle={styles.text} />}
      </TouchRow>
    </View>
  );
}

const styles = StyleSheet.create({
  block: {marginTop: 10, backgroundColor: Colors.white},
  own: {margin: 15, borderRadius: 6, backgroundColor: Colors.bgColorF4},
  ownBody: {padding: 12, gap: 6},
  line: {flexDirection: 'row', alignItems: 'center', gap: 2},
  label: {marginRight: 6, fontSize: Sizes.font13, fontWeight: 'bold', color: Colors.mainTextColor},
  star: {width: 14, height: 14},
  gap: {flex: 1},
  time: {fontSize: Sizes.font12, color: Colors.text75},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.mainTextColor},
});
