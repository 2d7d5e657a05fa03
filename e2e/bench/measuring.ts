import type {Browser} from 'playwright-core';
import type {BackendControl} from '@/backend/control';

export interface Result {
  what: string;
  value: number;
  baseline: number;
  /** The highest `value` that passes, as a multiple of `baseline`. */
  goal: number;
  unit: string;
}

export type Measure = (browser: Browser, url: string, backend: BackendControl) => Promise<Result[]>;

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Alternates two measurements, so that other load on the machine affects both. Returns their medians. */
export async function compareWithBaseline(
  rounds: number,
  measure: () => Promise<number>,
  yardstick: () => Promise<number>,
) {
  const [values, baselines]: number[][] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    baselines.push(await yardstick());
    values.push(await measure());
  }
  return {value: median(values), baseline: median(baselines)};
}
