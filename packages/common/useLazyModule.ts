import {useEffect, useReducer, useState} from 'react';

type Load<T> = () => Promise<T>;

const loaded = new WeakMap<Load<unknown>, unknown>();

/** Loads code with the first call; later calls return the same module without loading it again. */
export async function loadOnce<T>(load: Load<T>): Promise<T> {
  if (!loaded.has(load)) loaded.set(load, await load());
  return loaded.get(load) as T;
}

export const isLoaded = (load?: Load<unknown>) => Boolean(load && loaded.has(load));

let retryFailedListener = () => {};

/** Sets the listener for code that couldn't be loaded even by a retry. */
export const onLoadRetryFailed = (listener: () => void) => {
  retryFailedListener = listener;
};

export const reportLoadRetryFailed = () => retryFailedListener();

export interface LazyModule<T> {
  value?: T;
  /** Set if the code couldn't be loaded, for instance without a network. */
  retry?: () => void;
}

/** Loads code when a component first needs it. `Suspense` isn't used: it would delay each first display by 300 ms. */
export function useLazyModule<T>(load?: Load<T>): LazyModule<T> {
  const [, rerender] = useReducer((count: number) => count + 1, 0);
  const [failedTries, setFailedTries] = useState(0);
  const [tries, tryAgain] = useReducer((count: number) => count + 1, 1);
  const isLoadedNow = isLoaded(load);
  useEffect(() => {
    // `isLoadedNow` was computed while rendering: if the code has been loaded since, another render must show it
    if (!load || isLoadedNow) return;
    let isOutdated = false;
    loadOnce(load).then(
      () => !isOutdated && rerender(),
      () => {
        if (isOutdated) return;
        setFailedTries(tries);
        if (tries > 1) reportLoadRetryFailed();
      },
    );
    return () => {
      isOutdated = true;
    };
  }, [load, tries, isLoadedNow]);
  if (load && isLoadedNow) return {value: loaded.get(load) as T};
  return failedTries === tries ? {retry: tryAgain} : {};
}
