import {throttle} from './throttle';

test.each([
  ['short', 1, 50],
  ['long', 20, 200],
  ['very long', 80, 300],
])('the second letter of a %s text, which takes %i ms to send, is sent after %i ms', (_text, cost, interval) => {
  jest.useFakeTimers();
  Object.assign(globalThis, {addEventListener: jest.fn()});
  const send = jest.fn(() => jest.advanceTimersByTime(cost));
  const onLetter = throttle(send, 300);
  onLetter();
  onLetter();
  jest.advanceTimersByTime(interval - 1);
  expect(send).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1);
  expect(send).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
