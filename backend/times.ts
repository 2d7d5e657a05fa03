import {idOf} from './ids';

const HOUR = 3600000;
const DAY = 24 * HOUR;
const BEIJING = 8 * HOUR;

/** The calendar day in China, as "2026-03-01". */
export const dayOf = (time: string | number) => new Date(new Date(time).getTime() + BEIJING).toISOString().slice(0, 10);

/** The calendar month in China, as "2026-03". */
export const monthOf = (time: string | number) => dayOf(time).slice(0, 7);

export const today = () => dayOf(Date.now());

export const latest = (times: string[]) =>
  times.reduce((last, time) => (last.localeCompare(time) < 0 ? time : last), '');

/** For rules, which need the exact time. `daysAgo` is for what users do in the sample data. */
export const exactlyDaysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

const WAKING = 6.5 * HOUR;
const AWAKE = 16 * HOUR;

/** The offset of this machine's time zone, in which the client shows times. */
const zone = (time: number) => -new Date(time).getTimezoneOffset() * 60000;

/** The number of waking milliseconds from 1970 to `time`. Nights don't count. */
function lived(time: string | number): number {
  const moment = new Date(time).getTime();
  const here = moment + zone(moment);
  const sinceMidnight = here % DAY;
  return ((here - sinceMidnight) / DAY) * AWAKE + Math.min(Math.max(sinceMidnight - WAKING, 0), AWAKE);
}

/** The inverse of `lived`. At the border of two days it returns the evening, not the next morning. */
function whenLived(awake: number): string {
  const days = Math.ceil(awake / AWAKE) - 1;
  const here = days * DAY + WAKING + (awake - days * AWAKE);
  return new Date(here - zone(here)).toISOString();
}

/** Shifts a number of days a little, so that times in even steps become uneven. Their order stays. */
const uneven = (days: number) => days + 0.15 * Math.sin(days * 1.7) + 0.05 * Math.sin(days * 11);

/** About so many days ago, when users are awake. */
export const daysAgo = (days: number) => whenLived(lived(Date.now()) - uneven(days) * AWAKE);

/** The time after a part (0 to 1) of the waking hours from `time` to `end`. */
function onTheWay(time: string, part: number, end: string | number = Date.now()): string {
  const begin = lived(time);
  const moment = whenLived(begin + (lived(end) - begin) * part);
  return moment > time ? moment : time;
}

/** About `hours` waking hours after `time`, but always before now: the less time has passed since, the fewer hours. */
export function later(time: string, hours: number): string {
  const left = Math.max(0, lived(Date.now()) - lived(time)) / HOUR;
  return onTheWay(time, hours && hours / (hours + left));
}

/** A time between `time` and now, always at the same part of the way for a name. */
export const sometimeSince = (time: string, name: string) =>
  onTheWay(time, Number.parseInt(idOf(name).slice(0, 8), 16) / 2 ** 32);

/** `count` uneven times between `time` and now (or `end`), newest first. */
export const momentsSince = (time: string, count: number, end?: string): string[] =>
  Array.from({length: count}, (_, index) =>
    onTheWay(time, 1 - (index + 0.5 + 0.4 * Math.sin(index * 5 + 5)) / count, end),
  );

/**
 * The times of `count` successive replies, about `hours` waking hours apart or less, oldest first. Calling `later` for
 * each reply would crowd them just before now.
 */
export const inTurn = (time: string, count: number, hours: number): string[] =>
  momentsSince(time, count, later(time, count * hours)).reverse();
