import {type ReactNode, useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {Outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';

interface LoadLatestProps<T> {
  /** The navigation bar while loading. */
  bar: NavBarProps;
  /** Loads the text that is to be edited. If `load` is missing, the page shows at once. */
  load?: () => Promise<Outcome<T>>;
  /** Called with the loaded value, or without one after a failure or a timeout. */
  children: (answer?: T) => ReactNode;
}

/** Loads the newest version of a text, which another device may have changed, before the page for editing it shows. */
export function LoadLatest<T>({bar, load, children}: LoadLatestProps<T>) {
  const [newest, setNewest] = useState<{answer?: T} | undefined>(load ? undefined : {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    if (load) withTimeout(load()).then(result => setNewest({answer: result?.ok ? result.value : undefined}));
  }, []);
  if (newest) return children(newest.answer);
  return (
    <View style={styles.page}>
      <LoadingView />
      <NavBar {...bar} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
});
