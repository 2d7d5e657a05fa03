import type {CellOperations, PassedProps} from './cell';

/**
 * Builds the value of `listCellOpers` or `listCellProps` if the cells receive props of the list under the same names.
 */
export const passThrough = <N extends keyof CellOperations | keyof PassedProps>(...names: N[]) =>
  Object.fromEntries(names.map(name => [name, name])) as {[name in N]: name};
