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
 * Returns a function that calls `leave`, which closes the page. If another page covers this one, `leave` is called when
 * the user returns.
 */
export function useWhenShowing() {
  const {isShowing} = useScene();
  const awaited = useRef<() => void>(undefined);
  useOnReturn(() => awaited.current?.());
  return (leave: () => void) => {
    if (isShowing()) leave();
    else awaited.current = leave;
  };
}
