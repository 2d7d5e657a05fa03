import {type ReactNode, useEffect, useLayoutEffect, useState, useSyncExternalStore} from 'react';
import {StyleSheet, View} from 'react-native';
import {noteUse} from '@/app/platform/inUse';
import {COMES_IN} from './animationStyle';
import {createSignal} from './createSignal';

let changes = 0;
const {send, subscribe} = createSignal();

/** Something came in over what was pressed, or went and uncovered what lies there: for a moment it takes no press. */
export function holdPresses() {
  changes += 1;
  send();
}

/** The same for what has no scene of its own: a dialog, a card, a menu. */
export function useHeldPresses(isUp: boolean) {
  // at once: a tap can come before what waits for the next picture
  useLayoutEffect(() => {
    if (!isUp) return;
    holdPresses();
    return holdPresses;
  }, [isUp]);
}

/** In a browser a press would take the keyboard from the field that has it. */
export const keepFocus = {onMouseDown: (event: {preventDefault(): void}) => event.preventDefault()} as object;

/**
 * Stands around scenes and overlays. The second of two quick taps is meant for what the first one found, and a clock
 * ends the wait, whatever becomes of a motion. Keys go on working: the system's as well as those that write.
 */
export function PressGuard({children}: {children: ReactNode}) {
  const latest = useSyncExternalStore(
    subscribe,
    () => changes,
    () => changes,
  );
  const [settled, setSettled] = useState(latest);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(latest), COMES_IN);
    return () => clearTimeout(timer);
  }, [latest]);
  return (
    // on phones a tap can also come before the cover is drawn
    <View style={styles.whole} onTouchStart={noteUse} onStartShouldSetResponderCapture={() => changes !== settled}>
      {children}
      {latest !== settled && <View {...keepFocus} collapsable={false} testID="cover" style={StyleSheet.absoluteFill} />}
    </View>
  );
}

const styles = StyleSheet.create({whole: {flex: 1}});
