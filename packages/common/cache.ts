import {action, createReducer, type Dispatch} from './actions';
import type {RootState} from './state';

/** A read-only call whose answers may be kept. */
export interface FetchWrapper<P = any, A = any> {
  (params: P): Promise<A>;
  cloudFuncName?: string;
}

interface Entry {
  answer: unknown;
  at: number;
}

type Entries = Record<string, Entry>;

declare module './actions' {
  interface ActionPayloads {
    REQUEST_CACHE_ADD: {key: string; answer: unknown; at: number};
    REQUEST_CACHE_CLEAR: undefined;
  }
}

declare module './state' {
  interface RootState {
    requestCache: Entries;
  }
}

const reducerKey = 'requestCache';
const LIFETIME = 60_000;
const CAPACITY = 200;

const reducer = createReducer<Entries>(() => ({}), {
  REQUEST_CACHE_ADD: (entries, {key, answer, at}) => {
    const kept = Object.entries(entries).filter(([other, entry]) => other !== key && at - entry.at < LIFETIME);
    return {...Object.fromEntries(kept.slice(-(CAPACITY - 1))), [key]: {answer, at}};
  },
  REQUEST_CACHE_CLEAR: entries => (Object.keys(entries).length ? {} : entries),
});

// Two wrappers may run the same function and read its answer differently, so each gets a number of its own.
const numbers = new WeakMap<FetchWrapper, number>();
let lastNumber = 0;

function numberOf(wrapper: FetchWrapper): number {
  let number = numbers.get(wrapper);
  if (!number) {
    lastNumber += 1;
    number = lastNumber;
    numbers.set(wrapper, number);
  }
  return number;
}

function keyOf(wrapper: FetchWrapper, {requiredKeys, noCache: _noCache, ...params}: Record<string, any>): string {
  const names = (requiredKeys as string[] | undefined) ?? Object.keys(params);
  const identity = names
    .filter(name => params[name] !== undefined && typeof params[name] !== 'function')
    .sort()
    .map(name => [name, params[name]]);
  return `${wrapper.cloudFuncName ?? ''}#${numberOf(wrapper)}${JSON.stringify(identity)}`;
}

// Counts the clearings: an answer asked before one is older than the change that caused it.
let generation = 0;

/**
 * Answers of read-only calls, kept for a minute and forgotten after every change. `noCache` asks anew and keeps the
 * fresh answer.
 */
async function fetchPromise<P extends object, A>(
  dispatch: Dispatch,
  getState: () => RootState,
  wrapper: FetchWrapper<P, A>,
  params: P & {requiredKeys?: string[]; noCache?: boolean},
): Promise<A> {
  const key = keyOf(wrapper, params);
  const found = params.noCache ? undefined : getState()[reducerKey]?.[key];
  if (found && Date.now() - found.at < LIFETIME) return found.answer as A;
  const askedIn = generation;
  const answer = await wrapper(params);
  if (askedIn === generation) dispatch(action('REQUEST_CACHE_ADD', {key, answer, at: Date.now()}));
  return answer;
}

function clearCache() {
  generation += 1;
  return action('REQUEST_CACHE_CLEAR', undefined);
}

export const Cache = {fetchPromise, clearCache, reducer, reducerKey} as const;
