import {useEffect, useMemo, useRef, useState} from 'react';
import {addPage} from '@/packages/common/paging';
import {useFailure} from '@/packages/common/useReload';
import type {RefreshListViewHandle} from './RefreshListView';

export interface PagesOptions<Row> {
  /** Pages count from 0. A rejection is a failure. */
  fetchPage: (page: number) => Promise<readonly Row[]>;
  /** Unless said otherwise an empty page is the end. `held` counts the rows with those of the page. */
  isLast?: (page: readonly Row[], held: number) => boolean;
  /** Adds a further page to the rows held; unless said otherwise without those that have the id of one held. */
  join?: (held: readonly Row[], page: readonly Row[]) => readonly Row[];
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
}

const NONE = {rows: [], isLoading: true, hasFailed: false, hasMoreFailed: false, hasMore: true};

/** The rows of a list that keeps them itself, page after page; `PagedList` shows them. */
export function usePages<Row>(options: PagesOptions<Row>) {
  const [status, setStatus] = useState<Status<Row>>({...NONE, isLoading: !options.waits});
  const latest = useRef(options);
  latest.current = options;
  const list = useRef<RefreshListViewHandle>(null);

  const pages = useMemo(() => {
    let next = 0;
    let question = 0;
    let held: readonly Row[] = [];
    let isRefreshing = false;
    /** The list shows that it waits for its next page. */
    let isMoreAwaited = false;

    async function ask(page: number) {
      const asked = question;
      isRefreshing = !page;
      const result = await latest.current.fetchPage(page).catch(() => undefined);
      if (asked !== question) return;
      isRefreshing = false;
      const {isLast = rows => !rows.length, join = (held, more) => addPage(held, more)} = latest.current;
      if (result) {
        next = page + 1;
        held = page ? join(held, result) : result;
      }
      const hasMore = result && !isLast(result, held.length);
      const failure = {hasFailed: !page && !result, hasMoreFailed: !result && (isMoreAwaited || !next)};
      setStatus(old => ({rows: held, isLoading: false, ...failure, hasMore: hasMore ?? old.hasMore}));
      if (!page) list.current?.onRefreshDataDone();
      if (!page && hasMore && isMoreAwaited) {
        ask(next);
        return;
      }
      isMoreAwaited = false;
      list.current?.onLoadingMoreDone();
    }

    return {
      /** Begins anew; rows that are there stay until the new ones have come. */
      refresh() {
        question += 1;
        return ask(0);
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
        // after a refresh it goes on by itself
        return isRefreshing ? undefined : ask(next);
      },
      end() {
        question += 1;
      },
    };
  }, []);

  useEffect(() => {
    if (!latest.current.waits) pages.refresh();
    return pages.end;
  }, [pages]);

  // rows that are there stay until the new ones have come
  const reload = useFailure(status.hasFailed, () => (status.rows.length ? pages.refresh() : pages.restart()));
  return {...status, ...pages, reload, list};
}

export type Pages<Row> = ReturnType<typeof usePages<Row>>;
