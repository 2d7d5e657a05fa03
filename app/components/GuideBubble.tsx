import {useEffect, useState} from 'react';
import {
  Animated,
  Easing,
  Image,
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DataTriangleDown, LightBlack} from '@/app/img';
import {isBrowser} from '@/app/platform/os';
import {TouchButton} from './TouchButton';

interface GuideBubbleProps {
  title: string;
  text: string;
  /** From the right edge of the bubble to the middle of what it points at; with `isLeft` from the left one. */
  tip: number;
  /** Stands at the left edge of the page. */
  isLeft?: boolean;
  onPress: () => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
}

const CYCLE = 1200;
const TRIANGLE = 15;

/** Swings above a button that people should know of. */
export function GuideBubble({title, text, tip, isLeft, onPress, onLayout, style}: GuideBubbleProps) {
  const [time] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const swing = Animated.loop(
      Animated.timing(time, {
        toValue: 1,
        duration: CYCLE,
        easing: Easing.linear,
        useNativeDriver: !isBrowser,
        isInteraction: false,
      }),
    );
    swing.start();
    return () => swing.stop();
  }, [time]);

  const translateY = time.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 6, 0]});
  const toMiddle = tip - TRIANGLE / 2;
  return (
    <Animated.View
      onLayout={onLayout}
      style={[styles.guide, isLeft ? styles.left : styles.right, {transform: [{translateY}]}, style]}
    >
      <TouchButton style={styles.bubble} onPress={onPress}>
        <Image source={LightBlack} />
        <View>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.text}>{text}</Text>
        </View>
      </TouchButton>
      <Image
        source={DataTriangleDown}
        style={[styles.triangle, isLeft ? {marginLeft: toMiddle} : {marginRight: toMiddle}]}
      />
    </Animated.View>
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
  triangle: {width: TRIANGLE, height: 9, marginTop: -1},
});
