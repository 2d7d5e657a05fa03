import {useCallback, useEffect, useRef} from 'react';

/** Whether the step still shows, for answers that come when it has been closed. */
export function useIsShown() {
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return useCallback(() => isShown.current, []);
}
