import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {type AnalPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultCommentFeedDetail} from '@/app/img';
import {useReload} from '@/packages/common/useReload';

interface TalkHeaderProps {
  text: string;
  /** The button for one's own words. */
  button?: {text: string; analPayload?: AnalPayload; onPress: () => void; isFilled?: boolean};
  style?: StyleProp<ViewStyle>;
}

/** Over the reviews and over the comments of an article. */
export const TalkHeader = ({text, button, style}: TalkHeaderProps) => (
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

interface AwaitedSectionProps extends Pick<TalkHeaderProps, 'text' | 'style'> {
  hasFailed: boolean;
  reload: () => void;
}

/** In place of a section that hasn't come: it says nothing of what there is. */
export const AwaitedSection = ({hasFailed, reload, ...header}: AwaitedSectionProps) =>
  hasFailed ? <FailedSection reload={reload} {...header} /> : <TalkHeader {...header} />;

function FailedSection({reload, ...header}: Omit<AwaitedSectionProps, 'hasFailed'>) {
  const reloadAll = useReload(reload);
  return <TalkHeader {...header} button={{text: '点击重新加载', onPress: reloadAll}} />;
}

/** In place of reviews or comments that nobody wrote yet. */
export const NoTalk = ({text}: {text: string}) => (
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
