import {useCallback, useState} from 'react';
import {FULL_PAGE} from '@/packages/common/contract/limits';

interface LoadedPage {
  length?: number;
  /** Set only by `loadMoreDatas`, which has already counted the page. */
  moreDatas?: boolean;
}

/** Props from `useLoadedCount`, which the container passes on to its view. */
export interface Counting {
  /** The number of entries loaded so far. */
  loadedCount: number;
  /** Adds a page to `loadedCount`. A failed page has no `length` and isn't counted. */
  onFetchDataDone(page?: LoadedPage | null): void;
}

/**
 * Counts the loaded entries, for lists whose next request depends on their number:
 * `<Container spec={spec} {...own} {...useLoadedCount()} />`, with `loadMoreDatas: countingLoad(own, …)` in `methods`.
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

/** Makes `loadMoreDatas`, which loads the next page and counts it. Rejects if the page fails. */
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
