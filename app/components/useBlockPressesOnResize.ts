import {useCallback, useRef} from 'react';
import type {LayoutChangeEvent} from 'react-native';
import {useBlockPressesIfVisible} from './lists/useBlockPressesIfVisible';

/**
 * Returns `onLayout` for a part of a page whose final height is known only after loading. When the height changes,
 * presses are ignored for a moment, because the buttons below have moved.
 */
export function useBlockPressesOnResize() {
  const blockPressesIfVisible = useBlockPressesIfVisible();
  const lastHeight = useRef(0);
  return useCallback(
    ({nativeEvent}: LayoutChangeEvent) => {
      const {height} = nativeEvent.layout;
      // browsers report a height of 0 while another page covers this one
      if (!height) return;
      // phones round heights to whole pixels, depending on the position: a view that has only moved can differ by one
      const hasMoved = lastHeight.current > 0 && Math.abs(lastHeight.current - height) > 1;
      lastHeight.current = height;
      if (hasMoved) blockPressesIfVisible();
    },
    [blockPressesIfVisible],
  );
}
