import {readAgainIfLost} from './readAgainIfLost';

type Response = [seconds: number, result: string | object];

const LOST = {code: -1};
const arrive = ([seconds, result]: Response) =>
  new Promise((resolve, reject) => {
    setTimeout(() => (typeof result === 'string' ? resolve(result) : reject(result)), seconds * 1000);
  });

test.each<[string, Response, Response | undefined, Response]>([
  ['isn’t repeated if it is refused', [1, {code: 403}], undefined, [1, {code: 403}]],
  ['is repeated as soon as it fails', [1, LOST], [1, 'again'], [2, 'again']],
  ['is repeated after 10 s without a response', [30, LOST], [1, 'again'], [11, 'again']],
  ['is refused as soon as its repetition is', [30, LOST], [1, {code: 101}], [11, {code: 101}]],
  ['may still succeed after it was repeated', [15, 'late'], [1, LOST], [15, 'late']],
  ['fails when its first try times out, if the second one gets no response either', [30, LOST], [30, LOST], [30, LOST]],
])('a read-only request %s', async (_what, first, second, expected) => {
  jest.useFakeTimers();
  const begin = Date.now();
  const responses = [first, second].filter(response => response !== undefined);
  const waiting = [...responses];
  const read = jest.fn(() => arrive(waiting.shift()!));
  const end = (result: unknown) => [(Date.now() - begin) / 1000, result];
  const result = readAgainIfLost(read).then(end, end);
  await jest.advanceTimersByTimeAsync(60_000);
  jest.useRealTimers();
  expect(await result).toEqual(expected);
  expect(read).toHaveBeenCalledTimes(responses.length);
});
