import {action, createReducer, type Dispatch} from './actions';
import {accountOf} from './slices';
import type {RootState} from './state';

/** A read-only call whose answers may be kept. */
export interface FetchWrapper<P = any, A = any> {
  (params: P): Promise<A>;
  cloudFuncName?: string;
  /** Asking counts at the backend, so it isn't repeated for a fresher answer. */
  isCounted?: boolean;
}

interface Entry {
  answer: unknown;
  at: number;
  isCounted?: boolean;
}

type Entries = Record<string, Entry>;

declare module './actions' {
  interface ActionPayloads {
    /** What was kept before `since` is old, but for what counts when it is asked again. */
    REQUEST_CACHE_ADD: Entry & {key: string; since?: number};
    /** All answers but one, which goes on as another. */
    REQUEST_CACHE_CLEAR: {answer: unknown; instead: unknown} | undefined;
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
  REQUEST_CACHE_ADD: (entries, {key, since = 0, ...added}) => {
    const isKept = ({at, isCounted}: Entry) => added.at - at < LIFETIME && (isCounted || at >= since);
    const kept = Object.entries(entries).filter(([other, entry]) => other !== key && isKept(entry));
    return {...Object.fromEntries(kept.slice(-(CAPACITY - 1))), [key]: added};
  },
  REQUEST_CACHE_CLEAR(entries, kept) {
    if (!Object.keys(entries).length) return entries;
    const others = Object.entries(kept ? entries : {}).filter(([, {answer}]) => answer === kept?.answer);
    return Object.fromEntries(others.map(([key, entry]) => [key, {...entry, answer: kept?.instead}]));
  },
});
reducer.ownership = {standing: true};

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

// Counts the changes: an answer asked for before one may be older than it.
let changes = 0;
const TRIES = 3;

/** Asks, and asks again if something was changed meanwhile, as long as the answer is wanted. */
export async function readFresh<P, A>(
  wrapper: FetchWrapper<P, A>,
  params: P,
  isWanted: () => boolean = () => true,
): Promise<{answer: A; isFresh: boolean}> {
  for (let tries = 1; ; tries += 1) {
    const before = changes;
    const answer = await wrapper(params);
    const isFresh = before === changes;
    if (isFresh || wrapper.isCounted || tries === TRIES || !isWanted()) return {answer, isFresh};
  }
}

interface Question {
  answer: Promise<any>;
  account?: string;
  changes: number;
}

/** What each store is waiting for, by key. */
const open = new WeakMap<() => RootState, Map<string, Question>>();

/**
 * Answers of read-only calls, kept for a minute and forgotten after every change. Who asks the same while an answer is on
 * its way waits for that one. `noCache` asks anew and keeps the fresh answer, in place of those from before: they may
 * tell of the same things as they were. So does what counts at the backend, and by that changes something.
 */
async function fetchPromise<P extends object, A>(
  dispatch: Dispatch,
  getState: () => RootState,
  wrapper: FetchWrapper<P, A>,
  params: P & {requiredKeys?: string[]; noCache?: boolean},
  isWanted?: () => boolean,
): Promise<A> {
  const key = keyOf(wrapper, params);
  const found = params.noCache ? undefined : getState()[reducerKey]?.[key];
  if (found && Math.abs(Date.now() - found.at) < LIFETIME) return found.answer as A;
  const questions = open.get(getState) ?? new Map<string, Question>();
  open.set(getState, questions);
  const account = accountOf(getState());
  const asked = params.noCache ? undefined : questions.get(key);
  if (asked?.account === account && asked?.changes === changes) return asked.answer;

  const ask = async () => {
    const {isCounted} = wrapper;
    const since = params.noCache || isCounted ? Date.now() : undefined;
    const {answer, isFresh} = await readFresh(wrapper, params, isWanted);
    if (isFresh) dispatch(action('REQUEST_CACHE_ADD', {key, answer, at: Date.now(), isCounted, since}));
    return answer;
  };
  const question = {answer: ask(), account, changes};
  questions.set(key, question);
  try {
    return await question.answer;
  } finally {
    if (questions.get(key) === question) questions.delete(key);
  }
}

/** Forgets the kept answers alone, but for one that goes on as another; those that are on their way are as good as before. */
const forgetAnswers = (kept?: {answer: unknown; instead: unknown}) => action('REQUEST_CACHE_CLEAR', kept);

/** What follows every change at the backend. */
function clearCache() {
  changes += 1;
  return forgetAnswers();
}

const taken = new WeakSet<object>();

/** A kept answer that the store took before is older than what it has learnt since. */
const wasTaken = (answer: object) => taken.has(answer);
const noteTaken = (answer: object) => void taken.add(answer);

export const Cache = {fetchPromise, clearCache, forgetAnswers, wasTaken, noteTaken, reducer, reducerKey} as const;
