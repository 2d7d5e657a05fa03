import {type ReactNode, useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {DropLabel} from '@/app/components/menus/DropMenu';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {MenuBarTracker} from './createMenuBarTracker';

export type MenuType = 'ranking' | 'sort';

interface CorpusMenuBarProps {
  rankName: string;
  sortName: string;
  /** The menu that is open. */
  menuType?: MenuType;
  toggleMenu: (menu: MenuType) => void;
}

export const CorpusMenuBar = ({rankName, sortName, menuType, toggleMenu}: CorpusMenuBarProps) => (
  <View style={styles.block}>
    <View style={styles.bar}>
      <DropLabel text={rankName} isOpen={menuType === 'ranking'} onPress={() => toggleMenu('ranking')} />
      <DropLabel text={sortName} isOpen={menuType === 'sort'} onPress={() => toggleMenu('sort')} />
    </View>
    <Divider />
  </View>
);

/** A copy of the menu bar, shown below the navigation bar once the menu bar itself is scrolled away. */
export function PinnedBar({barPosition, children}: {barPosition: MenuBarTracker; children: ReactNode}) {
  const [isPinned, setPinned] = useState(false);
  useEffect(() => barPosition.onPinned(setPinned), [barPosition]);
  return isPinned && <View style={styles.pinned}>{children}</View>;
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  bar: {flexDirection: 'row'},
  pinned: {position: 'absolute', top: NAV_BAR_HEIGHT, left: 0, right: 0},
});
