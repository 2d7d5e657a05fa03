/**
 * Finds out which page a list needs next. When rows are removed, the following ones move up into pages that were
 * already loaded, so these are requested again.
 */
export function createLoadedPageTracker() {
  let pageSize = 1;
  /** The number of rows up to the first gap, as if every loaded page were full. */
  let end = 1;
  let pageCount = 1;

  return {
    begin(length = 0) {
      pageSize = length || 1;
      end = pageSize;
      pageCount = 1;
    },
    next: () => Math.floor(end / pageSize),
    /** Whether the list may already have the rows of this page, because it or another screen has loaded them. */
    mayBeLoaded: (page: number, count: number) => page < pageCount || page * pageSize < count,
    add(page: number) {
      pageCount = Math.max(pageCount, page + 1);
      // If rows were removed during the request, `end` is lower than the start of this page. Leave it there: other rows
      // have moved up into an earlier page, which has to be loaded again.
      if (page * pageSize <= end) end = (page + 1) * pageSize;
    },
    /**
     * Call this when `gone` rows were removed and `left` rows remain. Pages that weren't full make `end` too high, so
     * it is limited to `left`: loading a page twice is better than skipping a row.
     */
    subtractRemoved(gone: number, left: number) {
      if (gone > 0) end = Math.max(Math.min(end - gone, left), 0);
    },
  };
}
