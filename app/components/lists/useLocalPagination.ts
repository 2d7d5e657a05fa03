import {useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {addPage} from '@/packages/common/paging';
import {useFailedLoad} from '@/packages/common/useReload';
import {createPaginator} from './paginator';
import type {RefreshListViewHandle} from './RefreshListView';
import {useAfterRender} from './useAfterRender';

export interface PaginationOptions<Row> {
  /** `page` starts at 0. A rejection means that the page couldn't be loaded. */
  fetchPage: (page: number) => Promise<readonly Row[]>;
  /** By default, an empty page is the last one. `count` includes the rows of this page, but no removed rows. */
  isLast?: (page: readonly Row[], count: number) => boolean;
  /** Adds a page to the rows. By default, it skips rows whose id is already in the list. */
  join?: (rows: readonly Row[], page: readonly Row[]) => readonly Row[];
  /** Whether the user has removed a row from the list. The row stays visible until the list reloads. */
  isRemoved?: (row: Row) => boolean;
  /** The number of these rows in the store, if stored there. Another screen can change it by reloading the rows. */
  storedCount?: number;
  /** Loads nothing until the owner calls `restart`. */
  startsManually?: boolean;
}

interface Status<Row> {
  rows: readonly Row[];
  isLoading: boolean;
  /** The first page couldn't be loaded. If there are rows, they are from an earlier load. */
  hasFailed: boolean;
  /** The next page couldn't be loaded. If the rows are from an earlier load, the next page is the first one. */
  hasMoreFailed: boolean;
  hasMore: boolean;
  /** The number of rows when the last page arrived. */
  counted: number;
}

const NONE = {rows: [], isLoading: true, hasFailed: false, hasMoreFailed: false, hasMore: true, counted: 0};

/** Loads the rows of a list page by page and keeps them in the component. `PagedList` shows them. */
export function useLocalPagination<Row>(options: PaginationOptions<Row>) {
  const [status, setStatus] = useState<Status<Row>>({...NONE, isLoading: !options.startsManually});
  const latest = useRef(options);
  latest.current = options;
  const list = useRef<RefreshListViewHandle>(null);

  const afterRender = useAfterRender();

  const pages = useMemo(() => {
    let loaded: readonly Row[] = [];
    const count = () => {
      const {storedCount, isRemoved} = latest.current;
      return storedCount ?? (isRemoved ? loaded.filter(row => !isRemoved(row)) : loaded).length;
    };
    const fetchPage = (page: number) => latest.current.fetchPage(page).catch(() => undefined);
    const paginator = createPaginator<readonly Row[]>(
      {
        list,
        count,
        isStored: () => latest.current.storedCount !== undefined,
        fetchFirst: () => fetchPage(0),
        fetchNext: fetchPage,
        take(result, {isFirst, isNextAwaited, hasMovedUp}) {
          const {isLast = rows => !rows.length, join = (rows, more) => addPage(rows, more)} = latest.current;
          if (result) loaded = isFirst ? result : join(loaded, result);
          const counted = count();
          const hasMore = result && (hasMovedUp || !isLast(result, counted));
          const failure = {hasFailed: isFirst && !result, hasMoreFailed: !result && isNextAwaited};
          setStatus(old => ({rows: loaded, counted, isLoading: false, ...failure, hasMore: hasMore ?? old.hasMore}));
          return Boolean(hasMore);
        },
      },
      afterRender,
    );
    return {
      recount: paginator.recount,
      /** Loads the first page again. The current rows stay until it has loaded. */
      refresh: () => paginator.refresh(),
      /** Removes all rows and loads another list, such as the results of another search. */
      restart() {
        loaded = [];
        setStatus(NONE);
        return paginator.restart();
      },
      loadMore() {
        setStatus(old => ({...old, hasMoreFailed: false}));
        return paginator.loadMore();
      },
    };
  }, [afterRender]);

  // counts the rows after each render, because some may be removed while a page is loading
  useLayoutEffect(() => void pages.recount());

  useEffect(() => {
    if (!latest.current.startsManually) pages.refresh();
  }, [pages]);

  // if there are rows, they stay until the new ones have loaded
  const reload = useFailedLoad(status.hasFailed, () => (status.rows.length ? pages.refresh() : pages.restart()));
  const {counted, ...shown} = status;
  const {storedCount = 0} = options;
  const hasMore = shown.hasMore || (storedCount > 0 && storedCount < counted);
  return {...shown, hasMore, ...pages, reload, list};
}

export type Pagination<Row> = ReturnType<typeof useLocalPagination<Row>>;
