import {
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Message} from '@/app/img';
import {open, type SceneProps} from '@/app/router';

type CommentListProps = Pick<
  SceneProps['COMMENT_LIST'],
  'parentInfo' | 'notifyPayload' | 'isGroupAdmin' | 'containerStyle' | 'from'
>;

interface MessageBoardEntryProps extends CommentListProps {
  msgNum?: number;
  discussionPlaceHolder?: string;
  activeUserId?: string;
  /** Sent on a tap, in addition to `customAnalPayload`. */
  analPayload?: {enterComment?: AnalyticsPayload};
  customAnalPayload?: AnalyticsPayload;
  backgroundColor?: string;
  underlayColor?: string;
  textStyle?: StyleProp<TextStyle>;
  icon?: ImageSourcePropType;
  discussionStyle?: StyleProp<ViewStyle>;
}

/** A link to a message board, with the number of messages. */
export function MessageBoardEntry({msgNum = 0, discussionPlaceHolder, ...props}: MessageBoardEntryProps) {
  const {parentInfo, notifyPayload, isGroupAdmin, containerStyle, from, analPayload, customAnalPayload} = props;
  const {backgroundColor = '#ddeed5', underlayColor, textStyle, icon = Message, discussionStyle} = props;
  const onOpenCommentList = () =>
    open('COMMENT_LIST', {
      title: discussionPlaceHolder || '留言板',
      commentCount: msgNum,
      parentInfo,
      notifyPayload,
      isGroupAdmin,
      containerStyle,
      from,
    });
  return (
    <View style={[{backgroundColor}, discussionStyle]}>
      <TouchButton
        changeUnderlayColor={Boolean(underlayColor)}
        underlayColor={underlayColor}
        changeOpacity={!underlayColor}
        analPayload={analPayload?.enterComment}
        customAnalPayload={customAnalPayload}
        onPress={onOpenCommentList}
        style={styles.bar}
      >
        <Image source={icon} />
        <Text numberOfLines={1} style={[styles.text, textStyle]}>
          {`${discussionPlaceHolder || '留言板 '}(${msgNum})`}
        </Text>
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {minHeight: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', paddingHorizontal: 15},
  text: {flexShrink: 1, marginLeft: 6, fontSize: Sizes.font14, lineHeight: 20, color: Colors.white},
});
