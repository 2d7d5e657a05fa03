import {idFromName} from './ids';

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

/** Exactly `days` times 24 hours ago. `daysAgo` returns a time at which users are awake, for the sample data. */
export const exactlyDaysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

const WAKE_UP = 6.5 * HOUR;
const AWAKE_PER_DAY = 16 * HOUR;

/** Milliseconds between UTC and this machine's time zone, in which the client shows times. */
const zoneOffset = (time: number) => -new Date(time).getTimezoneOffset() * 60000;

/** The number of waking milliseconds from 1970 to `time`. Nights don't count. */
function wakingTimeUntil(time: string | number): number {
  const moment = new Date(time).getTime();
  const here = moment + zoneOffset(moment);
  const sinceMidnight = here % DAY;
  return ((here - sinceMidnight) / DAY) * AWAKE_PER_DAY + Math.min(Math.max(sinceMidnight - WAKE_UP, 0), AWAKE_PER_DAY);
}

/** The inverse of `wakingTimeUntil`. At the border of two days it returns the evening, not the next morning. */
function timeAfterWaking(awake: number): string {
  const days = Math.ceil(awake / AWAKE_PER_DAY) - 1;
  const here = days * DAY + WAKE_UP + (awake - days * AWAKE_PER_DAY);
  return new Date(here - zoneOffset(here)).toISOString();
}

/** Shifts a number of days a little, so that times in even steps become uneven. Their order stays. */
const uneven = (days: number) => days + 0.15 * Math.sin(days * 1.7) + 0.05 * Math.sin(days * 11);

/** About `days` days ago, at a time when users are awake. */
export const daysAgo = (days: number) => timeAfterWaking(wakingTimeUntil(Date.now()) - uneven(days) * AWAKE_PER_DAY);

/** The time at which a part (0 to 1) of the waking hours between `time` and `end` has passed. */
function wakingTimeBetween(time: string, part: number, end: string | number = Date.now()): string {
  const begin = wakingTimeUntil(time);
  const moment = timeAfterWaking(begin + (wakingTimeUntil(end) - begin) * part);
  return moment > time ? moment : time;
}

/** About `hours` waking hours after `time`, or less if `time` is recent: the result is never later than now. */
export function hoursLater(time: string, hours: number): string {
  const left = Math.max(0, wakingTimeUntil(Date.now()) - wakingTimeUntil(time)) / HOUR;
  return wakingTimeBetween(time, hours && hours / (hours + left));
}

/** A time between `time` and now. The same name always gives the same part of the waking hours between them. */
export const sometimeSince = (time: string, name: string) =>
  wakingTimeBetween(time, Number.parseInt(idFromName(name).slice(0, 8), 16) / 2 ** 32);

/** `count` uneven times between `time` and now (or `end`), newest first. */
export const momentsSince = (time: string, count: number, end?: string): string[] =>
  Array.from({length: count}, (_, index) =>
    wakingTimeBetween(time, 1 - (index + 0.5 + 0.4 * Math.sin(index * 5 + 5)) / count, end),
  );

/**
 * The times of `count` successive replies, about `hours` waking hours apart or less, oldest first. Calling `hoursLater` for
 * each reply would crowd them just before now.
 */
export const replyTimes = (time: string, count: number, hours: number): string[] =>
  momentsSince(time, count, hoursLater(time, count * hours)).reverse();
