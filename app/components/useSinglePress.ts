import {useRef} from 'react';

const TAPS_APART = 400;

/**
 * For a button that takes back what it did: of two quick taps the second one is no change of mind, however early the
 * answer to the first one comes. `work` answers whether it did something: else the next press tries again.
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
