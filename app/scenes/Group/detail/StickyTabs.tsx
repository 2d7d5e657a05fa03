import {type ReactNode, type Ref, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TabBar} from '@/app/components/tabs/TabBar';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import type {GroupTab} from './groupPageOperations';

export const TAB_BAR_HEIGHT = 44;

export interface StickyTabsHandle {
  follow(isPast: boolean): void;
}

interface StickyTabsProps {
  tabs: readonly GroupTab[];
  activeTab: number;
  top: number;
  onTabClicked: (index: number) => void;
  /** Shown below the tabs. */
  children?: ReactNode;
  ref?: Ref<StickyTabsHandle>;
}

/**
 * A copy of the tabs, fixed at the top while the real ones are scrolled out of sight. It has a state of its own, so
 * that the page doesn't re-render when the copy appears.
 */
export function StickyTabs({tabs, activeTab, top, onTabClicked, children, ref}: StickyTabsProps) {
  const [isPast, setPast] = useState(false);
  useHandle(ref, {follow: setPast});
  if (!isPast) return null;
  return (
    <View style={[styles.bar, {top}]}>
      <TabBar
        {...tabLook}
        tabs={tabs.map(tab => ({...tab, analPayload: undefined}))}
        activeTab={activeTab}
        onTabClicked={(_, index) => onTabClicked(index)}
      />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {position: 'absolute', left: 0, right: 0, zIndex: 10, backgroundColor: Colors.white},
  tabs: {width: PAGE_WIDTH, minHeight: TAB_BAR_HEIGHT, justifyContent: 'flex-start', paddingLeft: 15},
  tab: {marginRight: 24},
  line: {width: 12, height: 3, borderRadius: 1.5},
});

/** Small tabs, aligned to the left. */
export const tabLook = {tabContainer: styles.tabs, tabStyle: styles.tab, underLine: styles.line};
