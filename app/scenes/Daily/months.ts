/** Months count from 1. */
export interface Month {
  year: number;
  month: number;
}

export function thisMonth(): Month {
  const now = new Date();
  return {year: now.getFullYear(), month: now.getMonth() + 1};
}

export const monthBefore = ({year, month}: Month): Month =>
  month === 1 ? {year: year - 1, month: 12} : {year, month: month - 1};

/** A string: as numbers, "2026.1" and "2026.10" would be equal. */
export const monthKey = ({year, month}: Month) => `${year}.${month}`;

const rank = (key: string) => {
  const [year, month] = key.split('.').map(Number);
  return year * 12 + month;
};

/** The store has the months in the order in which they were loaded, so the newest can come last. */
export const newestFirst = <Row extends {key: string}>(months: readonly Row[]): Row[] =>
  [...months].sort((one, other) => rank(other.key) - rank(one.key));

/** Formats a time as in "3月5日". */
export function dayText(time: string | undefined): string {
  if (!time) return '';
  const date = new Date(time);
  return `${date.getMonth() + 1}月${date.getDate()}日`;
}
