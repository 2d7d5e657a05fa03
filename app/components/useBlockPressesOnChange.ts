import {useLayoutEffect, useRef} from 'react';
import {useBlockPressesIfVisible} from './lists/useBlockPressesIfVisible';

/** Ignores presses for a moment when `content` has changed, because buttons of the page have moved. */
export function useBlockPressesOnChange(content: boolean | number) {
  const blockPressesIfVisible = useBlockPressesIfVisible();
  const last = useRef(content);
  useLayoutEffect(() => {
    if (last.current !== content) blockPressesIfVisible();
    last.current = content;
  }, [content, blockPressesIfVisible]);
}
