import {Image, type LayoutChangeEvent, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DataTriangleDown, DataTriangleYellow, LightBlack} from '@/app/img';
import {Bobbing} from './Bobbing';
import {TouchButton} from './TouchButton';

interface GuideBubbleProps {
  title: string;
  text: string;
  /** From the right edge of the bubble to the middle of what it points at. */
  tip: number;
  /** Stands below what it points at. */
  pointsUp?: boolean;
  onPress: () => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
}

const TRIANGLE = 15;

/** Swings beside a control that people should know of. */
export function GuideBubble({title, text, tip, pointsUp, onPress, onLayout, style}: GuideBubbleProps) {
  const place = {marginRight: tip - TRIANGLE / 2};
  return (
    <Bobbing onLayout={onLayout} style={[styles.guide, style]}>
      {pointsUp && <Image source={DataTriangleYellow} style={[styles.triangle, styles.above, place]} />}
      <TouchButton style={styles.bubble} onPress={() => onPress()}>
        <Image source={LightBlack} />
        <View>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.text}>{text}</Text>
        </View>
      </TouchButton>
      {!pointsUp && <Image source={DataTriangleDown} style={[styles.triangle, styles.below, place]} />}
    </Bobbing>
  );
}

const styles = StyleSheet.create({
  guide: {position: 'absolute', right: 6, alignItems: 'flex-end'},
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 58,
    paddingHorizontal: 16,
    borderRadius: 29,
    backgroundColor: Colors.yellowD8,
  },
  title: {fontSize: Sizes.font14, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font12, color: Colors.mainTextColor, marginTop: 2},
  triangle: {width: TRIANGLE, height: 9},
  above: {marginBottom: -1},
  below: {marginTop: -1},
});
