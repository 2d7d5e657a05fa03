import {useRef} from 'react';

const TAPS_APART = 400;

/**
 * For buttons whose second press undoes the first, such as a like: ignores the second of two quick taps. If `work`
 * resolves with false, nothing has changed, and the next press works at once.
 */
export function useSinglePress<A extends unknown[]>(work: (...given: A) => Promise<boolean | undefined>) {
  const isBusy = useRef(false);
  const pressedAt = useRef(0);
  return async (...given: A): Promise<void> => {
    if (isBusy.current || Math.abs(Date.now() - pressedAt.current) < TAPS_APART) return;
    isBusy.current = true;
    pressedAt.current = Date.now();
    try {
      if (!(await work(...given))) pressedAt.current = 0;
    } finally {
      isBusy.current = false;
    }
  };
}
