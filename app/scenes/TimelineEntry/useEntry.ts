import {useEffect, useState} from 'react';
import type {TimelineGiven} from '@/packages/content/containers/TimelineContainer';

/** Loads the entry, and anew for whoever signs in meanwhile. */
export function useEntry({fetchDatas, activeUserId}: Pick<TimelineGiven, 'fetchDatas' | 'activeUserId'>) {
  const [state, setState] = useState<'loading' | 'ready' | 'gone' | 'failed'>('loading');

  async function load() {
    const answer = await fetchDatas().catch(() => undefined);
    // what was loaded once stays when a refresh fails
    if (answer) setState(answer.code ? 'gone' : 'ready');
    else setState(old => (old === 'loading' ? 'failed' : old));
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each viewer
  useEffect(() => {
    load();
  }, [activeUserId]);

  const reload = () => {
    setState('loading');
    return load();
  };
  return {state, load, reload};
}
