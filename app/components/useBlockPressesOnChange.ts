import {useContext, useLayoutEffect, useRef} from 'react';
import {blockPresses} from '@/app/router/PressGuard';
import {useScene} from '@/app/router/SceneHost';
import {HiddenContext} from './lists/hiddenLists';

/** Ignores presses for a moment when `content` has changed, because buttons of the page have moved. */
export function useBlockPressesOnChange(content: boolean | number) {
  const {isShowing} = useScene();
  const isOutOfSight = useContext(HiddenContext);
  const last = useRef(content);
  useLayoutEffect(() => {
    if (last.current !== content && !isOutOfSight && isShowing()) blockPresses();
    last.current = content;
  }, [content, isOutOfSight, isShowing]);
}
