import {type ReactNode, useEffect, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {isBrowser} from '@/app/platform/os';

/** While something lies over what it holds, keyboards and screen readers don't reach that either. */
export function Reachable({isCovered, children}: {isCovered: boolean; children: ReactNode}) {
  const view = useRef<View>(null);
  useEffect(() => {
    // to a browser what is only hidden can still have the keyboard
    if (isBrowser && view.current) Object.assign(view.current, {inert: isCovered});
  }, [isCovered]);
  return (
    <View ref={view} collapsable={false} aria-hidden={isCovered} style={styles.whole}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({whole: {flex: 1}});
