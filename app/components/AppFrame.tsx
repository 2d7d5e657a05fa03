import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {PressGuard} from '@/app/router/PressGuard';
import {CLIPPED, PAGE_WIDTH} from './pageMetrics';

/** Holds the whole application: in a wide browser window a column in the middle. */
export const AppFrame = ({children}: {children: ReactNode}) => (
  <View style={styles.window}>
    <View style={styles.column}>
      <PressGuard>{children}</PressGuard>
    </View>
  </View>
);

const styles = StyleSheet.create({
  window: {flex: 1, alignItems: 'center', backgroundColor: Colors.greyEE},
  column: {flex: 1, width: PAGE_WIDTH, overflow: CLIPPED, backgroundColor: Colors.white},
});
