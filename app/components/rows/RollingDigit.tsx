import {useEffect, useState} from 'react';
import {Animated, type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

interface RollingDigitProps {
  tarValue: number;
  /** Milliseconds before the digit starts to roll. */
  delay?: number;
  itemHeight?: number;
  textStyle?: StyleProp<TextStyle>;
}

const TIME_FOR_ONE = 150;

export function RollingDigit({tarValue, delay = 0, itemHeight = 35, textStyle}: RollingDigitProps) {
  const [minHeight] = useState(itemHeight);
  // large system fonts make the digits higher
  const [height, setHeight] = useState(minHeight);
  const [offset] = useState(() => new Animated.Value(0));
  const [target, setTarget] = useState(Math.max(tarValue, 0));
  if (tarValue >= 0 && tarValue !== target) setTarget(tarValue);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another `delay` must not roll the digit again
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
            // screen readers read only the final digit
            aria-hidden={digit !== target}
            // browsers report the height 0 while another page covers this one; if it were used, the digit would roll
            // again afterwards
            onLayout={digit ? undefined : ({nativeEvent}) => setHeight(held => nativeEvent.layout.height || held)}
            style={[styles.digit, {minHeight: minHeight}]}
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
