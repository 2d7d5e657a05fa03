import {useEffect, useRef, useState} from 'react';
import {outcome} from '@/packages/common/outcome';

/** Loads once what a page shows, and again when the page asks. */
export function useFirstLoad<P extends object>(load: (params: P) => unknown, params: NoInfer<P>) {
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');
  const isOpen = useRef(false);
  const run = async () => {
    setState('loading');
    const {ok} = await outcome(load as (given: object) => unknown, params);
    if (isOpen.current) setState(ok ? 'ready' : 'failed');
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    isOpen.current = true;
    run();
    return () => {
      isOpen.current = false;
    };
  }, []);
  return {state, reload: run};
}
