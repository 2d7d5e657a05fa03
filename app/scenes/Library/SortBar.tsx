import {type Ref, useRef, useState} from 'react';
import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DropDownBluegrey, OnTheFoldBlue, SmallTick} from '@/app/img';
import {DropdownMenu} from './DropdownMenu';
import type {DropdownMenuHandle} from './dropdownTypes';
import {type SortKind, sortOptionsFor} from './libraryOptions';

interface SortBarProps {
  sortBy: SortKind;
  searchKey: string;
  /** Undefined until the first response. */
  totalCnt?: number;
  switchOrderType: (sortBy: SortKind) => void;
  style?: StyleProp<ViewStyle>;
}

export function SortBar({sortBy, searchKey, totalCnt, switchOrderType, style}: SortBarProps) {
  const menu = useRef<DropdownMenuHandle<SortKind>>(null);
  const options = sortOptionsFor(searchKey);
  const types = options.map(({type}) => type);
  return (
    <View style={[styles.bar, style]}>
      <DropdownMenu<SortKind>
        ref={menu}
        options={types}
        index={Math.max(0, types.indexOf(sortBy))}
        getText={index => options[index]?.name ?? ''}
        getTextStyle={isOpen => [styles.label, isOpen && styles.chosen]}
        renderButtonRight={isOpen => <Image source={isOpen ? OnTheFoldBlue : DropDownBluegrey} />}
        onSelect={switchOrderType}
        adjustFrame={({top}) => ({top: top + LINE, left: 0, right: 0, bottom: 0})}
        dropdownContainerStyle={styles.shade}
        dropdownStyle={styles.list}
        renderRow={({item, index}) => (
          <TouchButton
            changeUnderlayColor
            aria-selected={item.isChecked}
            onPress={() => menu.current?.onItemPress(item.value, index)}
            style={styles.row}
          >
            <Text style={[styles.name, item.isChecked && styles.chosen]}>{options[index].name}</Text>
            {item.isChecked && <Image source={SmallTick} style={styles.tick} />}
          </TouchButton>
        )}
        renderSeparator={() => <View style={styles.separator} />}
        style={styles.button}
      />
      {totalCnt !== undefined && <Text style={styles.count}>{`共筛选${totalCnt}篇文章`}</Text>}
    </View>
  );
}

export interface StickySortBarHandle {
  show(isShown: boolean): void;
}

/**
 * A copy of the bar at the top of the page, for when the bar itself is scrolled out of sight. Its own state keeps the
 * page from re-rendering when the copy appears.
 */
export function StickySortBar({ref, ...props}: SortBarProps & {ref: Ref<StickySortBarHandle>}) {
  const [isShown, show] = useState(false);
  useHandle(ref, {show});
  return isShown && <SortBar {...props} />;
}

const LINE = StyleSheet.hairlineWidth;

const styles = StyleSheet.create({
  bar: {
    width: PAGE_WIDTH,
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: LINE,
    borderBottomColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  button: {height: 40 - LINE, paddingHorizontal: 15},
  label: {fontWeight: 'bold'},
  chosen: {color: Colors.mainColor},
  shade: {backgroundColor: Colors.alphaBlack04},
  list: {width: PAGE_WIDTH, maxHeight: PAGE_HEIGHT / 2, borderWidth: 0, borderRadius: 0},
  row: {
    width: PAGE_WIDTH,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
  },
  name: {fontSize: Sizes.font13, color: Colors.mainTextColor},
  tick: {width: 10, height: 10},
  separator: {height: LINE, backgroundColor: Colors.white},
  count: {marginRight: 15, fontSize: Sizes.font13, color: Colors.mainTextColor},
});
