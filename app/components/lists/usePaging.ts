import {type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {osName} from '@/app/platform/os';
import {isGone} from '@/app/services/cloud';
import {endsLike, outcome} from '@/packages/common/outcome';
import {tellStillMissing} from '@/packages/common/useLoaded';
import {useFailure} from '@/packages/common/useReload';
import type {Strip} from './cell';
import {loadCell} from './cellRegistry';
import type {AnyProps, FetchPage, PageContentHandle, PageContentProps} from './pageConfig';
import {pagesInTurn} from './pagesInTurn';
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
    /** What was asked for last when the list was begun. */
    let beginning: object = {};
    // the list view hears of it a moment later
    let isMore = true;

    const countRows = () => rowCount(latest.current[latest.current.pageConfig.listPropName ?? '']);

    const fetcher = (...names: string[]): FetchPage | undefined => {
      const {requestMethod} = latest.current.pageConfig;
      return requestMethod ? latest.current[requestMethod] : names.map(name => latest.current[name]).find(Boolean);
    };

    async function fetchFirst(asked: object = {...beginning, noCache: true}) {
      beginning = asked;
      const {fetchDataParams, refreshDataParams, maxDataLength, location} = latest.current.pageConfig;
      const limit = maxDataLength ? {limit: maxDataLength} : undefined;
      const first = {platform: osName, page: 0, pagingMode: 'pageLoad', ...asked};
      const [result] = await Promise.all([
        ask(fetcher('fetchDatas'), {...first, ...fetchDataParams, ...refreshDataParams, ...limit}),
        loadCell(location),
      ]).catch(() => []);
      return result;
    }

    const fetchNext = (page: number) =>
      ask(fetcher('loadMoreDatas', 'fetchDatas'), {
        platform: osName,
        page,
        pagingMode: 'pullLoad',
        ...latest.current.pageConfig.fetchDataParams,
      });

    const turns = pagesInTurn<Result>(
      {
        list,
        count: countRows,
        isStored: () => true,
        fetchFirst,
        fetchNext,
        take(result, {isFirst, hasMovedUp, isOutdated}) {
          const total = countRows();
          // also when a list that had ended begins anew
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
      afterDrawing,
      latest.current.disableFetchDatas,
    );

    /** The user's own doing can take rows out of the list. */
    function look() {
      const gone = turns.look();
      if (gone <= 0) return;
      const {hideFooter, disableLoadMore} = latest.current.pageConfig;
      if (!isMore && countRows()) {
        // another page may have begun the list anew
        isMore = true;
        setStatus(old => ({...old, hasMore: true}));
      }
      // an empty list has no end that could be reached; one that empties at once has something else to show
      if (countRows() || gone > 1 || !isMore || hideFooter || disableLoadMore) return;
      setStatus(old => ({...old, isLoading: true}));
      turns.loadMore();
    }

    const handle: PageContentHandle & {loadFirst(): Promise<void>; look(): void} = {
      get props() {
        return latest.current;
      },
      loadFirst: () => turns.refresh({}),
      // whoever pulls wants what is new, not an answer that was kept
      refreshDatas: asked => turns.refresh({noCache: true, ...asked}),
      loadMoreDatas() {
        setStatus(old => ({...old, hasMoreFailed: false}));
        return turns.loadMore();
      },
      look,
    };
    return handle;
  }, [list, strip, afterDrawing]);

  const held = rowCount(props[props.pageConfig.listPropName ?? '']);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it counts what is held
  useLayoutEffect(page.look, [held, page]);

  const reload = useFailure(status.hasFailed, () => {
    setStatus(old => ({...old, isLoading: true}));
    page.refreshDatas();
    loadCell(props.pageConfig.location).catch(tellStillMissing);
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
