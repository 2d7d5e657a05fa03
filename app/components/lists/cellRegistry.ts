import type {ComponentType, MemoExoticComponent} from 'react';
import {loadOnce, useLazyModule} from '@/packages/common/useLazyModule';

/** A cell has to be wrapped in `memo`, so that it re-renders only when its row has changed. */
export type Cell = MemoExoticComponent<ComponentType<any>>;
type CellLoader = () => Promise<{default: Cell}>;

const isLoader = (entry: Cell | CellLoader): entry is CellLoader => typeof entry === 'function';

const cells = new Map<string, Cell | CellLoader>();

/**
 * Registers cells by the `location` of their list, or by the type of special rows. `app/cells.ts` calls this, because
 * lists can't import the cells that depend on them.
 */
export function registerCells(table: Record<string, Cell | CellLoader>) {
  for (const [name, entry] of Object.entries(table)) cells.set(name, entry);
}

export const hasCell = (name = '') => cells.has(name);

const loaderOf = (entry?: Cell | CellLoader) => (entry && isLoader(entry) ? entry : undefined);

/** Loads the code of a cell. Rejects if that fails, for instance without a network. */
export async function loadCell(name = '') {
  const load = loaderOf(cells.get(name));
  if (load) await loadOnce(load);
}

/** Returns the registered cell. Undefined while its code is loading, or if there is none. */
export function useCell(name = ''): Cell | undefined {
  const entry = cells.get(name);
  const {value} = useLazyModule(loaderOf(entry));
  return entry && isLoader(entry) ? value?.default : entry;
}
