import {useEffect, useRef} from 'react';
import {useIsShowing, useScene} from '@/app/router';

/** Calls when one comes back to the page from another one. */
export function useReturn(onReturn: () => void) {
  const isShowing = useIsShowing();
  const wasLeft = useRef(false);
  const latest = useRef(onReturn);
  latest.current = onReturn;
  useEffect(() => {
    if (isShowing && wasLeft.current) latest.current();
    wasLeft.current = !isShowing;
  }, [isShowing]);
}

/** Does at once what takes the page away, or, when another one lies above it by then, as soon as one is back. */
export function useOnceShowing() {
  const {isShowing} = useScene();
  const awaited = useRef<() => void>(undefined);
  useReturn(() => awaited.current?.());
  return (leave: () => void) => {
    if (isShowing()) leave();
    else awaited.current = leave;
  };
}
