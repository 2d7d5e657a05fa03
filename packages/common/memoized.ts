import {isPlainObject, keep} from './keep';
import type {RootState} from './state';

type Select = (state: any, ...args: any[]) => unknown;
type Slices = Map<PropertyKey, unknown>;

interface Notes {
  /** What a selector asked while it was building, and the answers. */
  facts: {select: Select; args: unknown[]; answer: unknown}[];
  /** The slices behind all the answers: while they are the same, so are these. */
  slices: Slices;
}

/** What a selector gave last for certain arguments. */
interface Entry {
  result?: unknown;
  notes?: Notes;
}

/** The notes of the selector that is at work; a lookup notes no facts of its own. */
let current: (Pick<Notes, 'slices'> & Partial<Notes>) | undefined;

/**
 * A selector that builds something: a row, a list, a view. Write it as if nothing was remembered: it builds anew only
 * when something that it asks of the state has another answer, and whatever says the same then stays the same object,
 * so that nothing is drawn again for it. Its arguments are ids, words, flags and plain filters.
 */
export function memoized<A extends unknown[], R>(build: (state: RootState, ...args: A) => R) {
  return function select(given: RootState, ...args: A): R {
    const state = sourceOf(given);
    const entry = entryFor(state, args.some(isComposed) ? [build, ...args.flatMap(valuesOf)] : [build, ...args]);
    if (!entry.notes || !isUpToDate(entry.notes, state)) {
      const notes: Notes = {facts: [], slices: new Map()};
      const built = withNotes(notes, () => build(watched(state), ...args));
      entry.result = keep(entry.result, built);
      entry.notes = notes;
    }
    for (const [key, slice] of entry.notes.slices) current?.slices.set(key, slice);
    current?.facts?.push({select, args, answer: entry.result});
    return entry.result as R;
  };
}

/**
 * A selector that only finds something, such as a record by its id. Who asks it needn't build anew for what changed
 * beside that, as he must when he reads the slice himself.
 */
export function lookup<A extends unknown[], R>(find: (state: RootState, ...args: A) => R) {
  return (state: RootState, ...args: A): R => {
    if (!current?.facts) return find(state, ...args);
    const answer = withNotes({slices: current.slices}, () => find(state, ...args));
    current.facts.push({select: find, args, answer});
    return answer;
  };
}

function withNotes<T>(notes: typeof current, work: () => T): T {
  const caller = current;
  current = notes;
  try {
    return work();
  } finally {
    current = caller;
  }
}

/** Whether everything that was asked still has its answer. */
function isUpToDate(notes: Notes, state: RootState): boolean {
  if (isSame(notes.slices, state)) return true;
  const slices: Slices = new Map();
  const source = watched(state);
  const ask = () => notes.facts.every(({select, args, answer}) => select(source, ...args) === answer);
  if (!withNotes({slices}, ask)) return false;
  notes.slices = slices;
  return true;
}

function isSame(slices: Slices, state: any): boolean {
  for (const [key, slice] of slices) if (state[key] !== slice) return false;
  return true;
}

const sourceOf = (state: RootState) => (state === watchedLast.proxy ? watchedLast.state! : state);
const sliceOf = (state: any, key: PropertyKey) => state[key];

let watchedLast: {state?: RootState; proxy?: RootState} = {};

/** The state, noting which of its slices are read. */
function watched(state: RootState): RootState {
  if (watchedLast.state !== state) watchedLast = {state, proxy: new Proxy(state, {get: readSlice})};
  return watchedLast.proxy!;
}

function readSlice(state: any, key: PropertyKey): unknown {
  const answer = state[key];
  current?.slices.set(key, answer);
  current?.facts?.push({select: sliceOf, args: [key], answer});
  return answer;
}

const isComposed = (argument: unknown) => typeof argument === 'object';

/** Lists and filters are made anew for each call: what they say tells one from another. */
function valuesOf(argument: unknown): unknown {
  if (Array.isArray(argument)) return ['[]', argument.length, ...argument.flatMap(valuesOf)];
  if (!isPlainObject(argument)) return argument;
  const fields = Object.entries(argument).filter(([, value]) => value !== undefined);
  return ['{}', fields.length, ...fields.flatMap(([name, value]) => [name, valuesOf(value)].flat())];
}

/** A tree of entries: the first step is the selector, then come its arguments. */
interface Branch {
  entry?: Entry;
  next?: Map<unknown, Branch>;
}

const FEW = 2000;
const ROUNDS = 10;

let asked = {entries: {} as Branch, count: 0, rounds: 0};
let before: Branch = {};
let lastState: RootState | undefined;

/** Every mounted view asks again after each change: what none asked for in several rounds isn't shown any more. */
function entryFor(state: RootState, path: unknown[]): Entry {
  if (state !== lastState) asked.rounds += 1;
  lastState = state;
  if (asked.count > FEW && asked.rounds > ROUNDS) {
    before = asked.entries;
    asked = {entries: {}, count: 0, rounds: 0};
  }
  const branch = path.reduce(below, asked.entries);
  if (!branch.entry) {
    branch.entry = path.reduce<Branch | undefined>((above, step) => above?.next?.get(step), before)?.entry ?? {};
    asked.count += 1;
  }
  return branch.entry;
}

function below(branch: Branch, step: unknown): Branch {
  branch.next ??= new Map();
  let found = branch.next.get(step);
  if (!found) {
    found = {};
    branch.next.set(step, found);
  }
  return found;
}
