import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {CommentTarget, CommentType, Reply} from './comment';
import SubCommentCell from './SubCommentCell';

interface SubCommentPreviewListProps {
  comments?: readonly Reply[];
  commentCount?: number;
  parentId: string;
  parentType?: CommentType;
  notifyPayload?: object;
  from?: Attribution;
  haveDeleteCommentPerm?: boolean;
  onSubCommentPressed: (item: CommentTarget, options: {commentId: string; withDelete: boolean}) => void;
}

const SHOWN = 3;

export function SubCommentPreviewList({comments = [], commentCount = 0, ...props}: SubCommentPreviewListProps) {
  const {parentId, parentType, notifyPayload, from, haveDeleteCommentPerm, onSubCommentPressed} = props;
  const press = ({id, content, creatorId, nickname, isCreator}: Reply) =>
    onSubCommentPressed(
      {content, replyTo: creatorId, replyToName: nickname, notifyPayload},
      {commentId: id, withDelete: Boolean(isCreator || haveDeleteCommentPerm)},
    );
  const shown = comments.slice(0, SHOWN);
  return (
    <View>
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
