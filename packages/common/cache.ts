import {action, createReducer, type Dispatch} from './actions';
import {accountIdOf} from './slices';
import type {RootState} from './state';

/** A read-only call whose responses may be cached. */
export interface CacheableCall<P = any, A = any> {
  (params: P): Promise<A>;
  cloudFuncName?: string;
  /** Each call adds to a count at the backend (an article's readings), so an outdated response isn't fetched again. */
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
    /** Adds an entry and removes those from before `since`, except entries with `isCounted`. */
    REQUEST_CACHE_ADD: Entry & {key: string; since?: number};
    /** Removes all entries. With a payload, the entry with the response `answer` stays, but now returns `instead`. */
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
reducer.ownership = {viewerSpecific: true};

// Two wrappers may call the same function and parse its response differently, so each has a number in the cache key.
const numbers = new WeakMap<CacheableCall, number>();
let lastNumber = 0;

function numberOf(wrapper: CacheableCall): number {
  let number = numbers.get(wrapper);
  if (!number) {
    lastNumber += 1;
    number = lastNumber;
    numbers.set(wrapper, number);
  }
  return number;
}

function keyOf(wrapper: CacheableCall, {requiredKeys, noCache: _noCache, ...params}: Record<string, any>): string {
  const names = (requiredKeys as string[] | undefined) ?? Object.keys(params);
  const identity = names
    .filter(name => params[name] !== undefined && typeof params[name] !== 'function')
    .sort()
    .map(name => [name, params[name]]);
  return `${wrapper.cloudFuncName ?? ''}#${numberOf(wrapper)}${JSON.stringify(identity)}`;
}

// Counts the changes made at the backend: a response that was requested before the latest change may be outdated.
let changes = 0;
const TRIES = 3;

/**
 * Repeats the call if something was changed at the backend meanwhile: up to `TRIES` calls in all, and no repetition
 * once `isWanted` returns false.
 */
export async function fetchUntilFresh<P, A>(
  wrapper: CacheableCall<P, A>,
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

interface PendingRequest {
  answer: Promise<any>;
  account?: string;
  changes: number;
}

/** The running requests of each store, by cache key. */
const pendingRequests = new WeakMap<() => RootState, Map<string, PendingRequest>>();

/**
 * Caches responses for a minute, or until something is changed at the backend. Equal calls during a request share its
 * response. `noCache` always sends a request and removes the older entries, since they may hold older versions of the
 * same objects. A wrapper with `isCounted` removes them too, because its call changes a count.
 */
async function fetchPromise<P extends object, A>(
  dispatch: Dispatch,
  getState: () => RootState,
  wrapper: CacheableCall<P, A>,
  params: P & {requiredKeys?: string[]; noCache?: boolean},
  isWanted?: () => boolean,
): Promise<A> {
  const key = keyOf(wrapper, params);
  const found = params.noCache ? undefined : getState()[reducerKey]?.[key];
  if (found && Math.abs(Date.now() - found.at) < LIFETIME) return found.answer as A;
  const requests = pendingRequests.get(getState) ?? new Map<string, PendingRequest>();
  pendingRequests.set(getState, requests);
  const account = accountIdOf(getState());
  const running = params.noCache ? undefined : requests.get(key);
  if (running?.account === account && running?.changes === changes) return running.answer;

  const send = async () => {
    const {isCounted} = wrapper;
    const since = params.noCache || isCounted ? Date.now() : undefined;
    const {answer, isFresh} = await fetchUntilFresh(wrapper, params, isWanted);
    if (isFresh) dispatch(action('REQUEST_CACHE_ADD', {key, answer, at: Date.now(), isCounted, since}));
    return answer;
  };
  const request = {answer: send(), account, changes};
  requests.set(key, request);
  try {
    return await request.answer;
  } finally {
    if (requests.get(key) === request) requests.delete(key);
  }
}

/**
 * Removes all cached responses. With `kept`, the response `answer` isn't removed, but replaced by `instead`. Running
 * requests stay valid.
 */
const forgetAnswers = (kept?: {answer: unknown; instead: unknown}) => action('REQUEST_CACHE_CLEAR', kept);

/** Clears the cache and marks running requests as outdated. To be dispatched after every change at the backend. */
function clearCache() {
  changes += 1;
  return forgetAnswers();
}

const storedAnswers = new WeakSet<object>();

/** Whether the data of this cached response are in the store already: storing them again could overwrite newer data. */
const wasStored = (answer: object) => storedAnswers.has(answer);
const markStored = (answer: object) => void storedAnswers.add(answer);

export const Cache = {fetchPromise, clearCache, forgetAnswers, wasStored, markStored, reducer, reducerKey} as const;
