import {useEffect, useRef, useState} from 'react';
import {outcome} from '@/packages/common/outcome';
import {useFailedLoad} from '@/packages/common/useReload';
import {useMounted} from '../useMounted';

/** Loads a page's data when it opens, and again on `reload`. Responses that arrive after closing are dropped. */
export function useFirstLoad<P extends object>(
  load: (params: P) => unknown,
  params: NoInfer<P>,
  onAnswer?: (answer: any) => void,
) {
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');
  const isMounted = useMounted();
  const latest = useRef(onAnswer);
  latest.current = onAnswer;
  const question = useRef(0);
  const run = async () => {
    question.current += 1;
    const asked = question.current;
    setState('loading');
    const loaded = await outcome(load as (given: object) => unknown, params);
    if (!isMounted() || asked !== question.current) return;
    if (loaded.ok) latest.current?.(loaded.value);
    setState(loaded.ok ? 'ready' : 'failed');
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads only when the page opens
  useEffect(() => {
    run();
  }, []);
  return {state, reload: useFailedLoad(state === 'failed', run)};
}
