import {createContext, useContext, useEffect, useRef, useState} from 'react';

type Reload = () => unknown;

/** The functions that repeat the failed loads of a page. */
export const FailedLoadsContext = createContext(new Set<Reload>());

function useFailedLoads(reload: Reload, hasFailed: boolean) {
  const failures = useContext(FailedLoadsContext);
  useEffect(() => {
    if (!hasFailed) return;
    failures.add(reload);
    return () => void failures.delete(reload);
  }, [failures, hasFailed, reload]);
  return failures;
}

/**
 * Registers a failed load with its page, so that any button "点击重新加载" on the page repeats it, even if this component
 * shows no such button. Returns a function that calls the latest `reload`; it is the same function for each render.
 */
export function useFailedLoad(hasFailed: boolean, reload: Reload): () => void {
  const latest = useRef(reload);
  latest.current = reload;
  const [reloadLatest] = useState(() => () => void latest.current());
  useFailedLoads(reloadLatest, hasFailed);
  return reloadLatest;
}

/** For buttons with "点击重新加载": one press reloads everything that failed on the page. */
export function useReload(reload: Reload): () => void {
  const failures = useFailedLoads(reload, true);
  return () => {
    for (const reloadFailed of [...failures]) reloadFailed();
  };
}
