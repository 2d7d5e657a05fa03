import type {Browser} from 'playwright-core';
import type {Control} from '@/backend/control';

export interface Result {
  what: string;
  value: number;
  baseline: number;
  /** Within how many times the baseline. */
  goal: number;
  unit: string;
}

export type Measure = (browser: Browser, url: string, backend: Control) => Promise<Result[]>;

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Takes two measures by turns, so that whatever else the machine does meets both; answers the medians. */
export async function byTurns(rounds: number, measure: () => Promise<number>, yardstick: () => Promise<number>) {
  const [values, baselines]: number[][] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    baselines.push(await yardstick());
    values.push(await measure());
  }
  return {value: median(values), baseline: median(baselines)};
}
