import type {CellOperations, PassedProps} from './cell';

/** For `listCellOpers` and `listCellProps`: props of the list that its cells receive under the same name. */
export const passThrough = <N extends keyof CellOperations | keyof PassedProps>(...names: N[]) =>
  Object.fromEntries(names.map(name => [name, name])) as {[name in N]: name};
