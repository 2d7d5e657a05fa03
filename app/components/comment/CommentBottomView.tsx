import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PAGE_PADDING_BOTTOM} from '../pageMetrics';
import {TouchButton} from '../TouchButton';
import type {CommentParent} from './commentParent';

interface CommentBottomViewProps {
  parentInfo: CommentParent;
  notifyPayload?: object;
  placeholder?: string;
  onOpenCommentInput: (parent: CommentParent) => void;
}

/** A bar at the bottom of a page that looks like a text field and opens the comment input. */
export const CommentBottomView = ({
  parentInfo,
  notifyPayload,
  placeholder = '输入内容参与讨论…',
  onOpenCommentInput,
}: CommentBottomViewProps) => (
  <View style={styles.bar}>
    <TouchButton
      changeOpacity
      activeOpacity={0.7}
      onPress={() => onOpenCommentInput({...parentInfo, notifyPayload})}
      style={styles.field}
    >
      <Text numberOfLines={1} style={styles.text}>
        {placeholder}
      </Text>
    </TouchButton>
  </View>
);

export const BOTTOM_VIEW_HEIGHT = 50 + PAGE_PADDING_BOTTOM;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 1000,
    height: BOTTOM_VIEW_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 15,
    paddingBottom: PAGE_PADDING_BOTTOM,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  field: {height: 34, justifyContent: 'center', paddingHorizontal: 14, borderRadius: 17, backgroundColor: Colors.bgF2},
  text: {fontSize: Sizes.font14, color: Colors.text96},
});
