import {useCallback, useState} from 'react';
import {MIN_PAGE_SIZE} from '@/packages/common/contract/limits';

interface LoadedPage {
  length?: number;
  /** Only pages from `loadMoreDatas` have this field. They are already counted. */
  moreDatas?: boolean;
}

/** The result of `useLoadedCount`. The container passes these props on to its view. */
export interface LoadedCountProps {
  /** The number of entries loaded so far. */
  loadedCount: number;
  /** Adds the page's `length` to `loadedCount`. After a failed request there is no `length`, and nothing is added. */
  onFetchDataDone(page?: LoadedPage | null): void;
}

/**
 * Counts the loaded entries, for lists whose next request depends on their number:
 * `<Container spec={spec} {...own} {...useLoadedCount()} />`, with `loadMoreDatas: createLoadMoreDatas(own, …)` in `methods`.
 */
export function useLoadedCount(): LoadedCountProps {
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

/** Creates `loadMoreDatas`, which loads the next page, adds it to `loadedCount`, and rejects if the request fails. */
export const createLoadMoreDatas =
  <P extends Params, R extends LoadedPage>(
    own: () => LoadedCountProps,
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
    if (!page) throw failure ?? new Error('loadMoreDatasInternal returned no page');
    onFetchDataDone(page);
    return {...page, moreDatas: (page.length ?? 0) >= MIN_PAGE_SIZE};
  };
