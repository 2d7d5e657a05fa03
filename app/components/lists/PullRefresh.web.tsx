import {type ReactNode, type TouchEvent, type UIEvent, useEffect, useRef, useState, type WheelEvent} from 'react';
import {ActivityIndicator, StyleSheet, View} from 'react-native';
import type {PullRefreshProps} from './PullRefresh';

const ROOM = 50;
const FARTHEST = 80;
const RESISTANCE = 2.5;

const isAtTop = ({currentTarget}: UIEvent) =>
  !((currentTarget.lastElementChild?.firstElementChild?.scrollTop ?? 0) > 0);

/**
 * Browsers have no pull-to-refresh control for lists, so this component moves the list as the finger moves. If a page
 * reloads by itself, the list stays in place, so that nobody presses the wrong row when the spinner goes.
 */
export function PullRefresh({
  color,
  refreshesOnWheel,
  enabled = true,
  refreshing,
  onRefresh,
  style,
  children,
}: PullRefreshProps & {children?: ReactNode}) {
  const [pulled, setPulled] = useState(0);
  const [isAsked, setAsked] = useState(false);
  const start = useRef<number>(undefined);
  useEffect(() => {
    if (!refreshing) setAsked(false);
  }, [refreshing]);

  function ask() {
    setAsked(true);
    onRefresh?.();
  }

  function letGo() {
    start.current = undefined;
    setPulled(0);
  }
  const touch = {
    onTouchStart(event: TouchEvent) {
      start.current = !enabled || refreshing || !isAtTop(event) ? undefined : event.touches[0].clientY;
    },
    onTouchMove(event: TouchEvent) {
      if (start.current === undefined) return;
      const way = isAtTop(event) ? (event.touches[0].clientY - start.current) / RESISTANCE : 0;
      setPulled(Math.min(Math.max(way, 0), FARTHEST));
    },
    onTouchEnd() {
      letGo();
      if (pulled >= ROOM) ask();
    },
    // the browser has taken over the gesture
    onTouchCancel: letGo,
  };
  const onWheel = (event: WheelEvent) => {
    if (enabled && event.deltaY < 0 && isAtTop(event)) ask();
  };

  const room = refreshing && isAsked ? ROOM : pulled;
  return (
    <View style={[style, styles.frame]} {...(touch as object)} {...(refreshesOnWheel && ({onWheel} as object))}>
      {(refreshing || room > 0) && (
        <View style={[styles.spinner, !room && styles.above]}>
          <ActivityIndicator size="small" color={color} animating={refreshing || pulled >= ROOM} />
        </View>
      )}
      <View style={[styles.list, room > 0 && {transform: [{translateY: room}]}, !pulled && (styles.gliding as object)]}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {overflow: 'hidden'},
  spinner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: ROOM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  above: {zIndex: 1, pointerEvents: 'none'},
  list: {flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minHeight: 0},
  gliding: {transitionProperty: 'transform', transitionDuration: '200ms'} as object,
});
