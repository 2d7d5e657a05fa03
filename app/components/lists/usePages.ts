import {useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {addPage} from '@/packages/common/paging';
import {useFailure} from '@/packages/common/useReload';
import {pagesInTurn} from './pagesInTurn';
import type {RefreshListViewHandle} from './RefreshListView';
import {useAfterDrawing} from './useAfterDrawing';

export interface PagesOptions<Row> {
  /** Pages count from 0. A rejection is a failure. */
  fetchPage: (page: number) => Promise<readonly Row[]>;
  /** Unless said otherwise an empty page is the end. `held` counts the rows with those of the page, but none that left. */
  isLast?: (page: readonly Row[], held: number) => boolean;
  /** Adds a further page to the rows held; unless said otherwise without those that have the id of one held. */
  join?: (held: readonly Row[], page: readonly Row[]) => readonly Row[];
  /** Whether the user took a row out of the list; it stays on the page until that begins anew. */
  hasLeft?: (row: Row) => boolean;
  /** How many rows the store holds, if it keeps them. Another page can begin them anew. */
  stored?: number;
  /** The owner begins with `restart`. */
  waits?: boolean;
}

interface Status<Row> {
  rows: readonly Row[];
  isLoading: boolean;
  /** Of the first page: the rows, if there are any, are older. */
  hasFailed: boolean;
  /** Of the next page, which may still be the first: the store can hold rows from before. */
  hasMoreFailed: boolean;
  /** Also while nobody knows. */
  hasMore: boolean;
  /** Rows when the last page had come. */
  counted: number;
}

const NONE = {rows: [], isLoading: true, hasFailed: false, hasMoreFailed: false, hasMore: true, counted: 0};

/** The rows of a list that keeps them itself, page after page; `PagedList` shows them. */
export function usePages<Row>(options: PagesOptions<Row>) {
  const [status, setStatus] = useState<Status<Row>>({...NONE, isLoading: !options.waits});
  const latest = useRef(options);
  latest.current = options;
  const list = useRef<RefreshListViewHandle>(null);

  const afterDrawing = useAfterDrawing();

  const pages = useMemo(() => {
    let held: readonly Row[] = [];
    const count = () => {
      const {stored, hasLeft} = latest.current;
      return stored ?? (hasLeft ? held.filter(row => !hasLeft(row)) : held).length;
    };
    const fetchPage = (page: number) => latest.current.fetchPage(page).catch(() => undefined);
    const turns = pagesInTurn<readonly Row[]>(
      {
        list,
        count,
        isStored: () => latest.current.stored !== undefined,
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
      /** Begins anew; rows that are there stay until the new ones have come. */
      refresh: () => turns.refresh(),
      /** Begins with another question, without rows. */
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

  // rows can leave while a page is on its way
  useLayoutEffect(() => void pages.look());

  useEffect(() => {
    if (!latest.current.waits) pages.refresh();
  }, [pages]);

  // rows that are there stay until the new ones have come
  const reload = useFailure(status.hasFailed, () => (status.rows.length ? pages.refresh() : pages.restart()));
  const {counted, ...shown} = status;
  const {stored = 0} = options;
  const hasMore = shown.hasMore || (stored > 0 && stored < counted);
  return {...shown, hasMore, ...pages, reload, list};
}

export type Pages<Row> = ReturnType<typeof usePages<Row>>;
