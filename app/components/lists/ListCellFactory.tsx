import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {CellProps} from './cell';
import {hasCell, useCell} from './cellRegistry';
import {fieldsOf, NORMAL, type Row} from './rows';

/** Draws a row by the cell of its list's place, or by the one that the row's own type asks for. */
export function ListCellFactory({data, config, ...rest}: CellProps<{data: Row}>) {
  const {location, cellType} = config;
  const name = cellType === NORMAL ? location : cellType;
  const Cell = useCell(name);
  if (Cell) return <Cell {...fieldsOf(data, location)} config={config} {...rest} />;
  return cellType === NORMAL && !hasCell(name) ? <PlainRow row={data} /> : null;
}

/** In a list whose place has no cell of its own. */
const PlainRow = ({row}: {row: Row}) => (
  <View style={styles.row}>
    <Text style={styles.title} numberOfLines={2}>
      {row.title ?? row.feed?.title ?? row.name ?? row.nickname ?? row.text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  row: {paddingHorizontal: 15, paddingVertical: 14, backgroundColor: Colors.white},
  title: {fontSize: Sizes.font16, lineHeight: 23, color: Colors.mainTextColor},
});
