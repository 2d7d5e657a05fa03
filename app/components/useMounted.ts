import {useCallback, useEffect, useRef} from 'react';

/** Whether the page is still there, for answers that come when it has been closed. */
export function useMounted(): () => boolean {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return useCallback(() => isMounted.current, []);
}
