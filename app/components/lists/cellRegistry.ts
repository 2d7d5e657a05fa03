import type {ComponentType, MemoExoticComponent} from 'react';
import {loadOnce, useLoaded} from '@/packages/common/useLoaded';

/** A cell made with `memo`, so that it draws again only when its row changed. */
export type Cell = MemoExoticComponent<ComponentType<any>>;
type CellLoader = () => Promise<{default: Cell}>;

const isLoader = (entry: Cell | CellLoader): entry is CellLoader => typeof entry === 'function';

const cells = new Map<string, Cell | CellLoader>();

/** Cells by list location, or by the type of special rows. The root hands them over, as they lie above the lists. */
export function registerCells(table: Record<string, Cell | CellLoader>) {
  for (const [name, entry] of Object.entries(table)) cells.set(name, entry);
}

export const hasCell = (name = '') => cells.has(name);

const loaderOf = (entry?: Cell | CellLoader) => (entry && isLoader(entry) ? entry : undefined);

/** Rejects when the cell's code can't be had, for instance without a network. */
export async function loadCell(name = '') {
  const load = loaderOf(cells.get(name));
  if (load) await loadOnce(load);
}

/** The cell of that name; nothing while its code is still on the way. */
export function useCell(name = ''): Cell | undefined {
  const entry = cells.get(name);
  const {value} = useLoaded(loaderOf(entry));
  return entry && isLoader(entry) ? value?.default : entry;
}
