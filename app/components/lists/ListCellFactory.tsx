import type {CellProps} from './cell';
import {useCell} from './cellRegistry';
import {fieldsOf, NORMAL, type Row} from './rows';

/** Draws a row by the cell of its list's place, or by the one that the row's own type asks for; without one, nothing. */
export function ListCellFactory({data, config, ...rest}: CellProps<{data: Row}>) {
  const {location, cellType} = config;
  const Cell = useCell(cellType === NORMAL ? location : cellType);
  return Cell ? <Cell {...fieldsOf(data, location)} config={config} {...rest} /> : null;
}
