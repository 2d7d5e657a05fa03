import {useEffect, useRef, useState} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {ModalBox} from '@/app/components/overlays/ModalBox';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {type PickedMonth, pickableMonths, pickableYears} from './months';

interface MonthPickerProps {
  title: string;
  /** The initial selection. */
  value: PickedMonth;
  onConfirm: (picked: PickedMonth) => void;
  onClose: () => void;
}

export function MonthPicker({title, value, onConfirm, onClose}: MonthPickerProps) {
  const [[year, month], choose] = useState(value);
  const months = pickableMonths(year);
  const chosen = months.includes(month) ? month : months[0];
  return (
    <ModalBox isOpen position="bottom" backdropPressToClose onClose={onClose} style={styles.sheet}>
      <View style={styles.head}>
        <TouchButton changeOpacity onPress={onClose} style={styles.button}>
          <Text style={styles.cancel}>取消</Text>
        </TouchButton>
        <Text style={styles.title}>{title}</Text>
        <TouchButton changeOpacity onPress={() => onConfirm([year, chosen])} style={styles.button}>
          <Text style={styles.confirm}>确定</Text>
        </TouchButton>
      </View>
      <View style={styles.columns}>
        <Column texts={pickableYears()} chosen={year} onPress={text => choose([text, month])} />
        <Column key={year} texts={months} chosen={chosen} onPress={text => choose([year, text])} />
      </View>
    </ModalBox>
  );
}

interface ColumnProps {
  texts: string[];
  chosen: string;
  onPress: (text: string) => void;
}

function Column({texts, chosen, onPress}: ColumnProps) {
  const list = useRef<ScrollView>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to the chosen row only when the column mounts
  useEffect(() => {
    const timer = setTimeout(() => list.current?.scrollTo({y: (texts.indexOf(chosen) - 2) * ROW, animated: false}));
    return () => clearTimeout(timer);
  }, []);
  return (
    <ScrollView ref={list} style={styles.column} showsVerticalScrollIndicator={false}>
      {texts.map(text => (
        <TouchButton
          key={text}
          changeOpacity
          aria-selected={text === chosen}
          onPress={() => onPress(text)}
          style={styles.row}
        >
          <Text style={[styles.text, text === chosen && styles.chosen]}>{text}</Text>
        </TouchButton>
      ))}
    </ScrollView>
  );
}

const ROW = 44;

const styles = StyleSheet.create({
  sheet: {width: PAGE_WIDTH, paddingBottom: PAGE_PADDING_BOTTOM, backgroundColor: Colors.white},
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
  },
  button: {minHeight: 48, justifyContent: 'center', paddingHorizontal: 18},
  title: {fontSize: Sizes.font16, color: Colors.mainTextColor},
  cancel: {fontSize: Sizes.font15, color: Colors.text75},
  confirm: {fontSize: Sizes.font15, color: Colors.mainColor},
  columns: {height: 5 * ROW, flexDirection: 'row'},
  column: {flex: 1},
  row: {height: ROW, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font15, color: Colors.text96},
  chosen: {fontSize: Sizes.font18, color: Colors.mainTextColor},
});
