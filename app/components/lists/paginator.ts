import type {RefObject} from 'react';
import {createLoadedPageTracker} from './pageTracker';
import type {RefreshListViewHandle} from './RefreshListView';

interface PageState {
  isFirst: boolean;
  /** The user waits for further rows, so a failure has to be shown at the end of the list. */
  isNextAwaited: boolean;
  /** Rows were removed after the request, so the following ones have moved up into earlier pages. */
  hasMovedUp: boolean;
  /** Another user has removed rows that still show here, so the total doesn't tell whether the list has ended. */
  isOutdated: boolean;
}

interface PagedRows<Answer> {
  list: RefObject<RefreshListViewHandle | null>;
  /** The number of rows, without those that the user has removed. */
  count(): number;
  /**
   * Whether the rows are in the store, to which every response adds its rows, even a late one. Without a store, a
   * refresh drops the responses to earlier requests.
   */
  isStored(): boolean;
  /** Resolves with undefined if the request has failed. Without `asked` it repeats the parameters of the last call. */
  fetchFirst(asked?: object): Promise<Answer | undefined>;
  /** `page` is 0 if rows have moved up into the first page. */
  fetchNext(page: number): Promise<Answer | undefined>;
  /** Shows the rows of a response; returns whether there may be more. */
  take(answer: Answer | undefined, state: PageState): boolean;
  hasEnded?(): boolean;
  onDone?(answer: Answer | undefined, isFirst: boolean): void;
}

/**
 * Requests the pages of a list one after the other, and copes with late responses, reloads and removed rows.
 * `afterRender` runs its argument after the next render, when the new rows can be counted.
 */
export function createPaginator<Answer extends {length?: number; totalCnt?: number}>(
  {list, ...rows}: PagedRows<Answer>,
  afterRender: (work: () => void) => void,
  /** Whether the first page is already loaded. */
  hasFirst = false,
) {
  const loaded = createLoadedPageTracker();
  /**
   * False if the visible rows are from an earlier load or another list, or have a gap: the first page is then loaded
   * again instead of the next one.
   */
  let canAppend = hasFirst;
  /** How often the first page was loaded. */
  let firstPageLoads = 0;
  /** Increased to drop the responses to all earlier requests. */
  let generation = 0;
  let refreshing = 0;
  /** The number of further pages that are loading. */
  let pagesLoading = 0;
  /** The user has reached the end of the rows during a refresh, so the next page is requested after the refresh. */
  let isNextWaiting = false;
  /** The number of rows when they were last counted. */
  let counted = 0;
  /** The number of rows at the backend, or 0 if a response didn't contain it. */
  let total = 0;
  let isOutdated = false;

  /** Counts the rows again and returns how many were removed. The rows after them have moved up. */
  function recount() {
    const now = rows.count();
    const gone = counted - now;
    loaded.subtractRemoved(gone, now);
    if (gone > 0) total -= gone;
    counted = now;
    return gone;
  }

  /** A lower total than before means that another user has removed rows, and that the following ones have moved up. */
  function compareTotals({length, totalCnt = 0}: Answer) {
    // `totalCnt` also counts earlier pages, so a value that isn't above `length` means that the response has no total.
    // Without `length`, `isOutdated` must stay false, because an outdated list ends only when `length` is 0.
    if (length === undefined || totalCnt <= length) return;
    if (totalCnt < total) {
      loaded.subtractRemoved(total - totalCnt, counted);
      isOutdated = true;
    }
    total = totalCnt;
  }

  function take(answer: Answer | undefined, page: number, isFirst: boolean) {
    const isNextAwaited = !isFirst || isNextWaiting || !canAppend;
    const hasMore = rows.take(answer, {isFirst, isNextAwaited, hasMovedUp: loaded.next() <= page, isOutdated});
    counted = rows.count();
    return Boolean(answer) && hasMore;
  }

  async function refresh(asked?: object) {
    if (!rows.isStored()) {
      generation += 1;
      isNextWaiting ||= pagesLoading > 0;
      refreshing = 0;
      pagesLoading = 0;
    }
    const own = generation;
    refreshing += 1;
    const answer = await rows.fetchFirst(asked);
    if (answer) firstPageLoads += 1;
    afterRender(() => {
      if (own !== generation) return;
      refreshing -= 1;
      if (answer) {
        canAppend = true;
        loaded.begin(answer.length);
        total = answer.totalCnt ?? 0;
        isOutdated = false;
      }
      const hasMore = take(answer, 0, true);
      list.current?.onRefreshDataDone();
      if (!refreshing) {
        const goesOn = isNextWaiting && hasMore;
        isNextWaiting = false;
        if (goesOn) loadMore();
        else if (!pagesLoading) list.current?.onLoadingMoreDone();
      }
      rows.onDone?.(answer, true);
    });
  }

  async function loadMore(): Promise<void> {
    if (refreshing || !canAppend) {
      isNextWaiting = true;
      return refreshing ? undefined : refresh();
    }
    if (rows.hasEnded?.()) return list.current?.onLoadingMoreDone();
    recount();
    const before = counted;
    const page = loaded.next();
    const own = generation;
    const loadsBefore = firstPageLoads;
    pagesLoading += 1;
    const answer = await rows.fetchNext(page);
    const isLate = loadsBefore !== firstPageLoads;
    afterRender(() => {
      if (own !== generation) return;
      pagesLoading -= 1;
      if (isLate) {
        // The rows were reloaded after this page was requested, and the store has added the page to the new rows. There
        // may be a gap between them, so the first page is loaded again.
        canAppend = false;
        loadMore();
        return;
      }
      recount();
      const mayBeLoaded = loaded.mayBeLoaded(page, before);
      // a page that failed isn't added, so it is requested again later
      if (answer) {
        compareTotals(answer);
        loaded.add(page);
      }
      const hasMore = take(answer, page, false);
      if (hasMore && mayBeLoaded && counted <= before) loadMore();
      else list.current?.onLoadingMoreDone();
      rows.onDone?.(answer, false);
    });
  }

  return {
    recount,
    /** Loads the first page again. The current rows stay until it has loaded. */
    refresh,
    /**
     * Loads only the first page of another list, such as other search results, even if the user was waiting for more
     * rows of the old list.
     */
    restart() {
      const asking = refresh();
      isNextWaiting = false;
      return asking;
    },
    loadMore,
  };
}
