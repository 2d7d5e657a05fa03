/** A count that nobody has told yet isn't nought. */
export const shownCount = (count?: number, show: (known: number) => string | number = known => known) =>
  count === undefined ? '–' : show(count);
