import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {outcome} from '@/packages/common/outcome';
import {CommentView} from './CommentView';
import {type CommentRow, type CommentTarget, typeOfRow} from './comment';
import {SubCommentPreviewList} from './SubCommentPreviewList';

const CommentListCell = memo((row: CommentRow) => {
  const {id, creatorId, avatar, nickname, creator, commentType, comments, commentCount, passedProps} = row;
  // only reviews show the author's role and school
  const author = typeOfRow(row) === 'review' ? creator : {id: creatorId, avatar, nickname, gender: creator?.gender};
  return (
    <View style={styles.block}>
      <RightDivider />
      <CommentView {...row} creator={author} />
      <SubCommentPreviewList
        comments={comments}
        commentCount={commentCount}
        isLoading={row.areRepliesLoading}
        parentId={id}
        parentType={commentType}
        from={passedProps?.from}
        notifyPayload={passedProps?.notifyPayload}
        haveDeleteCommentPerm={passedProps?.haveDeleteCommentPerm}
        onSubCommentPressed={(item, options) => openReplySheet(row, item, options)}
      />
    </View>
  );
});
export default CommentListCell;

interface Pressed {
  commentId: string;
  withDelete: boolean;
}

/**
 * Opens the action sheet of a reply. An answer to the reply is posted under the first-level comment, with the reply's
 * author as `replyTo`.
 */
function openReplySheet(row: CommentRow, item: CommentTarget, {commentId, withDelete}: Pressed) {
  const {id, parent, parentType = 'feed', operations} = row;
  const type = typeOfRow(row);
  const above = {id: parent, type: parentType};
  const {deleteComment} = operations ?? {};
  const parentInfo = {id, type, parentInfo: above};
  operations?.onOpenOperation?.(
    {...item, id, type, parentInfo: above},
    {
      withModify: false,
      withDelete,
      onDeleteComment: () => deleteComment && outcome(deleteComment, {platform: osName, commentId, parentInfo}),
    },
  );
}

const styles = StyleSheet.create({block: {backgroundColor: Colors.white}});
