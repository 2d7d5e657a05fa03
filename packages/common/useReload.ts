import {createContext, useContext, useEffect, useRef, useState} from 'react';

type Again = () => unknown;

/** What has failed on a page, each with the way to ask for it again. */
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

/** Whoever loads something notes its failure here, also where other things show in its place; answers `reload`. */
export function useFailure(hasFailed: boolean, reload: Again): () => void {
  const latest = useRef(reload);
  latest.current = reload;
  const [again] = useState(() => () => void latest.current());
  useNoted(again, hasFailed);
  return again;
}

/** For what says "点击重新加载": whoever presses it means the page, so it asks again for all that failed there. */
export function useReload(reload: Again): () => void {
  const failures = useNoted(reload, true);
  return () => {
    for (const again of [...failures]) again();
  };
}
