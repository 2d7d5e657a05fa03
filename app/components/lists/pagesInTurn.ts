import type {RefObject} from 'react';
import {loadedPages} from './loadedPages';
import type {RefreshListViewHandle} from './RefreshListView';

interface Came {
  isFirst: boolean;
  /** Somebody waits for the next page, which may still be the first. */
  isNextAwaited: boolean;
  /** Rows have left since it was asked for: what stands behind them has moved up, into pages before this one. */
  hasMovedUp: boolean;
  /** Others took away rows that still show here: how many there are no longer tells the end. */
  isOutdated: boolean;
}

interface PagedRows<Answer> {
  list: RefObject<RefreshListViewHandle | null>;
  /** How many there are, without those that left. */
  count(): number;
  /** The store takes in whatever comes. Rows that the page keeps itself take only what was asked for since they began. */
  isStored(): boolean;
  /** No answer is a failure. Without `asked` the list begins as it did last. */
  fetchFirst(asked?: object): Promise<Answer | undefined>;
  /** Also the first page once more, when rows have moved up into it. */
  fetchNext(page: number): Promise<Answer | undefined>;
  /** Shows what came; answers whether there is more. */
  take(answer: Answer | undefined, came: Came): boolean;
  hasEnded?(): boolean;
  onDone?(answer: Answer | undefined, isFirst: boolean): void;
}

/**
 * Asks for the pages of a list, one after the other, whatever comes late, begins the list anew, or leaves it.
 * `afterDrawing` waits until the rows that came are counted.
 */
export function pagesInTurn<Answer extends {length?: number; totalCnt?: number}>(
  {list, ...rows}: PagedRows<Answer>,
  afterDrawing: (work: () => void) => void,
  /** Rows are there, and the next page is the second. */
  hasFirst = false,
) {
  const loaded = loadedPages();
  /** Otherwise the rows that show are older, of another list, or have a gap. */
  let isBegun = hasFirst;
  /** How often the list was begun. */
  let begun = 0;
  /** What was asked for under another number is dropped. */
  let question = 0;
  let refreshing = 0;
  /** Further pages that are on their way. */
  let coming = 0;
  /** The end of the rows was reached during a refresh, and only that tells whether there is more. */
  let isNextWaiting = false;
  /** How many rows the list had when it was last looked at. */
  let counted = 0;
  /** How many there are at the backend, as far as it said so. */
  let total = 0;
  let isOutdated = false;

  /** What stands behind rows that left has moved up. Answers how many left. */
  function look() {
    const now = rows.count();
    const gone = counted - now;
    loaded.leave(gone, now);
    if (gone > 0) total -= gone;
    counted = now;
    return gone;
  }

  /** What somebody else took away moves rows up, too. */
  function compare({length, totalCnt = 0}: Answer) {
    // a missing number reads as 0, and after the first page there are more rows than one page brings; without a length
    // no page would be known as an empty one, which is the only end then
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
        // the store has added it to a list that was begun anew meanwhile
        isBegun = false;
        loadMore();
        return;
      }
      look();
      const isKnown = loaded.isKnown(page, before);
      // one that didn't come is asked for again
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
    /** Begins anew; rows that are there stay until the new ones have come. */
    refresh,
    /** Begins with another question: nobody waits for what follows. */
    restart() {
      const asking = refresh();
      isNextWaiting = false;
      return asking;
    },
    loadMore,
  };
}
