import {useEffect, useState} from 'react';
import type {TimelineGiven} from '@/packages/content/containers/TimelineContainer';

/** "again": what is held stays meanwhile. */
type EntryState = 'loading' | 'again' | 'ready' | 'gone' | 'failed';

/** Loads the entry, and anew for whoever signs in meanwhile. */
export function useEntry({fetchDatas, activeUserId}: Pick<TimelineGiven, 'fetchDatas' | 'activeUserId'>) {
  const [state, setState] = useState<EntryState>('loading');

  async function load() {
    const answer = await fetchDatas().catch(() => undefined);
    // what was loaded once stays when a refresh fails
    if (answer) setState(answer.code ? 'gone' : 'ready');
    else setState(old => (old === 'ready' ? old : 'failed'));
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each viewer
  useEffect(() => {
    load();
  }, [activeUserId]);

  const reload = () => {
    setState('again');
    return load();
  };
  return {state, load, reload};
}
