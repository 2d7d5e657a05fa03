export type DateInput = Date | string | number | null | undefined;

export const toDate = (date: DateInput) => new Date(date || Number.NaN);

/** Milliseconds of a time as the backend or the device gives it; NaN when it is none. */
export const timeOf = (time: unknown): number => toDate(time as DateInput).getTime();

const YEAR = 365 * 24 * 60 * 60 * 1000;

/** Where a list that is read backwards begins: nothing is newer, also for a device whose clock is slow. */
export const latestTime = (): string => new Date(Date.now() + YEAR).toISOString();

/**
 * A time of the device's zone as a text: the first run of y, M, d, h (0 to 23), m, s, q (quarter) and a single S
 * (milliseconds) becomes the number, with two digits for two letters or more. Empty for what is no time.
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
