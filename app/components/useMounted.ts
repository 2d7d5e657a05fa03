import {useCallback, useEffect, useRef} from 'react';

/** For code after an `await`: the returned function says whether the component is still mounted. */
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
