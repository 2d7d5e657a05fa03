export type DateInput = Date | string | number | null | undefined;

export const toDate = (date: DateInput) => new Date(date || Number.NaN);

/** The time in milliseconds; NaN if it is invalid. */
export const timeOf = (time: unknown): number => toDate(time as DateInput).getTime();

const YEAR = 365 * 24 * 60 * 60 * 1000;

/**
 * The `maxTime` for the first page of a list that loads older and older entries. It is a year ahead, so that a device
 * with a slow clock misses nothing.
 */
export const initialMaxTime = (): string => new Date(Date.now() + YEAR).toISOString();

/**
 * Formats a time in the device's time zone, or returns '' if the time is invalid. The pattern's letters are y, M, d, h
 * (0 to 23), m, s, q (quarter) and S (milliseconds); only the first group of each letter is replaced. "yyyy" gives the
 * whole year, and a doubled letter like "MM" at least two digits.
 */
export function dateFormat(input: DateInput, pattern: string): string {
  const date = toDate(input);
  if (Number.isNaN(date.getTime())) return '';
  const year = String(date.getFullYear());
  const numbers: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
    [/S/, date.getMilliseconds()],
  ];
  return numbers.reduce(
    (text, [letters, value]) => text.replace(letters, run => String(value).padStart(run.length > 1 ? 2 : 1, '0')),
    pattern.replace(/y+/, run => year.slice(-run.length)),
  );
}
