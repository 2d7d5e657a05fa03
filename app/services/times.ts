import {type DateInput, dateFormat, toDate} from '@/packages/common/dateFormat';

export {type DateInput, dateFormat};

type YearMonth = [year: number | string, month: number | string];

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const UNTIL_NOW = '至今';

export const getFormatTime = (date: DateInput, pattern = 'MM-dd hh:mm:ss') => dateFormat(date, pattern);

export const formatCampusNoticeTime = (date: DateInput) => dateFormat(date, 'yyyy.MM.dd');

/** Formats seconds since 1970 as a time of today or yesterday, or as a date. */
export function transformTime(seconds?: number | string | null): string {
  const time = Number.parseInt(String(seconds), 10) * 1000;
  if (!time) return '';
  const now = new Date();
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  if (time >= midnight) return dateFormat(time, '今天 hh:mm');
  if (time >= midnight - DAY * 1000) return dateFormat(time, '昨天 hh:mm');
  const sameYear = new Date(time).getFullYear() === now.getFullYear();
  return dateFormat(time, `${sameYear ? '' : 'yy年'}MM月dd日 hh:mm`);
}

/** Returns how long ago `input` was, or its date if that is a week or more. */
export function parseTimeForMsg(input: DateInput): string {
  const date = toDate(input);
  const elapsed = Math.floor((Date.now() - date.getTime()) / 1000);
  if (!(elapsed >= 0)) return '';
  if (elapsed < MINUTE) return '刚刚';
  if (elapsed < HOUR) return `${Math.floor(elapsed / MINUTE)}分钟前`;
  if (elapsed < DAY) return `${Math.floor(elapsed / HOUR)}小时前`;
  if (elapsed < 7 * DAY) return `${Math.floor(elapsed / DAY)}天前`;
  return dateFormat(date, date.getFullYear() === new Date().getFullYear() ? 'M月d日 hh:mm' : 'MM-dd');
}

export function transformRankingListTime(input: DateInput): string {
  const date = toDate(input);
  const now = new Date();
  const sameMonth = date.getFullYear() === now.getFullYear() && date.getMonth() === now.getMonth();
  const daysAgo = sameMonth ? now.getDate() - date.getDate() : undefined;
  if (daysAgo === 0) return dateFormat(date, '今天 hh:mm');
  return dateFormat(date, daysAgo === 1 ? '昨天 hh:mm' : 'yyyy.MM.dd hh:mm');
}

const whole = (value?: number | string) => Number.parseInt(String(value), 10);

function thisMonth(): [year: number, month: number] {
  const now = new Date();
  return [now.getFullYear(), now.getMonth() + 1];
}

const isThisMonth = (value: YearMonth) => value.map(whole).join() === thisMonth().join();

/** Converts a picked month, such as ["2016年", "9月"], into the form that the backend stores: [2016, 9]. */
export const transDateToService = (value?: YearMonth): [number, number] =>
  value?.[1] === UNTIL_NOW ? thisMonth() : [whole(value?.[0]), whole(value?.[1])];

export const transDateToPick = (value?: YearMonth | null): [string, string] =>
  !value?.length || isThisMonth(value) ? [`${thisMonth()[0]}年`, UNTIL_NOW] : [`${value[0]}年`, `${value[1]}月`];

export const transDateToUi = (value: YearMonth): string =>
  value[1] === UNTIL_NOW || isThisMonth(value) ? UNTIL_NOW : `${whole(value[0])}.${whole(value[1])}`;

/** `transformTime` for any form of a date; empty if the date is missing. */
export const timeText = (date: DateInput): string => transformTime(new Date(date || Number.NaN).getTime() / 1000);
