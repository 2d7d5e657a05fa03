import {useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import {addPage} from '@/packages/common/paging';
import {useFailure} from '@/packages/common/useReload';
import {loadedPages} from './loadedPages';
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
    const loaded = loadedPages();
    let isBegun = false;
    let question = 0;
    let held: readonly Row[] = [];
    /** How many rows the list had when it was last looked at. */
    let counted = 0;
    let isRefreshing = false;
    /** Further pages that are on their way. */
    let coming = 0;
    /** The list shows that it waits for its next page. */
    let isMoreAwaited = false;

    const count = () => {
      const {stored, hasLeft} = latest.current;
      return stored ?? (hasLeft ? held.filter(row => !hasLeft(row)) : held).length;
    };

    /** After a refresh it goes on by itself. What was asked for before that still adds to the rows of the store. */
    const mustWait = () => isRefreshing || (coming > 0 && latest.current.stored !== undefined);

    /** What stands behind rows that left has moved up. */
    function look() {
      const now = count();
      loaded.leave(counted - now, now);
      counted = now;
    }

    async function ask(isFirst: boolean) {
      const asked = question;
      look();
      const before = counted;
      const page = isFirst ? 0 : loaded.next();
      if (isFirst) isRefreshing = true;
      else coming += 1;
      const result = await latest.current.fetchPage(page).catch(() => undefined);
      afterDrawing(() => {
        if (!isFirst) coming -= 1;
        if (asked === question) take(page, isFirst, before, result);
        // its rows stand in the store behind those that a refresh has brought
        else if (!isFirst && latest.current.stored !== undefined) {
          isBegun = false;
          if (!isRefreshing) pages.refresh();
        }
      });
    }

    function take(page: number, isFirst: boolean, before: number, result?: readonly Row[]) {
      const {isLast = rows => !rows.length, join = (held, more) => addPage(held, more)} = latest.current;
      const isKnown = !isFirst && loaded.isKnown(page, before);
      look();
      isRefreshing = false;
      if (result) {
        isBegun = true;
        held = isFirst ? result : join(held, result);
        if (isFirst) loaded.begin(result.length);
        else loaded.add(page);
        counted = count();
      }
      // also when rows have left since the page was asked for
      const hasMore = result && (loaded.next() <= page || !isLast(result, counted));
      const failure = {hasFailed: isFirst && !result, hasMoreFailed: !result && (isMoreAwaited || !isBegun)};
      setStatus(old => ({rows: held, counted, isLoading: false, ...failure, hasMore: hasMore ?? old.hasMore}));
      if (isFirst) list.current?.onRefreshDataDone();
      if (hasMore && (isFirst ? isMoreAwaited : isKnown && counted <= before)) {
        if (!mustWait()) ask(false);
        return;
      }
      isMoreAwaited = false;
      list.current?.onLoadingMoreDone();
    }

    const pages = {
      look,
      /** Begins anew; rows that are there stay until the new ones have come. */
      refresh() {
        question += 1;
        return ask(true);
      },
      /** Begins with another question, without rows. */
      restart() {
        held = [];
        isMoreAwaited = false;
        setStatus(NONE);
        return pages.refresh();
      },
      loadMore() {
        isMoreAwaited = true;
        setStatus(old => ({...old, hasMoreFailed: false}));
        return mustWait() ? undefined : ask(!isBegun);
      },
    };
    return pages;
  }, [afterDrawing]);

  // rows can leave while a page is on its way
  useLayoutEffect(pages.look);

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
