import {Image, type LayoutChangeEvent, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DataTriangleDown, DataTriangleYellow, LightBlack} from '@/app/img';
import {Bobbing} from './Bobbing';
import {TouchButton} from './TouchButton';

interface GuideBubbleProps {
  title: string;
  text: string;
  /** The distance of the arrow's tip from the right edge of the bubble, or with `isLeft` from the left edge. */
  arrowOffset: number;
  /** Places the bubble at the left edge of the page instead of the right. */
  isLeft?: boolean;
  /** The bubble is below its control: the arrow is on top and points up. */
  pointsUp?: boolean;
  onPress: () => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
}

const TRIANGLE = 15;

/** A hint that moves up and down beside a control to introduce it. */
export function GuideBubble({title, text, arrowOffset, isLeft, pointsUp, onPress, onLayout, style}: GuideBubbleProps) {
  const toMiddle = arrowOffset - TRIANGLE / 2;
  const place = isLeft ? {marginLeft: toMiddle} : {marginRight: toMiddle};
  return (
    <Bobbing onLayout={onLayout} style={[styles.guide, isLeft ? styles.left : styles.right, style]}>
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
  guide: {position: 'absolute'},
  right: {right: 6, alignItems: 'flex-end'},
  left: {left: 6, alignItems: 'flex-start'},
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
