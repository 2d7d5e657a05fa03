import {createContext, type RefObject, useContext, useLayoutEffect, useRef} from 'react';
import type {FlatList} from 'react-native';

/** Whether the components inside are out of sight, for instance in a tab that isn't selected. */
export const HiddenContext = createContext(false);

/**
 * A list inside a scrolling page renders the rows that scroll into view, even while the list is hidden. This hook
 * delays that until it is visible. It replaces a private method of the list; without that method, hidden lists only
 * render too much.
 */
export function usePauseWhileHidden(list: RefObject<FlatList | null>) {
  const isOutOfSight = useContext(HiddenContext);
  const rests = useRef(isOutOfSight);
  const draw = useRef<() => void>(undefined);
  useLayoutEffect(() => {
    const inner: any = (list.current as any)?._listRef;
    if (!inner?._scheduleCellsToRenderUpdate) return;
    draw.current = inner._scheduleCellsToRenderUpdate.bind(inner);
    inner._scheduleCellsToRenderUpdate = () => {
      if (!rests.current) draw.current?.();
    };
  }, [list]);
  useLayoutEffect(() => {
    const rested = rests.current;
    rests.current = isOutOfSight;
    if (rested && !isOutOfSight) draw.current?.();
  }, [isOutOfSight]);
}
