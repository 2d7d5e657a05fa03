import {type ReactNode, useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {Outcome} from '@/packages/common/outcome';
import {withPatience} from '@/packages/common/withPatience';

interface NewestProps<T> {
  /** Of the page that begins. */
  bar: NavBarProps;
  /** Asks for what is to be changed; without it the page begins at once. */
  ask?: () => Promise<Outcome<T>>;
  /** Gets the answer; nothing when none came in time. */
  children: (answer?: T) => ReactNode;
}

/** A page that changes a text begins once that has come as it is now: it may have been rewritten elsewhere. */
export function Newest<T>({bar, ask, children}: NewestProps<T>) {
  const [newest, setNewest] = useState<{answer?: T} | undefined>(ask ? undefined : {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the page opens
  useEffect(() => {
    if (ask) withPatience(ask()).then(asked => setNewest({answer: asked?.ok ? asked.value : undefined}));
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
