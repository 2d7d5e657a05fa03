import {createContext, type RefObject, useContext, useLayoutEffect, useRef} from 'react';
import type {FlatList} from 'react-native';

/** Whether what stands here is out of sight, such as in a tab that isn't chosen. */
export const OutOfSight = createContext(false);

/**
 * A list that doesn't scroll by itself follows its page and draws the rows that come by. Here it waits with them while
 * nobody sees it. Its method for that has no public name; without it the list only draws more.
 */
export function useRest(list: RefObject<FlatList | null>) {
  const isOutOfSight = useContext(OutOfSight);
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
