import crypto from 'node:crypto';
import {installFakeClock, seededRandom} from './time.fixture';

interface Rounds<Start> {
  /**
   * The usual number of rounds; `ROUNDS` overrides it. `SEED` is the seed of the first round, and each round adds 1.
   */
  rounds: number;
  /** Milliseconds that each round adds to the test's time limit. */
  timePerRound: number;
  /** Called once, before the first round. */
  prepare: () => Promise<Start>;
  /** Returns the first fault with a log of all steps. */
  round: (seed: number, start: Start) => Promise<string | undefined>;
}

/** A random test of many rounds. The same seed repeats a round exactly, including generated ids. */
export function testRounds<Start>(name: string, {rounds, timePerRound, prepare, round}: Rounds<Start>) {
  const {ROUNDS = rounds, SEED = 1} = process.env;
  const seeds = Array.from({length: Number(ROUNDS)}, (_, index) => Number(SEED) + index);
  const {randomBytes} = crypto;
  afterAll(() => Object.assign(crypto, {randomBytes}));

  const play = async () => {
    const start = await prepare();
    const faults: string[] = [];
    for (const seed of seeds) {
      installFakeClock();
      const chance = seededRandom(seed * 7919);
      Math.random = chance;
      const bytes = (size: number) => Buffer.from(Array.from({length: size}, () => chance() * 256));
      Object.assign(crypto, {randomBytes: bytes});
      const fault = await round(seed, start);
      if (fault) faults.push(fault);
    }
    if (!faults.length) return;
    const found = faults.map(fault => fault.split('\n')[0]);
    throw new Error([`${faults.length} of ${seeds.length} rounds failed`, ...found, '', faults[0]].join('\n'));
  };
  // on a busy machine a few rounds take minutes
  test(name, play, 300_000 + timePerRound * seeds.length);
}
