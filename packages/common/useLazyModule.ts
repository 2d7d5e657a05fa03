import {useEffect, useReducer, useState} from 'react';

type Load<T> = () => Promise<T>;

const loaded = new WeakMap<Load<unknown>, unknown>();

/** Loads code once; later calls get the same. */
export async function loadOnce<T>(load: Load<T>): Promise<T> {
  if (!loaded.has(load)) loaded.set(load, await load());
  return loaded.get(load) as T;
}

export const isLoaded = (load?: Load<unknown>) => Boolean(load && loaded.has(load));

let missed = () => {};

/** Sets the listener for code that couldn't be loaded even by a retry. */
export const onLoadRetryFailed = (hear: () => void) => {
  missed = hear;
};

export const reportLoadRetryFailed = () => missed();

export interface LazyModule<T> {
  value?: T;
  /** Set if the code couldn't be loaded, for instance without a network. */
  retry?: () => void;
}

/** Loads code when it is first shown. `Suspense` isn't used: it would delay each first display by 300 ms. */
export function useLazyModule<T>(load?: Load<T>): LazyModule<T> {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const [failedTries, setFailedTries] = useState(0);
  const [tries, tryAgain] = useReducer((count: number) => count + 1, 1);
  const isLoadedNow = isLoaded(load);
  useEffect(() => {
    // `isSameUser` is from the render: code that has arrived since still needs a re-render
    if (!load || isLoadedNow) return;
    let isGone = false;
    loadOnce(load).then(
      () => !isGone && redraw(),
      () => {
        if (isGone) return;
        setFailedTries(tries);
        if (tries > 1) reportLoadRetryFailed();
      },
    );
    return () => {
      isGone = true;
    };
  }, [load, tries, isLoadedNow]);
  if (load && isLoadedNow) return {value: loaded.get(load) as T};
  return failedTries === tries ? {retry: tryAgain} : {};
}
