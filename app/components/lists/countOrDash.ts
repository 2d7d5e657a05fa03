/** Shows a dash for a count that isn't known yet, not 0. */
export const countOrDash = (count?: number, show: (known: number) => string | number = known => known) =>
  count === undefined ? '–' : show(count);
