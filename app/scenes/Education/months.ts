const FIRST_YEAR = 1960;
const UNTIL_NOW = '至今';

/** A year and a month as the picker shows them, such as ["2016年", "9月"]. */
export type PickedMonth = [year: string, month: string];

export function pickableYears(now = new Date()): string[] {
  const year = now.getFullYear();
  return Array.from({length: year - FIRST_YEAR + 1}, (_, back) => `${year - back}年`);
}

/** The latest month first. In the current year, "until now" replaces the current month. */
export function pickableMonths(year: string, now = new Date()): string[] {
  const isThisYear = Number.parseInt(year, 10) === now.getFullYear();
  const last = isThisYear ? now.getMonth() : 12;
  const months = Array.from({length: last}, (_, back) => `${last - back}月`);
  return isThisYear ? [UNTIL_NOW, ...months] : months;
}

export const isMonth = (text: string) => /^\d/.test(text);
