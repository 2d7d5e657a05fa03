import type {CellProps} from './cell';
import {useCell} from './cellRegistry';
import {cellFieldsOf, NORMAL_CELL, type Row} from './rows';

/**
 * Renders a row with the special cell for its type, or else with the cell for the list's `location`. If that cell isn't
 * registered, renders nothing.
 */
export function ListCellFactory({data, config, ...rest}: CellProps<{data: Row}>) {
  const {location, cellType} = config;
  const Cell = useCell(cellType === NORMAL_CELL ? location : cellType);
  return Cell ? <Cell {...cellFieldsOf(data, location)} config={config} {...rest} /> : null;
}
