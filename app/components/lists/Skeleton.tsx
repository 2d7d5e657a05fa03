import {type ReactNode, useEffect, useState} from 'react';
import {Animated, type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

const PULSE = 900;

/** Wraps placeholders for content that is loading, and makes them pulse. */
export function Skeleton({children, style}: {children: ReactNode; style?: StyleProp<ViewStyle>}) {
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(opacity, {toValue, duration: PULSE, isInteraction: false, useNativeDriver: !isBrowser});
    const pulse = Animated.loop(Animated.sequence([fade(0.5), fade(1)]));
    pulse.start();
    return () => pulse.stop();
  }, [opacity]);
  return (
    <View accessibilityLabel="加载中" style={style}>
      <Animated.View style={{opacity}}>{children}</Animated.View>
    </View>
  );
}

export const SkeletonLine = ({width}: {width: DimensionValue}) => <View style={[styles.line, {width}]} />;

export const skeletonStyle = {borderRadius: 4, backgroundColor: Colors.bgColor};

const styles = StyleSheet.create({line: {...skeletonStyle, height: 16}});
