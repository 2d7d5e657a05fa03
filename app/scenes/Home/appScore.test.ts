import {isTimeToAsk} from './appScore';

const daysAgo = (days: number) => Date.now() - days * 24 * 60 * 60_000;

test.each([
  ['few visits', {openCount: 11, clickCount: 11}, false],
  ['many visits to the own page', {openCount: 11, clickCount: 12}, true],
  ['many starts', {openCount: 12, clickCount: 0}, true],
  ['put off lately', {openCount: 50, clickCount: 50, delayFromTime: daysAgo(13)}, false],
  ['put off long ago', {openCount: 0, clickCount: 0, delayFromTime: daysAgo(15)}, true],
  ['settled', {openCount: 50, clickCount: 50, isShowed: true}, false],
])('%s: a rating is asked for or not', (_, score, isAsked) => {
  expect(isTimeToAsk({isShowed: false, delayFromTime: 0, ...score})).toBe(isAsked);
});
