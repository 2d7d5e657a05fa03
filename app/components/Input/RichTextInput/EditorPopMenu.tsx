import {Image, StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '../../pageMetrics';
import {TouchButton} from '../../TouchButton';
import {type MenuItem, type MenuType, Tools} from './editorTools';

interface EditorPopMenuProps {
  selectedIndex: number;
  items: MenuItem[];
  toolState: Partial<Record<MenuType, boolean>>;
  onSelect: (menuType: MenuType) => void;
}

const ITEM = 30;
const MARGIN = 16;

/** The position of a menu with `count` items: centred above the tool at `index`, but within the page. */
export function menuPosition(index: number, count: number, pageWidth = PAGE_WIDTH): {left: number; width: number} {
  const width = count * ITEM + 10;
  if (width >= pageWidth) return {left: MARGIN, width: pageWidth - 2 * MARGIN};
  const centre = (pageWidth / Tools.length) * (index + 0.5);
  const half = width / 2;
  if (centre <= pageWidth / 2) return {left: half >= centre ? MARGIN : centre - half, width};
  return {left: half >= pageWidth - centre ? pageWidth - width - MARGIN : centre - half, width};
}

export function EditorPopMenu({selectedIndex, items, toolState, onSelect}: EditorPopMenuProps) {
  const place = menuPosition(selectedIndex, items.length);
  const centre = (PAGE_WIDTH / Tools.length) * (selectedIndex + 0.5);
  return (
    <>
      <View style={[styles.menu, place]}>
        {items.map(({menuType, label, icon, iconSelected}) => (
          <TouchButton
            key={menuType}
            changeOpacity
            accessibilityLabel={label}
            aria-selected={toolState[menuType] === true}
            onPress={() => onSelect(menuType)}
            style={styles.item}
          >
            <Image source={toolState[menuType] ? iconSelected : icon} />
          </TouchButton>
        ))}
      </View>
      <View style={[styles.pointer, {left: centre - 9}]} />
    </>
  );
}

const DARK = 'rgba(0, 0, 0, 0.75)';

const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    bottom: 60,
    flexDirection: 'row',
    flexWrap: 'wrap',
    paddingHorizontal: 5,
    borderRadius: 4,
    backgroundColor: DARK,
  },
  item: {width: ITEM, height: 44, alignItems: 'center', justifyContent: 'center'},
  pointer: {
    position: 'absolute',
    bottom: 51,
    borderTopWidth: 9,
    borderLeftWidth: 9,
    borderRightWidth: 9,
    borderColor: 'transparent',
    borderTopColor: DARK,
  },
});
