import {createContext, useContext, useEffect, useRef, useState} from 'react';

type Again = () => unknown;

/** For each failed load on a page, the function that tries again. */
export const Failures = createContext(new Set<Again>());

function useNoted(again: Again, hasFailed: boolean) {
  const failures = useContext(Failures);
  useEffect(() => {
    if (!hasFailed) return;
    failures.add(again);
    return () => void failures.delete(again);
  }, [failures, hasFailed, again]);
  return failures;
}

/**
 * Registers a failed load with its page, so that any button "点击重新加载" there repeats it, even if this component shows no
 * such button. Returns `reload`, always as the same function.
 */
export function useFailure(hasFailed: boolean, reload: Again): () => void {
  const latest = useRef(reload);
  latest.current = reload;
  const [again] = useState(() => () => void latest.current());
  useNoted(again, hasFailed);
  return again;
}

/** For buttons with "点击重新加载": one press reloads everything that failed on the page. */
export function useReload(reload: Again): () => void {
  const failures = useNoted(reload, true);
  return () => {
    for (const again of [...failures]) again();
  };
}
