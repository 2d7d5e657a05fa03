import {useEffect, useRef} from 'react';
import {useIsShowing} from '@/app/router';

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
