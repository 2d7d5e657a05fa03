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

/** A text, since as numbers "2026.1" and "2026.10" are one. */
export const monthKey = ({year, month}: Month) => `${year}.${month}`;

const rank = (key: string) => {
  const [year, month] = key.split('.').map(Number);
  return year * 12 + month;
};

/** A month that began while the application ran comes after those that were there. */
export const newestFirst = <Row extends {key: string}>(months: readonly Row[]): Row[] =>
  [...months].sort((one, other) => rank(other.key) - rank(one.key));

/** As in "3月5日". */
export function dayText(time: string | undefined): string {
  if (!time) return '';
  const date = new Date(time);
  return `${date.getMonth() + 1}月${date.getDate()}日`;
}
