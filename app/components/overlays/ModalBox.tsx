import {type ReactNode, type Ref, useEffect, useImperativeHandle, useMemo, useState} from 'react';
import {Animated, PanResponder, Pressable, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {useBlockPresses} from '@/app/router/PressGuard';
import {useRegisterModal} from './InertBehindModal';
import {useBackToClose} from './useBackToClose';

export interface ModalBoxHandle {
  animateClose(): void;
}

export interface ModalBoxProps {
  isOpen: boolean;
  position?: 'center' | 'top' | 'bottom';
  /** The distance of the box from the top of the page; overrides `position`. */
  top?: number;
  style?: StyleProp<ViewStyle>;
  backdropPressToClose?: boolean;
  swipeToClose?: boolean;
  /** The user can close the box neither by a gesture nor with the system's back button. */
  isDisabled?: boolean;
  animationDuration?: number;
  backdropColor?: string;
  backdropOpacity?: number;
  /** Shown above the backdrop and below the box. */
  backdropContent?: ReactNode;
  /** Shown above the upper right corner of the box. */
  corner?: ReactNode;
  /** Called when the user closes the box with a swipe or with a press on the backdrop. */
  onClose?: () => void;
  /** Called when the user closes the box with the system's back button. By default `onClose`. */
  onBack?: () => void;
  children?: ReactNode;
  ref?: Ref<ModalBoxHandle>;
}

const SWIPE = 60;
const RISE = 24;

/** A box above a dimmed page. While the box is open, the user can't press anything on the page. */
export function ModalBox({
  isOpen,
  position = 'center',
  top,
  style,
  backdropPressToClose,
  swipeToClose,
  isDisabled,
  animationDuration = 250,
  backdropColor = Colors.black,
  backdropOpacity = 0.5,
  backdropContent,
  corner,
  onClose,
  onBack = onClose,
  children,
  ref,
}: ModalBoxProps) {
  const [isLeaving, setLeaving] = useState(false);
  // a box that has closed itself can open again once its owner has set `isOpen` to false
  if (isLeaving && !isOpen) setLeaving(false);
  const isUp = isOpen && !isLeaving;
  const {progress, isGone} = useFade(isUp, animationDuration);
  useImperativeHandle(ref, () => ({animateClose: () => setLeaving(true)}), []);

  const closeWith = (tell?: () => void) => () => {
    setLeaving(true);
    tell?.();
  };
  const close = closeWith(onClose);
  const swipe = useSwipeDown(close);
  const mustAnswer = isDisabled || (backdropPressToClose === false && swipeToClose === false);
  useBackToClose(isUp, mustAnswer ? undefined : closeWith(onBack));
  useBlockPresses(isUp);
  useRegisterModal(isUp);

  if (isGone) return null;
  const isPage = StyleSheet.flatten(style)?.height === PAGE_HEIGHT;
  const isFromFoot = position === 'bottom' || isPage;
  const translateY = progress.interpolate({inputRange: [0, 1], outputRange: [isFromFoot ? PAGE_HEIGHT : RISE, 0]});
  const pressBackdrop = backdropPressToClose && !isDisabled ? close : undefined;
  return (
    <View accessibilityViewIsModal={isUp} style={[styles.layer, {pointerEvents: isUp ? 'auto' : 'none'}]}>
      <Animated.View style={[styles.layer, {opacity: progress}]}>
        <Pressable
          accessible={Boolean(pressBackdrop)}
          accessibilityRole={pressBackdrop && 'button'}
          accessibilityLabel={pressBackdrop && '关闭'}
          disabled={!pressBackdrop}
          onPress={pressBackdrop}
          style={[styles.layer, {backgroundColor: backdropColor, opacity: backdropOpacity}]}
        />
        {backdropContent}
      </Animated.View>
      <View style={[styles.page, top === undefined ? positions[position] : {paddingTop: top}]}>
        <Animated.View
          {...(swipeToClose && !isDisabled && swipe.panHandlers)}
          style={[
            isPage && styles.whole,
            Boolean(corner) && styles.withCorner,
            {opacity: isFromFoot ? 1 : progress, transform: [{translateY}]},
          ]}
        >
          <View style={[style, isPage && styles.whole]}>{children}</View>
          {corner && <View style={styles.corner}>{corner}</View>}
        </Animated.View>
      </View>
    </View>
  );
}

/** `progress` runs to 1 when the box opens, and back to 0 when it closes. After that `isGone` is true. */
function useFade(isUp: boolean, duration: number) {
  const [progress] = useState(() => new Animated.Value(0));
  const [isGone, setGone] = useState(!isUp);
  useEffect(() => {
    if (isUp) setGone(false);
    const fade = Animated.timing(progress, {toValue: isUp ? 1 : 0, duration, useNativeDriver: !isBrowser});
    fade.start(({finished}) => finished && !isUp && setGone(true));
  }, [isUp, progress, duration]);
  return {progress, isGone};
}

function useSwipeDown(onSwipe: () => void) {
  return useMemo(
    () =>
      PanResponder.create({
        onMoveShouldSetPanResponder: (_event, {dx, dy}) => dy > 10 && dy > Math.abs(dx),
        onPanResponderRelease: (_event, {dy}) => dy > SWIPE && onSwipe(),
      }),
    [onSwipe],
  );
}

const CORNER = 40;

const styles = StyleSheet.create({
  layer: StyleSheet.absoluteFill,
  page: {...StyleSheet.absoluteFill, alignItems: 'center', pointerEvents: 'box-none'},
  // includes the area below the system's navigation keys, which `PAGE_HEIGHT` leaves out
  whole: {height: '100%'},
  withCorner: {paddingVertical: CORNER, pointerEvents: 'box-none'},
  corner: {position: 'absolute', top: 0, right: 0},
});

const positions = StyleSheet.create({
  center: {justifyContent: 'center'},
  top: {justifyContent: 'flex-start'},
  bottom: {justifyContent: 'flex-end'},
});
