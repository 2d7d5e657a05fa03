import {type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {osName} from '@/app/platform/os';
import {isGone} from '@/app/services/cloud';
import {copyFailureSignal, outcome} from '@/packages/common/outcome';
import {reportLoadRetryFailed} from '@/packages/common/useLazyModule';
import {useFailedLoad} from '@/packages/common/useReload';
import type {StripHandle} from './cell';
import {loadCell} from './cellRegistry';
import type {AnyProps, FetchPage, PageContentHandle, PageContentProps} from './pageConfig';
import {createPaginator} from './paginator';
import type {RefreshListViewHandle} from './RefreshListView';
import {rowCount} from './rows';
import {useAfterRender} from './useAfterRender';

interface Result {
  length?: number;
  totalCnt?: number;
}

const NO_ROWS: Result = {length: 0};

/**
 * Resolves with undefined if the request has failed; most actions then resolve without a value instead of rejecting. If
 * the rows are deleted or the user has no access to them, resolves with an empty page.
 */
async function fetchOutcome(fetch: FetchPage | undefined, params: object): Promise<Result | undefined> {
  if (!fetch) return NO_ROWS;
  const answer = await outcome(
    copyFailureSignal(fetch, (given: object) => fetch(given) ?? Promise.resolve(NO_ROWS)),
    params,
  );
  if (answer.ok) return answer.value ?? undefined;
  return isGone(answer.error) ? NO_ROWS : undefined;
}

function isMoreExpected(result: Result | undefined, count: number): boolean {
  if (!result) return true;
  if (result.length === 0) return false;
  return result.totalCnt === undefined || result.totalCnt > count;
}

/** Loads the rows of `PageContent` page by page into the store. */
export function useStorePagination(props: PageContentProps<AnyProps>, list: RefObject<RefreshListViewHandle | null>) {
  const [status, setStatus] = useState({
    isLoading: !props.disableFetchDatas,
    hasFailed: false,
    hasMoreFailed: false,
    hasMore: true,
  });
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });
  const afterRender = useAfterRender();

  const [strip] = useState(() => {
    let shown: StripHandle | null = null;
    let isLate = false;
    return {
      keep(attached: StripHandle | null) {
        shown = attached;
        if (attached && isLate) strip.refresh();
      },
      /** Reloads the strip of recommended groups. If its code is still loading, waits until the strip is mounted. */
      refresh() {
        isLate = !shown;
        shown?.fetchDatas();
      },
    };
  });

  const page = useMemo(() => {
    /** The parameters of the last request for the first page. */
    let firstPageParams: object = {};
    // the same as `hasMore` in `status`, which changes only with the next render
    let isMore = true;

    const countRows = () => rowCount(latest.current[latest.current.pageConfig.listPropName ?? '']);

    const fetcher = (...names: string[]): FetchPage | undefined => {
      const {requestMethod} = latest.current.pageConfig;
      return requestMethod ? latest.current[requestMethod] : names.map(name => latest.current[name]).find(Boolean);
    };

    async function fetchFirst(asked: object = {...firstPageParams, noCache: true}) {
      firstPageParams = asked;
      const {fetchDataParams, refreshDataParams, maxDataLength, location} = latest.current.pageConfig;
      const limit = maxDataLength ? {limit: maxDataLength} : undefined;
      const first = {platform: osName, page: 0, pagingMode: 'pageLoad', ...asked};
      const [result] = await Promise.all([
        fetchOutcome(fetcher('fetchDatas'), {...first, ...fetchDataParams, ...refreshDataParams, ...limit}),
        loadCell(location),
      ]).catch(() => []);
      return result;
    }

    const fetchNext = (page: number) =>
      fetchOutcome(fetcher('loadMoreDatas', 'fetchDatas'), {
        platform: osName,
        page,
        pagingMode: 'pullLoad',
        ...latest.current.pageConfig.fetchDataParams,
      });

    const paginator = createPaginator<Result>(
      {
        list,
        count: countRows,
        isStored: () => true,
        fetchFirst,
        fetchNext,
        take(result, {isFirst, hasMovedUp, isOutdated}) {
          const total = countRows();
          isMore = hasMovedUp || isMoreExpected(result, isOutdated ? 0 : total);
          setStatus(old => ({
            isLoading: false,
            hasFailed: isFirst || !total ? !result : old.hasFailed,
            hasMoreFailed: !result,
            hasMore: isMore,
          }));
          return isMore;
        },
        hasEnded: () => !isMore,
        onDone(result, isFirst) {
          const {pageConfig, onFetchDataDone} = latest.current;
          pageConfig.refreshDataDone?.(result, handle);
          pageConfig.onReadFollowFeed?.();
          onFetchDataDone?.({...result, total: countRows()}, handle);
          if (isFirst) strip.refresh();
        },
      },
      afterRender,
      latest.current.disableFetchDatas,
    );

    /** Counts the rows again. If the user has removed them all, loads the next page. */
    function handleCountChange() {
      const gone = paginator.recount();
      if (gone <= 0) return;
      const {hideFooter, disableLoadMore} = latest.current.pageConfig;
      if (!isMore && countRows()) {
        // fewer rows can also mean that another screen has reloaded the list, which then has further pages
        isMore = true;
        setStatus(old => ({...old, hasMore: true}));
      }
      // An empty list can't be scrolled to its end, so the next page is loaded here. If several rows disappear at once,
      // the list is about to show something else.
      if (countRows() || gone > 1 || !isMore || hideFooter || disableLoadMore) return;
      setStatus(old => ({...old, isLoading: true}));
      paginator.loadMore();
    }

    const handle: PageContentHandle & {loadFirst(): Promise<void>; handleCountChange(): void} = {
      get props() {
        return latest.current;
      },
      loadFirst: () => paginator.refresh({}),
      // a user who pulls the list down wants new rows, not cached ones
      refreshDatas: asked => paginator.refresh({noCache: true, ...asked}),
      loadMoreDatas() {
        setStatus(old => ({...old, hasMoreFailed: false}));
        return paginator.loadMore();
      },
      handleCountChange,
    };
    return handle;
  }, [list, strip, afterRender]);

  const count = rowCount(props[props.pageConfig.listPropName ?? '']);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `handleCountChange` runs whenever the number of rows changes
  useLayoutEffect(page.handleCountChange, [count, page]);

  const reload = useFailedLoad(status.hasFailed, () => {
    setStatus(old => ({...old, isLoading: true}));
    page.refreshDatas();
    loadCell(props.pageConfig.location).catch(reportLoadRetryFailed);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads only when the page opens
  useEffect(() => {
    props.getRef?.(page);
    if (props.disableFetchDatas) return;
    props.refreshDataFuncCallback?.(page.refreshDatas);
    page.loadFirst();
  }, []);

  return {...status, page, reload, attachStrip: strip.keep};
}
