import {useRef} from 'react';

const TAPS_APART = 400;

/**
 * For buttons whose second press undoes the first, such as a like: ignores the second of two quick taps, and a tap just
 * after a late response has changed the button. If `work` resolves with false, nothing has changed, and the next press
 * works at once.
 */
export function useSinglePress<A extends unknown[]>(work: (...given: A) => Promise<boolean | undefined>) {
  const isBusy = useRef(false);
  const lastActiveAt = useRef(0);
  return async (...given: A): Promise<void> => {
    if (isBusy.current || Math.abs(Date.now() - lastActiveAt.current) < TAPS_APART) return;
    isBusy.current = true;
    lastActiveAt.current = Date.now();
    try {
      lastActiveAt.current = (await work(...given)) ? Date.now() : 0;
    } finally {
      isBusy.current = false;
    }
  };
}
