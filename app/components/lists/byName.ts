import type {CellOperations, PassedProps} from './cell';

/** What a list hands on to its cells under the same name: operations or props of its own. */
export const byName = <N extends keyof CellOperations | keyof PassedProps>(...names: N[]) =>
  Object.fromEntries(names.map(name => [name, name])) as {[name in N]: name};
