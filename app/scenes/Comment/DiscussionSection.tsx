import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultCommentFeedDetail} from '@/app/img';
import {useReload} from '@/packages/common/useReload';

interface DiscussionHeaderProps {
  text: string;
  /** A button in the header, for instance to write a comment. */
  button?: {text: string; analPayload?: AnalyticsPayload; onPress: () => void; isFilled?: boolean};
  style?: StyleProp<ViewStyle>;
}

/** The header above the reviews or comments of an article. */
export const DiscussionHeader = ({text, button, style}: DiscussionHeaderProps) => (
  <View style={[styles.header, style]}>
    <Text style={styles.title}>{text}</Text>
    {button && (
      <TouchButton
        changeOpacity
        analPayload={button.analPayload}
        onPress={() => button.onPress()}
        hitSlop={8}
        style={[styles.button, button.isFilled && styles.filled]}
      >
        <Text style={[styles.buttonText, button.isFilled && styles.onFilled]}>{button.text}</Text>
      </TouchButton>
    )}
  </View>
);

interface SectionPlaceholderProps extends Pick<DiscussionHeaderProps, 'text' | 'style'> {
  hasFailed: boolean;
  reload: () => void;
}

/** Shown instead of a section that isn't loaded: its title, and after a failure a button to reload. */
export const SectionPlaceholder = ({hasFailed, reload, ...header}: SectionPlaceholderProps) =>
  hasFailed ? <FailedSection reload={reload} {...header} /> : <DiscussionHeader {...header} />;

function FailedSection({reload, ...header}: Omit<SectionPlaceholderProps, 'hasFailed'>) {
  const reloadAll = useReload(reload);
  return <DiscussionHeader {...header} button={{text: '点击重新加载', onPress: reloadAll}} />;
}

/** Shown if there are no reviews or comments yet. */
export const NoDiscussion = ({text}: {text: string}) => (
  <View>
    <RightDivider />
    <View style={styles.empty}>
      <Image source={DefaultCommentFeedDetail} />
      <Text style={styles.emptyText}>{text}</Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  header: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
  },
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  button: {
    minWidth: 64,
    minHeight: 28,
    paddingHorizontal: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 14,
    borderColor: Colors.mainColor,
  },
  buttonText: {fontSize: Sizes.font13, color: Colors.mainColor},
  filled: {backgroundColor: Colors.mainColor},
  onFilled: {color: Colors.white},
  empty: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10, paddingVertical: 30},
  emptyText: {fontSize: Sizes.font14, color: Colors.text96},
});
