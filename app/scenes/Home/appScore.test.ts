import {isRatingRequestDue} from './appScore';

const daysAgo = (days: number) => Date.now() - days * 24 * 60 * 60_000;

test.each([
  ['none after few app starts and visits to the own page', {openCount: 11, clickCount: 11}, false],
  ['after many visits to the own page', {openCount: 11, clickCount: 12}, true],
  ['after many app starts', {openCount: 12, clickCount: 0}, true],
  ['none within two weeks after "later"', {openCount: 50, clickCount: 50, delayFromTime: daysAgo(13)}, false],
  ['again two weeks after "later"', {openCount: 0, clickCount: 0, delayFromTime: daysAgo(15)}, true],
  ['none after a final answer', {openCount: 50, clickCount: 50, isShowed: true}, false],
])('request for a rating: %s', (_, score, isAsked) => {
  expect(isRatingRequestDue({isShowed: false, delayFromTime: 0, ...score})).toBe(isAsked);
});
