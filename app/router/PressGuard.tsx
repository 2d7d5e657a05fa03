import {type ReactNode, useEffect, useLayoutEffect, useState, useSyncExternalStore} from 'react';
import {StyleSheet, View} from 'react-native';
import {markUserActive} from '@/app/platform/userActivity';
import {TRANSITION_TIME} from './animationStyle';
import {createSignal} from './createSignal';

let changes = 0;
const {send, subscribe} = createSignal();

/**
 * Ignores presses for a moment. Called when something opens or closes, because the second tap of a double tap would
 * press what has appeared.
 */
export function blockPresses() {
  changes += 1;
  send();
}

/**
 * Calls `blockPresses` when something that is not a scene opens or closes: a dialog, a card, a menu. If `isUp` is a text,
 * also each time the text changes, for example the labels of an open menu.
 */
export function useBlockPresses(isUp: boolean | string) {
  // a layout effect, because a tap can come before other effects run
  useLayoutEffect(() => {
    if (!isUp) return;
    blockPresses();
    return blockPresses;
  }, [isUp]);
}

/** Props for buttons that leave the focus in the text field. In a browser, a press would otherwise take it away. */
export const preventBlurProps = {onMouseDown: (event: {preventDefault(): void}) => event.preventDefault()} as object;

/**
 * Wraps scenes and overlays, and ignores presses for a moment after each `blockPresses`. A timer ends this, not the end
 * of the animation, which may be interrupted. The back button and the keyboard keep working.
 */
export function PressGuard({children}: {children: ReactNode}) {
  const latest = useSyncExternalStore(
    subscribe,
    () => changes,
    () => changes,
  );
  const [settled, setSettled] = useState(latest);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(latest), TRANSITION_TIME);
    return () => clearTimeout(timer);
  }, [latest]);
  return (
    // `onStartShouldSetResponderCapture` ignores taps that arrive on a phone before the view `cover` is rendered
    <View
      style={styles.whole}
      onTouchStart={markUserActive}
      onStartShouldSetResponderCapture={() => changes !== settled}
    >
      {children}
      {latest !== settled && (
        <View {...preventBlurProps} collapsable={false} testID="cover" style={StyleSheet.absoluteFill} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({whole: {flex: 1}});
