import {useEffect, useState} from 'react';
import {Animated, StyleSheet, Text} from 'react-native';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {TRANSITION_TIME} from '@/app/router/animationStyle';
import type {ToastParams} from './Toast';

const SHORT = 2000;
const SLIDE = 250;

/** Covers the bar at the top of the page for a moment. */
export function ToastView({text, type, duration = SHORT}: ToastParams) {
  const [place] = useState(() => new Animated.Value(0));
  const [since] = useState(Date.now);
  const [isUp, setUp] = useState(true);
  const [isGone, setGone] = useState(false);

  useEffect(() => {
    const slide = Animated.timing(place, {toValue: isUp ? 1 : 0, duration: SLIDE, useNativeDriver: !isBrowser});
    slide.start(({finished}) => finished && !isUp && setGone(true));
    const timer = isUp ? setTimeout(() => setUp(false), SLIDE + duration) : undefined;
    return () => clearTimeout(timer);
  }, [isUp, place, duration]);

  // ignores the second of two quick taps on the bar below, which would close the toast before the user has read it
  const leave = () => Date.now() - since > TRANSITION_TIME && setUp(false);

  if (isGone) return null;
  const translateY = place.interpolate({inputRange: [0, 1], outputRange: [-2 * NAV_BAR_HEIGHT, 0]});
  const backgroundColor = type === 'success' ? '#7BD050' : '#FD5F5F';
  return (
    <Animated.View accessibilityRole="alert" style={[styles.layer, {transform: [{translateY}]}]}>
      <TouchButton onPress={leave} style={[styles.toast, {backgroundColor}]}>
        <Text style={styles.text}>{text}</Text>
      </TouchButton>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1},
  toast: {
    minHeight: NAV_BAR_HEIGHT,
    paddingTop: lowAndroid ? 0 : NAV_BAR_PADDING_TOP,
    paddingHorizontal: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: {fontSize: 15, lineHeight: 20, marginVertical: 4, textAlign: 'center', color: Colors.white},
});
