import {useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {addPage} from '@/packages/common/paging';
import {useFailure} from '@/packages/common/useReload';
import {createPaginator} from './paginator';
import type {RefreshListViewHandle} from './RefreshListView';
import {useAfterRender} from './useAfterRender';

export interface PaginationOptions<Row> {
  /** `page` starts at 0. A rejection means that the page couldn't be loaded. */
  fetchPage: (page: number) => Promise<readonly Row[]>;
  /**
   * By default an empty page is the last one. `held` is the number of rows including this page, without removed ones.
   */
  isLast?: (page: readonly Row[], held: number) => boolean;
  /** Appends a page to the rows. By default it skips rows whose id is already there. */
  join?: (held: readonly Row[], page: readonly Row[]) => readonly Row[];
  /** Whether the user has removed a row from the list. The row stays visible until the list reloads. */
  isRemoved?: (row: Row) => boolean;
  /** The number of rows, if they are in the store, where another screen can reload them. */
  storedCount?: number;
  /** Loads nothing until the owner calls `restart`. */
  startsManually?: boolean;
}

interface Status<Row> {
  rows: readonly Row[];
  isLoading: boolean;
  /** The first page couldn't be loaded. If there are rows, they are from an earlier load. */
  hasFailed: boolean;
  /** The next page couldn't be loaded. It can be the first page, if the rows are from an earlier load. */
  hasMoreFailed: boolean;
  hasMore: boolean;
  /** The number of rows when the last page had arrived. */
  counted: number;
}

const NONE = {rows: [], isLoading: true, hasFailed: false, hasMoreFailed: false, hasMore: true, counted: 0};

/** Loads the rows of a list page by page and keeps them in the component. `PagedList` shows them. */
export function useLocalPagination<Row>(options: PaginationOptions<Row>) {
  const [status, setStatus] = useState<Status<Row>>({...NONE, isLoading: !options.startsManually});
  const latest = useRef(options);
  latest.current = options;
  const list = useRef<RefreshListViewHandle>(null);

  const afterDrawing = useAfterRender();

  const pages = useMemo(() => {
    let held: readonly Row[] = [];
    const count = () => {
      const {storedCount, isRemoved} = latest.current;
      return storedCount ?? (isRemoved ? held.filter(row => !isRemoved(row)) : held).length;
    };
    const fetchPage = (page: number) => latest.current.fetchPage(page).catch(() => undefined);
    const turns = createPaginator<readonly Row[]>(
      {
        list,
        count,
        isStored: () => latest.current.storedCount !== undefined,
        fetchFirst: () => fetchPage(0),
        fetchNext: fetchPage,
        take(result, {isFirst, isNextAwaited, hasMovedUp}) {
          const {isLast = rows => !rows.length, join = (held, more) => addPage(held, more)} = latest.current;
          if (result) held = isFirst ? result : join(held, result);
          const counted = count();
          const hasMore = result && (hasMovedUp || !isLast(result, counted));
          const failure = {hasFailed: isFirst && !result, hasMoreFailed: !result && isNextAwaited};
          setStatus(old => ({rows: held, counted, isLoading: false, ...failure, hasMore: hasMore ?? old.hasMore}));
          return Boolean(hasMore);
        },
      },
      afterDrawing,
    );
    return {
      look: turns.look,
      /** Loads the first page again. The current rows stay until it has loaded. */
      refresh: () => turns.refresh(),
      /** Removes all rows and loads another list, such as the results of another search. */
      restart() {
        held = [];
        setStatus(NONE);
        return turns.restart();
      },
      loadMore() {
        setStatus(old => ({...old, hasMoreFailed: false}));
        return turns.loadMore();
      },
    };
  }, [afterDrawing]);

  // counts the rows after each render, because some may be removed while a page is loading
  useLayoutEffect(() => void pages.look());

  useEffect(() => {
    if (!latest.current.startsManually) pages.refresh();
  }, [pages]);

  // the current rows stay until the new ones have loaded
  const reload = useFailure(status.hasFailed, () => (status.rows.length ? pages.refresh() : pages.restart()));
  const {counted, ...shown} = status;
  const {storedCount = 0} = options;
  const hasMore = shown.hasMore || (storedCount > 0 && storedCount < counted);
  return {...shown, hasMore, ...pages, reload, list};
}

export type Pagination<Row> = ReturnType<typeof useLocalPagination<Row>>;
