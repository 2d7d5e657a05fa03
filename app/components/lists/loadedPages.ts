/**
 * Knows which page a list needs next. Rows that leave a list move those behind them up, into pages that were loaded
 * before: there it goes on.
 */
export function loadedPages() {
  let pageSize = 1;
  /** How many rows were loaded without a gap; a page counts as full. */
  let end = 1;
  let most = 1;

  return {
    begin(length = 0) {
      pageSize = length || 1;
      end = pageSize;
      most = 1;
    },
    next: () => Math.floor(end / pageSize),
    /** Another page that shows the same rows may have brought it, too. */
    isKnown: (page: number, held: number) => page < most || page * pageSize < held,
    add(page: number) {
      most = Math.max(most, page + 1);
      // rows that left while it was on its way may have moved others past it
      if (page * pageSize <= end) end = (page + 1) * pageSize;
    },
    /** Pages may have brought fewer rows than they count: with `left` rows it rather repeats one than passes one over. */
    leave(count: number, left: number) {
      if (count > 0) end = Math.max(Math.min(end - count, left), 0);
    },
  };
}
