import {useLayoutEffect, useRef} from 'react';
import {blockPresses} from '@/app/router/PressGuard';
import {useScene} from '@/app/router/SceneHost';

/** Ignores presses for a moment when `content` has changed, because buttons of the page have moved. */
export function useBlockPressesOnChange(content: boolean | number) {
  const {isShowing} = useScene();
  const last = useRef(content);
  useLayoutEffect(() => {
    if (last.current !== content && isShowing()) blockPresses();
    last.current = content;
  }, [content, isShowing]);
}
