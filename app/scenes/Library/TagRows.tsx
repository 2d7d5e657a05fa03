import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ChoiceStrip} from './ChoiceStrip';
import type {ShownRow, TagObject} from './tagObjects';

interface TagRowsProps {
  rows: ShownRow[];
  chosen: TagObject;
  onPress: (row: ShownRow, tag: string) => void;
  /** Called with the height of all rows together. */
  onHeight: (height: number) => void;
}

export const TagRows = ({rows, chosen, onPress, onHeight}: TagRowsProps) => (
  <View onLayout={({nativeEvent}) => onHeight(nativeEvent.layout.height)}>
    {rows.map(row => (
      <ChoiceStrip
        key={`${row.parent ?? ''} ${row.titleAlias}`}
        choices={row.datas}
        chosen={row.datas.indexOf(chosen[row.titleAlias])}
        style={styles.row}
        contentContainerStyle={styles.content}
        renderChoice={(tag, _, isChosen) => (
          <TouchButton
            changeOpacity
            hitSlop={6}
            aria-selected={isChosen}
            onPress={() => onPress(row, tag)}
            style={[styles.chip, isChosen && styles.chosenChip]}
          >
            <Text style={[styles.tag, isChosen && styles.chosenTag]}>{tag}</Text>
          </TouchButton>
        )}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {height: 40},
  content: {gap: 12, paddingHorizontal: 15},
  chip: {
    height: 28,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: Colors.greyD2,
    borderRadius: 14,
    backgroundColor: Colors.white,
  },
  chosenChip: {borderColor: Colors.mainColor, backgroundColor: Colors.mainColor},
  tag: {fontSize: Sizes.font14, color: Colors.text75},
  chosenTag: {color: Colors.white},
});
