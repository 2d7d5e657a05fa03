import type {RefObject} from 'react';
import {createPageTracker} from './pageTracker';
import type {RefreshListViewHandle} from './RefreshListView';

interface PageState {
  isFirst: boolean;
  /** The user waits for the next page, which may still be the first. */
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
   * Whether the rows are in the store, which adds every response. If the component keeps them, responses to requests
   * from before a refresh are dropped.
   */
  isStored(): boolean;
  /** Resolves with undefined if the request has failed. Without `asked` it repeats the parameters of the last call. */
  fetchFirst(asked?: object): Promise<Answer | undefined>;
  /** `page` can be the first one again, if rows have moved up into it. */
  fetchNext(page: number): Promise<Answer | undefined>;
  /** Shows the rows of a response; returns whether there may be more. */
  take(answer: Answer | undefined, came: PageState): boolean;
  hasEnded?(): boolean;
  onDone?(answer: Answer | undefined, isFirst: boolean): void;
}

/**
 * Requests the pages of a list one after the other, and copes with late responses, reloads and removed rows.
 * `afterDrawing` runs its argument after the next render, when the new rows can be counted.
 */
export function createPaginator<Answer extends {length?: number; totalCnt?: number}>(
  {list, ...rows}: PagedRows<Answer>,
  afterDrawing: (work: () => void) => void,
  /** The first page is already loaded. */
  hasFirst = false,
) {
  const loaded = createPageTracker();
  /** False if the next page wouldn't fit the visible rows: they are older, of another list, or have a gap. */
  let isBegun = hasFirst;
  /** How often the first page was loaded. */
  let begun = 0;
  /** Increased to drop the responses to all earlier requests. */
  let question = 0;
  let refreshing = 0;
  /** The number of further pages that are loading. */
  let coming = 0;
  /** The user has reached the end of the rows during a refresh, so the next page is requested after the refresh. */
  let isNextWaiting = false;
  /** The number of rows when they were last counted. */
  let counted = 0;
  /** The number of rows at the backend, or 0 if a response didn't contain it. */
  let total = 0;
  let isOutdated = false;

  /** Counts the rows again and returns how many were removed. The rows after them have moved up. */
  function look() {
    const now = rows.count();
    const gone = counted - now;
    loaded.leave(gone, now);
    if (gone > 0) total -= gone;
    counted = now;
    return gone;
  }

  /** Recognises by the total that another user has removed rows, so that the following ones have moved up. */
  function compare({length, totalCnt = 0}: Answer) {
    // A further page's total includes the earlier rows, so it is above `length` unless it is missing. Without `length`
    // nothing is compared: an outdated list ends only with an empty page, which couldn't be recognised.
    if (length === undefined || totalCnt <= length) return;
    if (totalCnt < total) {
      loaded.leave(total - totalCnt, counted);
      isOutdated = true;
    }
    total = totalCnt;
  }

  function take(answer: Answer | undefined, page: number, isFirst: boolean) {
    const isNextAwaited = !isFirst || isNextWaiting || !isBegun;
    const hasMore = rows.take(answer, {isFirst, isNextAwaited, hasMovedUp: loaded.next() <= page, isOutdated});
    counted = rows.count();
    return Boolean(answer) && hasMore;
  }

  async function refresh(asked?: object) {
    if (!rows.isStored()) {
      question += 1;
      isNextWaiting ||= coming > 0;
      refreshing = 0;
      coming = 0;
    }
    const own = question;
    refreshing += 1;
    const answer = await rows.fetchFirst(asked);
    if (answer) begun += 1;
    afterDrawing(() => {
      if (own !== question) return;
      refreshing -= 1;
      if (answer) {
        isBegun = true;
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
        else if (!coming) list.current?.onLoadingMoreDone();
      }
      rows.onDone?.(answer, true);
    });
  }

  async function loadMore(): Promise<void> {
    if (refreshing || !isBegun) {
      isNextWaiting = true;
      return refreshing ? undefined : refresh();
    }
    if (rows.hasEnded?.()) return list.current?.onLoadingMoreDone();
    look();
    const before = counted;
    const page = loaded.next();
    const own = question;
    const beginning = begun;
    coming += 1;
    const answer = await rows.fetchNext(page);
    const isLate = beginning !== begun;
    afterDrawing(() => {
      if (own !== question) return;
      coming -= 1;
      if (isLate) {
        // the store has added this page to rows that were reloaded after its request, so there may be a gap
        isBegun = false;
        loadMore();
        return;
      }
      look();
      const isKnown = loaded.isKnown(page, before);
      // a page that failed isn't added, so it is requested again later
      if (answer) {
        compare(answer);
        loaded.add(page);
      }
      const hasMore = take(answer, page, false);
      if (hasMore && isKnown && counted <= before) loadMore();
      else list.current?.onLoadingMoreDone();
      rows.onDone?.(answer, false);
    });
  }

  return {
    look,
    /** Loads the first page again. The current rows stay until it has loaded. */
    refresh,
    /** Loads another list, such as other search results. The user doesn't wait for its second page yet. */
    restart() {
      const asking = refresh();
      isNextWaiting = false;
      return asking;
    },
    loadMore,
  };
}
