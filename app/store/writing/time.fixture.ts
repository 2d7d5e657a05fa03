const immediate = globalThis.setImmediate;

/** Stops the clock, which only `advanceClock` advances. Promises still settle at once. */
export function installFakeClock() {
  jest.useFakeTimers({
    now: Date.parse('2026-03-02T08:00:00Z'),
    doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'],
  });
}

/** Nothing here uses real input or output, so one turn of the event loop settles every promise. */
const settled = () => new Promise<void>(resolve => immediate(resolve));

/** Advances the clock until `isDone` returns true, but at most by `ms`. Returns the last result of `isDone`. */
export async function advanceClock(ms: number, isDone = () => false): Promise<boolean> {
  let isOver = false;
  const end = setTimeout(() => {
    isOver = true;
  }, ms);
  await settled();
  while (!isOver && !isDone()) {
    jest.advanceTimersToNextTimer();
    await settled();
  }
  clearTimeout(end);
  return isDone();
}

export type Random = () => number;

/** A random generator that repeats its numbers for the same seed. */
export function seededRandom(seed: number): Random {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

export const pickRandom = <T>(random: Random, choices: readonly T[]): T =>
  choices[Math.floor(random() * choices.length)];
