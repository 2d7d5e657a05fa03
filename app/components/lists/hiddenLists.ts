import {createContext, type RefObject, useContext, useLayoutEffect, useRef} from 'react';
import type {FlatList} from 'react-native';

/** True for components that are out of sight, for instance in a tab that isn't selected. */
export const HiddenContext = createContext(false);

/**
 * Lets a list render further rows only while it is visible. Otherwise a hidden list in a scrolling page renders rows
 * whenever the page scrolls. If React Native removes the private method that this hook replaces, hidden lists only
 * render too much.
 */
export function usePauseWhileHidden(list: RefObject<FlatList | null>) {
  const isOutOfSight = useContext(HiddenContext);
  const isPaused = useRef(isOutOfSight);
  const renderRows = useRef<() => void>(undefined);
  useLayoutEffect(() => {
    const inner: any = (list.current as any)?._listRef;
    if (!inner?._scheduleCellsToRenderUpdate) return;
    renderRows.current = inner._scheduleCellsToRenderUpdate.bind(inner);
    inner._scheduleCellsToRenderUpdate = () => {
      if (!isPaused.current) renderRows.current?.();
    };
  }, [list]);
  useLayoutEffect(() => {
    const wasPaused = isPaused.current;
    isPaused.current = isOutOfSight;
    if (wasPaused && !isOutOfSight) renderRows.current?.();
  }, [isOutOfSight]);
}
