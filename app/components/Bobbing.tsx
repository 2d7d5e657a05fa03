import type {ReactNode} from 'react';
import {useEffect, useState} from 'react';
import {Animated, Easing, type StyleProp, type ViewProps, type ViewStyle} from 'react-native';
import {isBrowser} from '@/app/platform/os';

interface BobbingProps extends Pick<ViewProps, 'onLayout'> {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Moves a hint gently up and down to draw attention to it. */
export function Bobbing({style, children, onLayout}: BobbingProps) {
  const [time] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const run = Animated.timing(time, {
      toValue: 1,
      duration: 1200,
      easing: Easing.linear,
      isInteraction: false,
      useNativeDriver: !isBrowser,
    });
    const loop = Animated.loop(run);
    loop.start();
    return () => loop.stop();
  }, [time]);
  const translateY = time.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 6, 0]});
  return (
    <Animated.View onLayout={onLayout} style={[style, {transform: [{translateY}]}]}>
      {children}
    </Animated.View>
  );
}
