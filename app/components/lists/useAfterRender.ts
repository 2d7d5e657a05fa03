import {useCallback, useLayoutEffect, useRef, useState} from 'react';

/**
 * Returns a function that calls `work` after the next render, when the component has received all stored rows and can
 * count them. After unmounting, `work` isn't called.
 */
export function useAfterRender() {
  const [, draw] = useState(0);
  const waiting = useRef<(() => void)[]>([]);
  useLayoutEffect(() => {
    // `work` runs in a promise, because its errors would otherwise remove the page
    for (const work of waiting.current.splice(0)) Promise.resolve().then(work);
  });
  return useCallback((work: () => void) => {
    waiting.current.push(work);
    draw(count => count + 1);
  }, []);
}
