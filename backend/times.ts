import {idOf} from './ids';

const HOUR = 3600000;
const DAY = 24 * HOUR;
const BEIJING = 8 * HOUR;

/** The calendar day in China, as "2026-03-01". */
export const dayOf = (time: string | number) => new Date(new Date(time).getTime() + BEIJING).toISOString().slice(0, 10);

/** The calendar month in China, as "2026-03". */
export const monthOf = (time: string | number) => dayOf(time).slice(0, 7);

export const today = () => dayOf(Date.now());

/** Of ISO texts. */
export const latest = (times: string[]) =>
  times.reduce((last, time) => (last.localeCompare(time) < 0 ? time : last), '');

/** For rules, to the second; what people do has its time from `daysAgo`. */
export const exactlyDaysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

const WAKING = 6.5 * HOUR;
const AWAKE = 16 * HOUR;

/** Pages show the reader's own time, which is this machine's. */
const zone = (time: number) => -new Date(time).getTimezoneOffset() * 60000;

/** How long people have been awake, all their days together; nights take no time. */
function lived(time: string | number): number {
  const moment = new Date(time).getTime();
  const here = moment + zone(moment);
  const sinceMidnight = here % DAY;
  return ((here - sinceMidnight) / DAY) * AWAKE + Math.min(Math.max(sinceMidnight - WAKING, 0), AWAKE);
}

/** When they had been awake for so long; between two days it is the evening. */
function whenLived(awake: number): string {
  const days = Math.ceil(awake / AWAKE) - 1;
  const here = days * DAY + WAKING + (awake - days * AWAKE);
  return new Date(here - zone(here)).toISOString();
}

/** Even steps become uneven ones, in the same order. */
const uneven = (days: number) => days + 0.15 * Math.sin(days * 1.7) + 0.05 * Math.sin(days * 11);

/** About so many days ago, at a time when people are awake. */
export const daysAgo = (days: number) => whenLived(lived(Date.now()) - uneven(days) * AWAKE);

/** This part of the way from then till the end. */
function onTheWay(time: string, part: number, end: string | number = Date.now()): string {
  const begin = lived(time);
  const moment = whenLived(begin + (lived(end) - begin) * part);
  return moment > time ? moment : time;
}

/** So many waking hours after something, or less when it is that new: never after now. */
export function later(time: string, hours: number): string {
  const left = Math.max(0, lived(Date.now()) - lived(time)) / HOUR;
  return onTheWay(time, hours && hours / (hours + left));
}

/** Sometime between then and now, always at the same part of the way for a name. */
export const sometimeSince = (time: string, name: string) =>
  onTheWay(time, Number.parseInt(idOf(name).slice(0, 8), 16) / 2 ** 32);

/** So many uneven moments from then till now, or till the end, the newest first. */
export const momentsSince = (time: string, count: number, end?: string): string[] =>
  Array.from({length: count}, (_, index) =>
    onTheWay(time, 1 - (index + 0.5 + 0.4 * Math.sin(index * 5 + 5)) / count, end),
  );

/** When one answer after the other came, so many waking hours apart or less. Each taken from the last, they would crowd at now. */
export const inTurn = (time: string, count: number, hours: number): string[] =>
  momentsSince(time, count, later(time, count * hours)).reverse();
