import {memo, useMemo} from 'react';
import type {CellConfig, CellOperations, Strip} from './cell';
import {ListCellFactory} from './ListCellFactory';
import {cellTypeOf, type Row} from './rows';

/** The props that all cells of a list have in common. */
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

/**
 * Builds the props of a row's cell. They stay the same objects until the row or `page` changes, so that the cell
 * doesn't re-render.
 */
export const ListRow = memo(function ListRow({row, index, isLastRow, page}: ListRowProps) {
  const {type} = row;
  const {operations} = page;
  const config = useMemo<CellConfig>(() => {
    const getListRef = type === 'GROUP_REC_GROUPS' ? {getListRef: page.keepStrip} : undefined;
    return {...page.config, cellType: cellTypeOf({type}), ...getListRef};
  }, [type, page]);
  const passedProps = useMemo(() => ({index, isLastRow, ...page.passedProps}), [index, isLastRow, page]);
  return <ListCellFactory data={row} config={config} operations={operations} passedProps={passedProps} />;
});
