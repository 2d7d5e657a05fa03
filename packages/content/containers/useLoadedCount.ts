import {useCallback, useState} from 'react';
import {FULL_PAGE} from '@/packages/common/contract/limits';

interface LoadedPage {
  length?: number;
  /** Set by `loadMoreDatas`, which has counted the page by then. */
  moreDatas?: boolean;
}

/** What a container that counts hands on beside its own props. */
export interface Counting {
  /** How many entries its list has loaded so far. */
  loadedCount: number;
  /** Counts a page; one that failed has no length. */
  onFetchDataDone(page?: LoadedPage | null): void;
}

/**
 * For lists whose next page is asked for by what was loaded before:
 * `<Container spec={spec} {...own} {...useLoadedCount()} />`, with `loadMoreDatas: countingLoad(own, …)` among the
 * methods of the spec.
 */
export function useLoadedCount(): Counting {
  const [loadedCount, setLoadedCount] = useState(0);
  const onFetchDataDone = useCallback((page?: LoadedPage | null) => {
    const {length, moreDatas} = page ?? {};
    if (typeof length === 'number' && moreDatas === undefined) setLoadedCount(count => count + length);
  }, []);
  return {loadedCount, onFetchDataDone};
}

interface Params {
  loadedCount: number;
  onFailed?: (error?: any) => void;
}

/** `loadMoreDatas`: loads the page after those that were counted, and counts it. Rejects when none came. */
export const countingLoad =
  <P extends Params, R extends LoadedPage>(
    own: () => Counting,
    loadMoreDatasInternal: (params: P) => Promise<R | undefined>,
  ) =>
  async (params = {} as Omit<P, 'loadedCount'>): Promise<R & {moreDatas: boolean}> => {
    const {loadedCount, onFetchDataDone} = own();
    let failure: unknown;
    const onFailed = (error: unknown) => {
      failure = error;
      params.onFailed?.(error);
    };
    const page = await loadMoreDatasInternal({...params, loadedCount, onFailed} as P);
    if (!page) throw failure ?? new Error('no page came');
    onFetchDataDone(page);
    return {...page, moreDatas: (page.length ?? 0) >= FULL_PAGE};
  };
