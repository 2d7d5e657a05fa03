import {useEffect, useState} from 'react';
import {Animated, type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

interface RollingDigitProps {
  tarValue: number;
  /** Milliseconds before it rolls. */
  delay?: number;
  itemHeight?: number;
  textStyle?: StyleProp<TextStyle>;
}

const TIME_FOR_ONE = 150;

/** A digit that rolls up from 0. */
export function RollingDigit({tarValue, delay = 0, itemHeight = 35, textStyle}: RollingDigitProps) {
  const [least] = useState(itemHeight);
  // large system fonts need more
  const [height, setHeight] = useState(least);
  const [offset] = useState(() => new Animated.Value(0));
  const [target, setTarget] = useState(Math.max(tarValue, 0));
  if (tarValue >= 0 && tarValue !== target) setTarget(tarValue);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another target rolls again
  useEffect(() => {
    offset.setValue(0);
    const roll = Animated.timing(offset, {
      toValue: -height * target,
      duration: TIME_FOR_ONE * target,
      useNativeDriver: !isBrowser,
    });
    const timer = setTimeout(() => roll.start(), delay);
    return () => {
      clearTimeout(timer);
      roll.stop();
    };
  }, [target, height]);

  return (
    <View style={{height, overflow: 'hidden'}}>
      <Animated.View style={{transform: [{translateY: offset}]}}>
        {Array.from({length: target + 1}, (_, digit) => (
          <View
            key={digit}
            // a screen reader says where it ends, not what passes
            aria-hidden={digit !== target}
            // a page under another one has no height in the browser: coming back to it must not roll again
            onLayout={digit ? undefined : ({nativeEvent}) => setHeight(held => nativeEvent.layout.height || held)}
            style={[styles.digit, {minHeight: least}]}
          >
            <Text style={[styles.text, textStyle]}>{digit}</Text>
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  digit: {alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font24, fontWeight: 'bold', color: Colors.mainTextColor},
});
