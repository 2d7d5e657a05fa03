import {useEffect, useState} from 'react';
import type {TimelineProvidedProps} from '@/packages/content/containers/TimelineContainer';

/** While "reloading", the stored entry stays visible. */
type EntryState = 'loading' | 'reloading' | 'ready' | 'gone' | 'failed';

/** Loads the entry, and loads it again when another user signs in. */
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
    setState('reloading');
    return load();
  };
  return {state, load, reload};
}
