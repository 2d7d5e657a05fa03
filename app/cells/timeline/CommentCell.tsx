import {setStringAsync} from 'expo-clipboard';
import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import type {ParentInfo} from '@/app/components/comment/commentParent';
import type {CellProps} from '@/app/components/lists/cell';
import {openActionSheetWith, WARNING_COLOR} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {RowBody} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailSmallComment} from '@/app/img';
import {osName} from '@/app/platform/os';
import {timeText} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {CommentFields} from '@/packages/content/model/records/comment';
import {AtUserText} from '../parts/AtUserText';
import type {Author} from '../parts/AuthorView';
import {ReactionRow, UserName} from './ReactionRow';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    replyComment?: (user?: Author) => void;
    deleteComment?: (params: ActionParams<{commentId: string; parentInfo?: ParentInfo}>) => unknown;
  }

  interface PassedProps {
    /** The timeline entry that the comments belong to. */
    statusId?: string;
    haveDeleteCommentPerm?: boolean;
  }
}

interface Row extends Partial<CellProps> {
  comment?: Partial<CommentFields>;
  creator?: Author;
  /** The user whom the comment answers. */
  replyToUser?: Author;
}

async function copy(text = '') {
  if (await setStringAsync(text)) showToast({text: '复制成功', type: 'success'});
}

function openMenu({comment = {}, creator, operations, config, passedProps}: Row) {
  const {id: commentId = '', parentType, creatorId, abstract} = comment;
  const isOwn = Boolean(config?.activeUserId) && config?.activeUserId === creatorId;
  const parentInfo = {id: passedProps?.statusId, type: parentType as ParentInfo['type']};
  const presses: Parameters<typeof openActionSheetWith>[0][number][] = [
    ['回复', () => operations?.replyComment?.(creator)],
    ['复制', () => copy(abstract)],
  ];
  if (isOwn || passedProps?.haveDeleteCommentPerm) {
    // no toast if the deletion fails: the operation logs the error, and the comment stays
    const remove = () =>
      operations?.deleteComment && outcome(operations.deleteComment, {platform: osName, commentId, parentInfo});
    presses.push(['删除', remove, WARNING_COLOR]);
  }
  openActionSheetWith(presses);
}

/** A comment on an entry of a timeline. */
const CommentCell = memo((row: Row) => {
  const {comment = {}, creator = {}, replyToUser, operations, passedProps} = row;
  const from = passedProps?.from;
  return (
    <ReactionRow user={creator} from={from} isLastRow={passedProps?.isLastRow} onPress={() => openMenu(row)}>
      <View style={styles.names}>
        <UserName user={creator} from={from} />
        {replyToUser && (
          <>
            <Text style={styles.word}>回复</Text>
            <UserName user={replyToUser} from={from} />
          </>
        )}
      </View>
      <AtUserText content={comment.text} atUsers={plain(comment.atUsers)} from={from} textStyle={styles.text} />
      <View style={styles.foot}>
        <RowBody label={comment.text}>
          <Text style={styles.time}>{timeText(comment.createdAt)}</Text>
        </RowBody>
        <TouchButton
          changeOpacity
          accessibilityLabel="回复"
          hitSlop={8}
          onPress={() => operations?.replyComment?.(creator)}
          style={styles.reply}
        >
          <Image source={DetailSmallComment} />
        </TouchButton>
      </View>
    </ReactionRow>
  );
});
export default CommentCell;

const styles = StyleSheet.create({
  names: {flexDirection: 'row', alignItems: 'center', gap: 6},
  word: {flexShrink: 0, fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
  text: {marginTop: 4, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  foot: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 4},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  reply: {minWidth: 36, minHeight: 28, alignItems: 'flex-end', justifyContent: 'center'},
});
