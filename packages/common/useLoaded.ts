import {useEffect, useReducer, useState} from 'react';

type Load<T> = () => Promise<T>;

const loaded = new WeakMap<Load<unknown>, unknown>();

/** Loads code once; what has come is there at once the next time. */
export async function loadOnce<T>(load: Load<T>): Promise<T> {
  if (!loaded.has(load)) loaded.set(load, await load());
  return loaded.get(load) as T;
}

export interface Loaded<T> {
  value?: T;
  /** Set when the code couldn't be had, for instance without a network. */
  retry?: () => void;
}

/**
 * Code that is loaded when it is first shown. Suspense would hold back each first showing by 300 ms, so what has come
 * is kept here.
 */
export function useLoaded<T>(load?: Load<T>): Loaded<T> {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const [failedTries, setFailedTries] = useState(0);
  const [tries, tryAgain] = useReducer((count: number) => count + 1, 1);
  const isHere = Boolean(load && loaded.has(load));
  useEffect(() => {
    // what came after the drawing has to be drawn, too
    if (!load || isHere) return;
    let isGone = false;
    loadOnce(load).then(
      () => !isGone && redraw(),
      () => !isGone && setFailedTries(tries),
    );
    return () => {
      isGone = true;
    };
  }, [load, tries, isHere]);
  if (load && isHere) return {value: loaded.get(load) as T};
  return failedTries === tries ? {retry: tryAgain} : {};
}
