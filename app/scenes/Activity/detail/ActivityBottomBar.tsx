import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivityEdit, ActivityEditFailure, ActivityRepost} from '@/app/img';

interface ActivityBottomBarProps {
  /** The button for taking part; missing for an unknown type of activity. */
  act?: {text: string; onPress: () => void};
  isRunning: boolean;
  repostCount?: number;
  onForward: () => void;
}

export const ActivityBottomBar = ({act, isRunning, repostCount = 0, onForward}: ActivityBottomBarProps) => (
  <View style={styles.bar}>
    <BarButton
      icon={isRunning ? ActivityEdit : ActivityEditFailure}
      text={act?.text ?? ''}
      onPress={isRunning ? act?.onPress : undefined}
      isDim={!isRunning}
      isWide
    />
    <View style={styles.line} />
    <BarButton icon={ActivityRepost} text={`转发(${repostCount})`} onPress={onForward} />
  </View>
);

interface BarButtonProps {
  icon: ImageSourcePropType;
  text: string;
  onPress?: () => void;
  isDim?: boolean;
  isWide?: boolean;
}

const BarButton = ({icon, text, onPress, isDim, isWide}: BarButtonProps) => (
  <TouchButton
    changeOpacity={Boolean(onPress)}
    disabled={!onPress}
    onPress={onPress && (() => onPress())}
    buttonStyle={isWide && styles.wide}
    style={styles.button}
  >
    <Image source={icon} />
    <Text style={[styles.text, isDim && styles.dim]}>{text}</Text>
  </TouchButton>
);

const HEIGHT = 50;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.mainColor,
  },
  line: {width: 0.5, height: 25, backgroundColor: Colors.white},
  wide: {flex: 1},
  button: {
    height: HEIGHT,
    minWidth: 130,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 15,
  },
  text: {fontSize: Sizes.font15, color: Colors.white},
  dim: {opacity: 0.5},
});
