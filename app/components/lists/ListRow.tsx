import {memo, useMemo} from 'react';
import type {CellConfig, CellOperations, StripHandle} from './cell';
import {ListCellFactory} from './ListCellFactory';
import {cellTypeOf, type Row} from './rows';

/** The props that all cells of a list have in common. */
export interface SharedCellProps {
  config: Omit<CellConfig, 'cellType'>;
  operations: CellOperations;
  passedProps: Record<string, any>;
  attachStrip: (strip: StripHandle | null) => void;
}

interface ListRowProps {
  row: Row;
  index: number;
  isLastRow: boolean;
  shared: SharedCellProps;
}

/**
 * Builds the props of a row's cell. They stay the same objects until the row or `shared` changes, so that the cell
 * doesn't re-render.
 */
export const ListRow = memo(function ListRow({row, index, isLastRow, shared}: ListRowProps) {
  const {type} = row;
  const {operations} = shared;
  const config = useMemo<CellConfig>(() => {
    const getListRef = type === 'GROUP_REC_GROUPS' ? {getListRef: shared.attachStrip} : undefined;
    return {...shared.config, cellType: cellTypeOf({type}), ...getListRef};
  }, [type, shared]);
  const passedProps = useMemo(() => ({index, isLastRow, ...shared.passedProps}), [index, isLastRow, shared]);
  return <ListCellFactory data={row} config={config} operations={operations} passedProps={passedProps} />;
});
