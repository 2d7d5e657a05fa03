import {createRef, type ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {undragged} from '@/app/platform/undragged';
import {PressGuard} from '@/app/router/PressGuard';
import {CLIPPED, PAGE_WIDTH} from './pageMetrics';

const column = createRef<View>();

/** Where the column begins in the window. */
export const columnLeft = () => column.current?.getBoundingClientRect?.().left ?? 0;

/** Holds the whole application: in a wide browser window a column in the middle. */
export const AppFrame = ({children}: {children: ReactNode}) => (
  <View {...undragged} style={styles.window}>
    <View ref={column} style={styles.column}>
      <PressGuard>{children}</PressGuard>
    </View>
  </View>
);

const styles = StyleSheet.create({
  // a browser window can become narrower than the column
  window: {flex: 1, overflow: isBrowser ? ('auto' as 'scroll') : undefined, backgroundColor: Colors.greyEE},
  column: {flex: 1, marginHorizontal: 'auto', width: PAGE_WIDTH, overflow: CLIPPED, backgroundColor: Colors.white},
});
