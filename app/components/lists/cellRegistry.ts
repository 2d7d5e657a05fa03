import {type ComponentType, type MemoExoticComponent, memo, useEffect, useState} from 'react';
import {ListViewLocations} from '@/app/constants/listLocations';

/** A cell made with `memo`, so that it draws again only when its row changed. */
export type Cell = MemoExoticComponent<ComponentType<any>>;
type CellLoader = () => Promise<{default: Cell}>;

const isLoader = (entry: Cell | CellLoader): entry is CellLoader => typeof entry === 'function';

// this list draws nothing for a row
const cells = new Map<string, Cell>([[ListViewLocations.FIND_INDEX_NEW_REPLY, memo(() => null)]]);
const loaders = new Map<string, CellLoader>();

/** Cells by list location, or by the type of special rows. The root hands them over, as they lie above the lists. */
export function registerCells(table: Record<string, Cell | CellLoader>) {
  for (const [name, entry] of Object.entries(table)) {
    if (isLoader(entry)) loaders.set(name, entry);
    else cells.set(name, entry);
  }
}

export const hasCell = (name = '') => cells.has(name) || loaders.has(name);

/** Rejects when the cell's code can't be had, for instance without a network. */
export async function loadCell(name = '') {
  const load = loaders.get(name);
  if (load && !cells.has(name)) cells.set(name, (await load()).default);
}

/** The cell of that name; nothing while its code is still on the way. */
export function useCell(name = ''): Cell | undefined {
  const [, redraw] = useState(0);
  useEffect(() => {
    if (cells.has(name) || !loaders.has(name)) return;
    let isGone = false;
    loadCell(name).then(
      () => !isGone && redraw(count => count + 1),
      () => undefined,
    );
    return () => {
      isGone = true;
    };
  }, [name]);
  return cells.get(name);
}
