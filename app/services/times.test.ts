import {
  dateFormat,
  getFormatTime,
  parseTimeForMsg,
  transDateToPick,
  transDateToService,
  transDateToUi,
  transformRankingListTime,
  transformTime,
} from './times';

// Uses the device's time zone, so that the tests pass in every zone.
const at = (...parts: [number, number, number, number?, number?, number?]) => {
  const [year, month, day, ...clock] = parts;
  return new Date(year, month - 1, day, ...clock);
};
const NOW = at(2026, 3, 12, 15, 30, 20);
const before = (seconds: number) => new Date(NOW.getTime() - seconds * 1000);
const HOUR = 3600;
const DAY = 24 * HOUR;

beforeEach(() => {
  jest.useFakeTimers({now: NOW});
});

test.each([
  [at(2026, 3, 12, 12, 5), '今天 12:05'],
  [at(2026, 3, 12), '今天 00:00'],
  [at(2026, 3, 13, 9), '今天 09:00'],
  [at(2026, 3, 11, 23, 59), '昨天 23:59'],
  [at(2026, 3, 11), '昨天 00:00'],
  [at(2026, 3, 10, 23, 59), '03月10日 23:59'],
  [at(2025, 3, 4, 10), '25年03月04日 10:00'],
])('transformTime shows %s as "%s"', (date, text) => {
  const seconds = date.getTime() / 1000;
  expect(transformTime(seconds)).toBe(text);
  expect(transformTime(`${seconds}.7`)).toBe(text);
});

test.each([0, '', undefined, null, 'soon'])('transformTime of %p is empty', value => {
  expect(transformTime(value)).toBe('');
});

test.each([
  [before(-60), ''],
  [before(59), '刚刚'],
  [before(61), '1分钟前'],
  [before(HOUR - 1), '59分钟前'],
  [before(25 * HOUR), '1天前'],
  [before(7 * DAY - HOUR), '6天前'],
  [at(2026, 3, 4, 9, 5), '3月4日 09:05'],
  [at(2025, 2, 5, 9, 5), '02-05'],
  ['no date', ''],
  [undefined, ''],
])('parseTimeForMsg shows %s as "%s"', (date, text) => {
  expect(parseTimeForMsg(date)).toBe(text);
  if (date instanceof Date) expect(parseTimeForMsg(date.toISOString())).toBe(text);
});

test.each([
  [at(2026, 3, 12, 8, 5), '今天 08:05'],
  [at(2026, 3, 11, 8, 5), '昨天 08:05'],
  [at(2026, 2, 11, 18, 5), '2026.02.11 18:05'],
  [at(2025, 3, 12, 8, 5), '2025.03.12 08:05'],
  [null, ''],
])('transformRankingListTime shows %s as "%s"', (date, text) => {
  expect(transformRankingListTime(date)).toBe(text);
});

test.each([
  ['yyyy-MM-dd-hh-mm-ss', '2026-03-04-14-07-09'],
  ['M月d日 hh:mm', '3月4日 14:07'],
  ['yy/q S', '26/1 5'],
])('dateFormat turns the pattern "%s" into "%s"', (pattern, text) => {
  expect(dateFormat(new Date(2026, 2, 4, 14, 7, 9, 5), pattern)).toBe(text);
});

test('getFormatTime has a default pattern, and returns an empty text for an invalid date', () => {
  expect(getFormatTime(at(2026, 3, 4, 14, 7, 9))).toBe('03-04 14:07:09');
  expect(getFormatTime('no date')).toBe('');
});

test('the current month of the education record shows as "至今", and the backend gets its number', () => {
  expect(transDateToService(['2016年', '至今'])).toEqual([2026, 3]);
  expect(transDateToPick([2026, 3])).toEqual(['2026年', '至今']);
  expect(transDateToPick(undefined)).toEqual(['2026年', '至今']);
  expect(transDateToUi([2026, 3])).toBe('至今');
  expect(transDateToService(['2016年', '9月'])).toEqual([2016, 9]);
  expect(transDateToPick([2016, 9])).toEqual(['2016年', '9月']);
  expect(transDateToUi([2016, 9])).toBe('2016.9');
});
