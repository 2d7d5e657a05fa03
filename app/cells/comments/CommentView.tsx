import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DEFAULT_NICK_NAME, NORMAL, STUDENT, TEACHER} from '@/app/constants/userTypes';
import {TeacherIdenty} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {trimString} from '@/app/services/CommonUtils';
import {outcome} from '@/packages/common/outcome';
import {AtUserText} from '../parts/AtUserText';
import {CommentBottomBar} from './CommentBottomBar';
import {type CommentRow, openProfile, parentOf, targetOf, typeOfRow} from './comment';
import {StarRating} from './StarRating';

interface CommentViewProps extends CommentRow {
  from?: Attribution;
  showFullContent?: boolean;
}

const SHOWN = 100;
const TYPES_WITH_SCHOOL: (string | undefined)[] = [NORMAL, STUDENT, TEACHER];

export const CommentView = memo((props: CommentViewProps) => {
  const {creator = {}, activeUserId, content = '', abstract = '', atUsers = [], showFullContent} = props;
  const {score = 0, createdAt, pubTime, likeFlag, likeCount, commentCount} = props;
  const from = props.passedProps?.from ?? props.from;
  const isReview = typeOfRow(props) === 'review';
  const isCut = !showFullContent && [...abstract].length > SHOWN;
  return (
    <TouchRow
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      onPress={() => openSheet(props, from)}
      style={styles.row}
    >
      <RoundAvatar
        person={creator}
        size={32}
        viewProfileEnabled
        isSelf={creator.id === activeUserId}
        from={calcuStatFromParam('user', from)}
      />
      <View style={styles.column}>
        <Names {...props} from={from} />
        {isReview && score > 0 && (
          <View style={styles.stars}>
            <Text style={styles.word}>给文章评了星</Text>
            <StarRating totalStarCount={score} selStarCount={score} />
          </View>
        )}
        <AtUserText
          content={showFullContent ? content : trimString(abstract, SHOWN)}
          atUsers={atUsers}
          from={from}
          textStyle={styles.text}
        />
        {isCut && (
          <TouchButton changeOpacity onPress={() => openDetail(props, from)} buttonStyle={styles.more}>
            <Text style={styles.moreText}>查看更多</Text>
          </TouchButton>
        )}
        <CommentBottomBar
          createdAt={createdAt}
          pubTime={pubTime}
          likeFlag={likeFlag}
          likeCount={likeCount}
          commentCount={commentCount}
          activeUserId={activeUserId}
          label={content || abstract}
          onPostLike={() => postLike(props)}
          onReply={() => (activeUserId ? props.operations?.onOpenComment?.(targetOf(props)) : open('LOGIN_VIEW'))}
        />
      </View>
    </TouchRow>
  );
});

function Names({nickname, creator, creatorId, creatorDetail, activeUserId, from}: CommentViewProps) {
  const {type} = creator ?? {};
  return (
    <View style={styles.names}>
      <TouchButton
        changeOpacity
        onPress={() => openProfile(creatorId, activeUserId, from)}
        buttonStyle={styles.person}
        style={styles.nameArea}
      >
        <Text numberOfLines={1} style={styles.name}>
          {nickname || DEFAULT_NICK_NAME}
        </Text>
      </TouchButton>
      {TYPES_WITH_SCHOOL.includes(type) && Boolean(creatorDetail?.school) && (
        <Text numberOfLines={1} style={styles.school}>
          {creatorDetail?.school}
        </Text>
      )}
      {type === TEACHER && <Image source={TeacherIdenty} />}
    </View>
  );
}

const openDetail = (row: CommentRow, from?: Attribution) =>
  open('COMMENT_DETAIL', {
    id: row.id,
    commentType: typeOfRow(row),
    notifyPayload: row.passedProps?.notifyPayload,
    from,
  });

function openSheet(row: CommentRow, from?: Attribution) {
  const {id, isCreator = false, operations, passedProps = {} as NonNullable<CommentRow['passedProps']>} = row;
  const parentInfo = parentOf(row);
  const isReview = typeOfRow(row) === 'review';
  const {deleteReview, deleteComment} = operations ?? {};
  operations?.onOpenOperation?.(
    {...targetOf(row), from},
    {
      withModify: false,
      withDelete: isCreator || Boolean(isReview ? passedProps.haveDeleteReviewPerm : passedProps.haveDeleteCommentPerm),
      commentType: typeOfRow(row),
      // no toast if the deletion fails: the operation logs the error, and the comment stays
      onDeleteComment: () =>
        isReview
          ? deleteReview && outcome(deleteReview, {platform: osName, reviewId: id})
          : deleteComment && outcome(deleteComment, {platform: osName, commentId: id, parentInfo}),
    },
  );
}

async function postLike(row: CommentRow): Promise<boolean> {
  const {id, parent, parentType, abstract, likeFlag, operations, passedProps} = row;
  const operation = likeFlag ? operations?.unlike : operations?.like;
  if (!operation) return false;
  const list = passedProps?.parentInfo;
  const {ok} = await outcome(operation, {
    parentId: id,
    parentType: typeOfRow(row),
    superParentType: parentType,
    superParentId: parent,
    superParentAbs: abstract,
    ...(list && {superParentSubType: list.subType, superParentName: list.name}),
  });
  return ok;
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 8, paddingTop: 12, paddingHorizontal: 15, paddingBottom: 4},
  column: {flex: 1},
  names: {minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: 6},
  person: {flexShrink: 1},
  nameArea: {minHeight: 24, justifyContent: 'center'},
  name: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.textBB9},
  school: {flexShrink: 0, maxWidth: 120, fontSize: Sizes.font11, lineHeight: 15, color: Colors.text75},
  stars: {flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 2},
  word: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  text: {marginTop: 3, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  more: {alignSelf: 'flex-start', paddingVertical: 4},
  moreText: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.textBB9},
});
