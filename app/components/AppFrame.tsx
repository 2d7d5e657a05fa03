import {createRef, type ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {noMouseDrag} from '@/app/platform/noMouseDrag';
import {isBrowser} from '@/app/platform/os';
import {PressGuard} from '@/app/router/PressGuard';
import {CLIP_OVERFLOW, PAGE_WIDTH} from './pageMetrics';

const column = createRef<View>();

/** The distance of the app's column from the left edge of the window. */
export const getAppLeftEdge = () => column.current?.getBoundingClientRect?.().left ?? 0;

/** Wraps the whole app. In a wide browser window the app is a centred column. */
export const AppFrame = ({children}: {children: ReactNode}) => (
  <View {...noMouseDrag} style={styles.window}>
    <View ref={column} style={styles.column}>
      <PressGuard>{children}</PressGuard>
    </View>
  </View>
);

const styles = StyleSheet.create({
  // scrolls when the browser window becomes narrower than the column
  window: {flex: 1, overflow: isBrowser ? ('auto' as 'scroll') : undefined, backgroundColor: Colors.greyEE},
  column: {
    flex: 1,
    marginHorizontal: 'auto',
    width: PAGE_WIDTH,
    overflow: CLIP_OVERFLOW,
    backgroundColor: Colors.white,
  },
});
