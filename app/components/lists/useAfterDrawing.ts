import {useCallback, useLayoutEffect, useRef, useState} from 'react';

/**
 * Does something once the view has got all that was stored so far: the rows that a load brought are counted there. A
 * view that is gone does nothing more.
 */
export function useAfterDrawing() {
  const [, draw] = useState(0);
  const waiting = useRef<(() => void)[]>([]);
  useLayoutEffect(() => {
    // an error in the work must not take down the page
    for (const work of waiting.current.splice(0)) Promise.resolve().then(work);
  });
  return useCallback((work: () => void) => {
    waiting.current.push(work);
    draw(count => count + 1);
  }, []);
}
