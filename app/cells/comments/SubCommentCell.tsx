import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DEFAULT_NICK_NAME} from '@/app/constants/userTypes';
import {osName} from '@/app/platform/os';
import {iGetInnerText} from '@/app/services/HtmlTextUtils';
import {timeText} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import {AtUserText} from '../parts/AtUserText';
import {openProfile, type Reply} from './comment';

interface SubCommentCellProps extends Reply {
  from?: Attribution;
  /** Called instead of opening the action sheet. */
  onPress?: (reply: Reply) => void;
}

/** A reply to a comment or to another reply. */
const SubCommentCell = memo(({onPress, ...reply}: SubCommentCellProps) => {
  const {creatorId, replyTo, activeUserId, createdAtTimestamp, atUsers = []} = reply;
  const from = reply.from ?? reply.passedProps?.from;
  const content = iGetInnerText(reply.content);
  const name = (userId?: string, nickname?: string) => (
    <Text accessibilityRole="link" onPress={() => openProfile(userId, activeUserId, from)} style={styles.name}>
      {nickname || DEFAULT_NICK_NAME}
    </Text>
  );
  return (
    <View style={styles.block}>
      <Divider />
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={() => (onPress ? onPress(reply) : openSheet(reply))}
        style={styles.row}
      >
        <Text style={styles.text}>
          {name(creatorId, nicknameOf(reply))}
          {Boolean(replyTo) && (
            <>
              <Text style={styles.word}> 回复 </Text>
              {name(replyTo, reply.replyToName)}
            </>
          )}
          {': '}
          <AtUserText content={content} atUsers={atUsers} from={from} />
        </Text>
        <RowBody label={content}>
          <Text style={styles.time}>{timeText(createdAtTimestamp)}</Text>
        </RowBody>
      </TouchRow>
    </View>
  );
});
export default SubCommentCell;

const nicknameOf = ({nickname, creator, creatorInfo}: Reply) => nickname ?? (creator ?? creatorInfo)?.nickname;

/**
 * Opens the action sheet of a reply. An answer to the reply is posted under the first-level comment, with the reply's
 * author as `replyTo`.
 */
function openSheet(reply: Reply) {
  const {id, content, creatorId, isCreator = false, operations, passedProps} = reply;
  const first = passedProps?.parentInfo ?? {};
  const {deleteComment} = operations ?? {};
  operations?.onOpenOperation?.(
    {
      id: first.id,
      type: first.type,
      content,
      replyTo: creatorId,
      replyToName: nicknameOf(reply),
      parentInfo: first.parentInfo,
      notifyPayload: passedProps?.notifyPayload,
    },
    {
      withDelete: isCreator || Boolean(passedProps?.haveDeleteCommentPerm),
      onDeleteComment: () =>
        deleteComment && outcome(deleteComment, {platform: osName, commentId: id, parentInfo: first}),
    },
  );
}

const styles = StyleSheet.create({
  block: {paddingLeft: 55, backgroundColor: Colors.white},
  row: {paddingVertical: 8, paddingRight: 15},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.mainTextColor},
  name: {color: Colors.textBB9},
  word: {color: Colors.text75},
  time: {marginTop: 2, fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
