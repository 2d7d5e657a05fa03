import {memo, useMemo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {CellConfig, CellOperations, CellProps, Strip} from './cell';
import {hasCell, useCell} from './cellRegistry';
import {cellTypeOf, fieldsOf, NORMAL, type Row} from './rows';

/** What all rows of a page are told. */
export interface RowPage {
  config: Omit<CellConfig, 'cellType'>;
  operations: CellOperations;
  passedProps: Record<string, any>;
  keepStrip: (strip: Strip | null) => void;
}

interface ListRowProps {
  row: Row;
  index: number;
  isLastRow: boolean;
  page: RowPage;
}

/** Finds the cell of a row and builds what it gets. */
export const ListRow = memo(function ListRow({row, index, isLastRow, page}: ListRowProps) {
  const {location} = page.config;
  const cellType = cellTypeOf(row);
  const name = cellType === NORMAL ? location : cellType;
  const Cell = useCell(name);
  const props = useMemo<CellProps>(() => {
    const {config, operations, passedProps, keepStrip} = page;
    const getListRef = row.type === 'GROUP_REC_GROUPS' ? {getListRef: keepStrip} : undefined;
    return {
      ...fieldsOf(row, location),
      config: {...config, cellType, ...getListRef},
      operations,
      passedProps: {index, isLastRow, ...passedProps},
    };
  }, [row, index, isLastRow, page, location, cellType]);
  if (Cell) return <Cell {...props} />;
  return cellType === NORMAL && !hasCell(name) ? <PlainRow row={row} /> : null;
});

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
