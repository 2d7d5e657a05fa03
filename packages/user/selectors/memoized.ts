import type {RootState} from '@/packages/common/state';
import {keep} from '../keep';

const CAPACITY = 100;

/**
 * A selector that builds a list or a view. It builds anew only when something that it reads changed, and hands out the
 * same objects again wherever they say the same.
 */
export function memoized<A extends unknown[], R>(
  reads: (state: RootState, ...args: A) => unknown[],
  build: (state: RootState, ...args: A) => R,
): (state: RootState, ...args: A) => R {
  const known = new Map<string, {read: unknown[]; result: R}>();
  return (state, ...args) => {
    const key = JSON.stringify(args);
    const old = known.get(key);
    const read = reads(state, ...args);
    if (old && read.every((value, index) => value === old.read[index])) return old.result;
    const result = keep(old?.result, build(state, ...args));
    known.delete(key);
    known.set(key, {read, result});
    if (known.size > CAPACITY) known.delete(known.keys().next().value!);
    return result;
  };
}
