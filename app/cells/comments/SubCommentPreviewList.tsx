import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {CommentTarget, CommentType, Reply} from './comment';
import SubCommentCell from './SubCommentCell';

interface SubCommentPreviewListProps {
  comments?: readonly Reply[];
  commentCount?: number;
  isLoading?: boolean;
  parentId: string;
  parentType?: CommentType;
  notifyPayload?: object;
  from?: Attribution;
  haveDeleteCommentPerm?: boolean;
  onSubCommentPressed: (item: CommentTarget, options: {commentId: string; withDelete: boolean}) => void;
}

const SHOWN = 3;
/** The heights of a reply of one line and of the link to all replies. */
const REPLY_HEIGHT = 57;
const LINK_HEIGHT = 41;

/** Reserves space for replies, which load after their comment, so that the comments below hardly move. */
const spaceFor = (count: number) => ({
  minHeight: Math.min(count, SHOWN) * REPLY_HEIGHT + (count > SHOWN ? LINK_HEIGHT : 0),
  justifyContent: 'flex-end' as const,
});

export function SubCommentPreviewList({comments = [], commentCount = 0, ...props}: SubCommentPreviewListProps) {
  const {isLoading, parentId, parentType, notifyPayload, from, haveDeleteCommentPerm, onSubCommentPressed} = props;
  const press = ({id, content, creatorId, nickname, isCreator}: Reply) =>
    onSubCommentPressed(
      {content, replyTo: creatorId, replyToName: nickname, notifyPayload},
      {commentId: id, withDelete: Boolean(isCreator || haveDeleteCommentPerm)},
    );
  const shown = comments.slice(0, SHOWN);
  // if the replies can't be loaded, their reserved space disappears, which moves the comments below
  useBlockPressesOnChange(!isLoading && !shown.length && commentCount > 0);
  return (
    <View style={isLoading && spaceFor(commentCount)}>
      {shown.map(reply => (
        <SubCommentCell key={reply.id} {...reply} from={from} onPress={press} />
      ))}
      {/* `comments` may be empty although there are replies, because they are fetched separately from their comment */}
      {commentCount > shown.length && (
        <View style={styles.more}>
          <Divider />
          <TouchButton
            changeOpacity
            onPress={() => open('COMMENT_DETAIL', {id: parentId, commentType: parentType, notifyPayload, from})}
            buttonStyle={styles.link}
            style={styles.area}
          >
            <Text style={styles.text}>··· 查看更多回复</Text>
          </TouchButton>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  more: {paddingLeft: 55},
  link: {alignSelf: 'flex-start'},
  area: {minHeight: 40, justifyContent: 'center', paddingRight: 15},
  text: {fontSize: Sizes.font13, color: Colors.textBB9},
});
