declare global {
  interface Date {
    Format(pattern?: string): string;
  }
}

const USUAL = 'yyyy-MM-dd hh:mm:ss';

/**
 * A time of the device's zone as a text: the first run of y, M, d, h (0 to 23), m, s, q (quarter) and a single S
 * (milliseconds) becomes the number, with two digits for two letters or more. Empty for what is no time.
 */
export function getFormatTime(date?: Date | string | number, pattern?: string): string {
  const time = date instanceof Date ? date : new Date(date ?? Number.NaN);
  if (Number.isNaN(time.getTime())) return '';
  const parts: [RegExp, number][] = [
    [/M+/, time.getMonth() + 1],
    [/d+/, time.getDate()],
    [/h+/, time.getHours()],
    [/m+/, time.getMinutes()],
    [/s+/, time.getSeconds()],
    [/q+/, Math.floor(time.getMonth() / 3) + 1],
    [/S/, time.getMilliseconds()],
  ];
  const year = String(time.getFullYear()).padStart(4, '0');
  return parts.reduce(
    (text, [letters, value]) =>
      text.replace(letters, run => (run.length === 1 ? String(value) : String(value).padStart(2, '0'))),
    (pattern || USUAL).replace(/y+/, run => year.slice(-run.length)),
  );
}

/** How times of feeds, reviews and comments are shown. */
export const formatMinute = (date?: Date | string | number) => getFormatTime(date, 'yyyy-MM-dd hh:mm');

Object.defineProperty(Date.prototype, 'Format', {
  configurable: true,
  writable: true,
  value(this: Date, pattern?: string) {
    return getFormatTime(this, pattern);
  },
});
