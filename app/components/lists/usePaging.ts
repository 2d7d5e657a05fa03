import {type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {osName} from '@/app/platform/os';
import {isGone} from '@/app/services/cloud';
import {endsLike, outcome} from '@/packages/common/outcome';
import {useFailure} from '@/packages/common/useReload';
import type {Strip} from './cell';
import {loadCell} from './cellRegistry';
import {loadedPages} from './loadedPages';
import type {AnyProps, FetchPage, PageContentHandle, PageContentProps} from './pageConfig';
import type {RefreshListViewHandle} from './RefreshListView';
import {rowCount} from './rows';
import {useAfterDrawing} from './useAfterDrawing';

interface Result {
  length?: number;
  totalCnt?: number;
}

const NO_ROWS: Result = {length: 0};

/**
 * Most actions keep their failure to themselves and answer nothing, so no answer is a failure. Who may not see any rows
 * has none.
 */
async function ask(fetch: FetchPage | undefined, params: object): Promise<Result | undefined> {
  if (!fetch) return NO_ROWS;
  const answer = await outcome(
    endsLike(fetch, (given: object) => fetch(given) ?? Promise.resolve(NO_ROWS)),
    params,
  );
  if (answer.ok) return answer.value ?? undefined;
  return isGone(answer.error) ? NO_ROWS : undefined;
}

function isMoreExpected(result: Result | undefined, held: number): boolean {
  if (!result) return true;
  if (result.length === 0) return false;
  return result.totalCnt === undefined || result.totalCnt > held;
}

/** Asks for the pages of a list, one after the other. */
export function usePaging(props: PageContentProps<AnyProps>, list: RefObject<RefreshListViewHandle | null>) {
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
  const afterDrawing = useAfterDrawing();

  const [strip] = useState(() => {
    let shown: Strip | null = null;
    let isLate = false;
    return {
      keep(attached: Strip | null) {
        shown = attached;
        if (attached && isLate) strip.refresh();
      },
      /** One whose code is still on the way loads when it comes. */
      refresh() {
        isLate = !shown;
        shown?.fetchDatas();
      },
    };
  });

  const page = useMemo(() => {
    const pages = loadedPages();
    let refreshing = 0;
    /** How often the list was begun, and what was asked for last at that. */
    let begun = 0;
    let beginning: object = {};
    let isNextWaiting = false;
    /** The first page hasn't come yet: rows that show are older, or of another list. */
    let isFirstMissing = !latest.current.disableFetchDatas;
    // the list view hears of it a moment later
    let isMore = true;

    const countRows = () => rowCount(latest.current[latest.current.pageConfig.listPropName ?? '']);

    const fetcher = (...names: string[]): FetchPage | undefined => {
      const {requestMethod} = latest.current.pageConfig;
      return requestMethod ? latest.current[requestMethod] : names.map(name => latest.current[name]).find(Boolean);
    };

    function finish(result: Result | undefined, isRefresh: boolean) {
      const {pageConfig, onFetchDataDone} = latest.current;
      const total = countRows();
      // also when a list that had ended begins anew
      isMore = isMoreExpected(result, total);
      setStatus(old => ({
        isLoading: false,
        hasFailed: isRefresh || !total ? !result : old.hasFailed,
        hasMoreFailed: !result,
        hasMore: isMore,
      }));
      if (isRefresh) {
        list.current?.onRefreshDataDone();
        if (isNextWaiting && !refreshing) loadWaiting(Boolean(result) && isMore);
      } else list.current?.onLoadingMoreDone();
      pageConfig.refreshDataDone?.(result, handle);
      pageConfig.onReadFollowFeed?.();
      onFetchDataDone?.({...result, total}, handle);
      if (isRefresh) strip.refresh();
    }

    /** The end of the rows was reached during a refresh, and only that told whether there is more. */
    function loadWaiting(hasMore: boolean) {
      isNextWaiting = false;
      if (hasMore) loadMoreDatas();
      else list.current?.onLoadingMoreDone();
    }

    async function refresh(asked: object) {
      refreshing += 1;
      beginning = asked;
      const {fetchDataParams, refreshDataParams, maxDataLength, location} = latest.current.pageConfig;
      const limit = maxDataLength ? {limit: maxDataLength} : undefined;
      const first = {platform: osName, page: 0, pagingMode: 'pageLoad', ...asked};
      const [result] = await Promise.all([
        ask(fetcher('fetchDatas'), {...first, ...fetchDataParams, ...refreshDataParams, ...limit}),
        loadCell(location),
      ]).catch(() => []);
      if (result) begun += 1;
      afterDrawing(() => {
        refreshing -= 1;
        if (result) {
          isFirstMissing = false;
          pages.begin(result.length);
        }
        finish(result, true);
      });
    }

    async function loadMoreDatas() {
      if (refreshing) {
        isNextWaiting = true;
        return;
      }
      if (isFirstMissing) {
        isNextWaiting = true;
        await refresh({...beginning, noCache: true});
        return;
      }
      if (!isMore) {
        list.current?.onLoadingMoreDone();
        return;
      }
      const number = pages.next();
      const held = countRows();
      const isKnown = pages.isKnown(number, held);
      const next = {platform: osName, page: number, pagingMode: 'pullLoad'};
      const params = {...next, ...latest.current.pageConfig.fetchDataParams};
      const asked = begun;
      const result = await ask(fetcher('loadMoreDatas', 'fetchDatas'), params);
      const isLate = asked !== begun;
      afterDrawing(() => {
        if (isLate) {
          // the store has added it to a list that was begun anew meanwhile
          isFirstMissing = true;
          loadMoreDatas();
          return;
        }
        // the page that didn't come is asked for again
        if (result && result !== NO_ROWS) pages.add(number);
        finish(result, false);
        if (result && isKnown && countRows() <= held) list.current?.onLoadMoreDatas();
      });
    }

    /** The user's own doing took rows out of the list. */
    function leave(count: number) {
      const {hideFooter, disableLoadMore} = latest.current.pageConfig;
      pages.leave(count, countRows());
      if (!isMore && countRows()) {
        // another page may have begun the list anew
        isMore = true;
        setStatus(old => ({...old, hasMore: true}));
      }
      // an empty list has no end that could be reached; one that empties at once has something else to show
      if (countRows() || count > 1 || !isMore || hideFooter || disableLoadMore) return;
      setStatus(old => ({...old, isLoading: true}));
      loadMoreDatas();
    }

    const handle: PageContentHandle & {loadFirst(): Promise<void>; leave(count: number): void} = {
      get props() {
        return latest.current;
      },
      loadFirst: () => refresh({}),
      // whoever pulls wants what is new, not an answer that was kept
      refreshDatas: asked => refresh({noCache: true, ...asked}),
      loadMoreDatas,
      leave,
    };
    return handle;
  }, [list, strip, afterDrawing]);

  const held = rowCount(props[props.pageConfig.listPropName ?? '']);
  const heldBefore = useRef(held);
  useLayoutEffect(() => {
    const gone = heldBefore.current - held;
    heldBefore.current = held;
    if (gone > 0) page.leave(gone);
  }, [held, page]);

  const reload = useFailure(status.hasFailed, () => {
    setStatus(old => ({...old, isLoading: true}));
    page.refreshDatas();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the first page is asked for once
  useEffect(() => {
    props.getRef?.(page);
    if (props.disableFetchDatas) return;
    props.refreshDataFuncCallback?.(page.refreshDatas);
    page.loadFirst();
  }, []);

  return {...status, page, reload, keepStrip: strip.keep};
}
