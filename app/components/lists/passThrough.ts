import type {CellOperations, PassedProps} from './cell';

/** The value of `listCellOpers` or `listCellProps` for props that have the same name in the list and in its cells. */
export const passThrough = <N extends keyof CellOperations | keyof PassedProps>(...names: N[]) =>
  Object.fromEntries(names.map(name => [name, name])) as {[name in N]: name};
