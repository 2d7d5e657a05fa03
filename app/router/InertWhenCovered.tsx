import {type ReactNode, useEffect, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {isBrowser} from '@/app/platform/os';

/** Makes its children unreachable for keyboards and screen readers while something covers them. */
export function InertWhenCovered({isCovered, children}: {isCovered: boolean; children: ReactNode}) {
  const view = useRef<View>(null);
  useEffect(() => {
    // in a browser, `aria-hidden` alone doesn't keep the focus out
    if (isBrowser && view.current) Object.assign(view.current, {inert: isCovered});
  }, [isCovered]);
  return (
    <View ref={view} collapsable={false} aria-hidden={isCovered} style={styles.whole}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({whole: {flex: 1}});
