/**
 * Finds out which page a list needs next. When rows are removed, the following ones move up into pages that were
 * already loaded, so these are requested again.
 */
export function createPageTracker() {
  let pageSize = 1;
  /** The number of rows that were loaded without a gap. Every page counts as full. */
  let end = 1;
  let most = 1;

  return {
    begin(length = 0) {
      pageSize = length || 1;
      end = pageSize;
      most = 1;
    },
    next: () => Math.floor(end / pageSize),
    /** Whether the page was loaded before. Another screen with the same stored rows may have loaded it, too. */
    isKnown: (page: number, held: number) => page < most || page * pageSize < held,
    add(page: number) {
      most = Math.max(most, page + 1);
      // `end` advances only if no rows are missing before this page: if some were removed during the request, others
      // may have moved up into an earlier page, which has to be loaded again
      if (page * pageSize <= end) end = (page + 1) * pageSize;
    },
    /**
     * Call this when `count` rows were removed and `left` rows remain. `end` is limited to `left`, because it counts
     * pages as full that may have had fewer rows: loading a page twice is better than skipping a row.
     */
    leave(count: number, left: number) {
      if (count > 0) end = Math.max(Math.min(end - count, left), 0);
    },
  };
}
