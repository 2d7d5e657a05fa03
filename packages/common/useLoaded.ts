import {useEffect, useReducer, useState} from 'react';

type Load<T> = () => Promise<T>;

const loaded = new WeakMap<Load<unknown>, unknown>();

/** Loads code once; what has come is there at once the next time. */
export async function loadOnce<T>(load: Load<T>): Promise<T> {
  if (!loaded.has(load)) loaded.set(load, await load());
  return loaded.get(load) as T;
}

/** Whether the code has come. */
export const isLoaded = (load?: Load<unknown>) => Boolean(load && loaded.has(load));

let missed = () => {};

/** Says who hears of code that couldn't be had even when somebody asked for it again. */
export const onStillMissing = (hear: () => void) => {
  missed = hear;
};

export const tellStillMissing = () => missed();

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
  const isHere = isLoaded(load);
  useEffect(() => {
    // what came after the drawing has to be drawn, too
    if (!load || isHere) return;
    let isGone = false;
    loadOnce(load).then(
      () => !isGone && redraw(),
      () => {
        if (isGone) return;
        setFailedTries(tries);
        if (tries > 1) tellStillMissing();
      },
    );
    return () => {
      isGone = true;
    };
  }, [load, tries, isHere]);
  if (load && isHere) return {value: loaded.get(load) as T};
  return failedTries === tries ? {retry: tryAgain} : {};
}
