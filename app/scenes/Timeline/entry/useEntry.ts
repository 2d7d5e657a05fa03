import {useEffect, useState} from 'react';
import type {TimelineProvidedProps} from '@/packages/content/containers/TimelineContainer';

/** "again" reloads while the stored entry stays visible. */
type EntryState = 'loading' | 'again' | 'ready' | 'gone' | 'failed';

/** Loads the entry, and loads it again for another viewer. */
export function useEntry({fetchDatas, activeUserId}: Pick<TimelineProvidedProps, 'fetchDatas' | 'activeUserId'>) {
  const [state, setState] = useState<EntryState>('loading');

  async function load() {
    const answer = await fetchDatas().catch(() => undefined);
    // a failed refresh keeps the loaded entry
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
