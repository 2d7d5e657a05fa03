import {useEffect, useRef} from 'react';
import {useIsShowing, useScene} from '@/app/router';

/** Calls `onReturn` when the user returns to the page from another one. */
export function useOnReturn(onReturn: () => void) {
  const isShowing = useIsShowing();
  const wasLeft = useRef(false);
  const latest = useRef(onReturn);
  latest.current = onReturn;
  useEffect(() => {
    if (isShowing && wasLeft.current) latest.current();
    wasLeft.current = !isShowing;
  }, [isShowing]);
}

/**
 * Returns a function that calls `action` while the page shows. If another page covers this one, `action` is called when
 * the user returns; if the page has closed, never.
 */
export function useWhenShowing() {
  const {isShowing} = useScene();
  const awaited = useRef<() => void>(undefined);
  useOnReturn(() => {
    const action = awaited.current;
    awaited.current = undefined;
    action?.();
  });
  return (action: () => void) => {
    if (isShowing()) action();
    else awaited.current = action;
  };
}
