import {isPlainObject, reuseEqual} from './reuseEqual';
import type {RootState} from './state';

type Select = (state: any, ...args: any[]) => unknown;
type Slices = Map<PropertyKey, unknown>;

interface Dependencies {
  /** The selectors and slices that a selector has read while building, and what they returned. */
  selections: {select: Select; args: unknown[]; answer: unknown}[];
  /** All slices that `selections` depend on: while these slices are unchanged, the selector's result stays valid. */
  slices: Slices;
}

/** The last result of a selector for certain arguments. */
interface Entry {
  result?: unknown;
  dependencies?: Dependencies;
}

/** The dependencies of the selector that is running; a `lookupSelector` records only the slices. */
let current: (Pick<Dependencies, 'slices'> & Partial<Dependencies>) | undefined;

/**
 * Makes a selector that builds something: a row, a list, a view. Write `build` without any caching. It runs again only
 * when something that it has read from the state has changed, and equal parts of the new result stay the same objects,
 * so that nothing re-renders for them. Arguments are ids, strings, flags and plain filter objects.
 */
export function memoized<A extends unknown[], R>(build: (state: RootState, ...args: A) => R) {
  return function select(given: RootState, ...args: A): R {
    const state = sourceOf(given);
    const entry = entryFor(state, args.some(isCompound) ? [build, ...args.flatMap(valuesOf)] : [build, ...args]);
    if (!entry.dependencies || !isUpToDate(entry.dependencies, state)) {
      const dependencies: Dependencies = {selections: [], slices: new Map()};
      const built = recordDependencies(dependencies, () => build(trackedState(state), ...args));
      entry.result = reuseEqual(entry.result, built);
      entry.dependencies = dependencies;
    }
    for (const [key, slice] of entry.dependencies.slices) current?.slices.set(key, slice);
    current?.selections?.push({select, args, answer: entry.result});
    return entry.result as R;
  };
}

/**
 * Makes a selector that only finds something, such as a record by its id. A `memoized` selector that uses it runs again
 * only when the found value changes; if it read the slice itself, it would run on each change of the slice.
 */
export function lookupSelector<A extends unknown[], R>(find: (state: RootState, ...args: A) => R) {
  return (state: RootState, ...args: A): R => {
    if (!current?.selections) return find(state, ...args);
    const answer = recordDependencies({slices: current.slices}, () => find(state, ...args));
    current.selections.push({select: find, args, answer});
    return answer;
  };
}

function recordDependencies<T>(dependencies: typeof current, work: () => T): T {
  const caller = current;
  current = dependencies;
  try {
    return work();
  } finally {
    current = caller;
  }
}

/** Whether all selectors and slices that were read still return the same. */
function isUpToDate(dependencies: Dependencies, state: RootState): boolean {
  if (isSame(dependencies.slices, state)) return true;
  const slices: Slices = new Map();
  const source = trackedState(state);
  const hasSameResults = () =>
    dependencies.selections.every(({select, args, answer}) => select(source, ...args) === answer);
  if (!recordDependencies({slices}, hasSameResults)) return false;
  dependencies.slices = slices;
  return true;
}

function isSame(slices: Slices, state: any): boolean {
  for (const [key, slice] of slices) if (state[key] !== slice) return false;
  return true;
}

const sourceOf = (state: RootState) => (state === lastTracked.proxy ? lastTracked.state! : state);
const sliceOf = (state: any, key: PropertyKey) => state[key];

let lastTracked: {state?: RootState; proxy?: RootState} = {};

/** The state as a proxy that records which slices are read. */
function trackedState(state: RootState): RootState {
  if (lastTracked.state !== state) lastTracked = {state, proxy: new Proxy(state, {get: readSlice})};
  return lastTracked.proxy!;
}

function readSlice(state: any, key: PropertyKey): unknown {
  const answer = state[key];
  current?.slices.set(key, answer);
  current?.selections?.push({select: sliceOf, args: [key], answer});
  return answer;
}

const isCompound = (argument: unknown) => typeof argument === 'object';

/** Callers create a new list or filter object for each call, so these arguments are compared by content. */
function valuesOf(argument: unknown): unknown {
  if (Array.isArray(argument)) return ['[]', argument.length, ...argument.flatMap(valuesOf)];
  if (!isPlainObject(argument)) return argument;
  const fields = Object.entries(argument).filter(([, value]) => value !== undefined);
  return ['{}', fields.length, ...fields.flatMap(([name, value]) => [name, valuesOf(value)].flat())];
}

/** A tree of entries: the first key is the selector, the next ones are its arguments. */
interface Branch {
  entry?: Entry;
  next?: Map<unknown, Branch>;
}

const MIN_ENTRIES = 2000;
const MIN_CHANGES = 10;

let recent = {entries: {} as Branch, count: 0, changes: 0};
let older: Branch = {};
let lastState: RootState | undefined;

/**
 * Mounted views call their selectors after each change of the state. So an entry that wasn't requested during several
 * changes belongs to no mounted view, and is dropped.
 */
function entryFor(state: RootState, path: unknown[]): Entry {
  if (state !== lastState) recent.changes += 1;
  lastState = state;
  if (recent.count > MIN_ENTRIES && recent.changes > MIN_CHANGES) {
    older = recent.entries;
    recent = {entries: {}, count: 0, changes: 0};
  }
  const branch = path.reduce(below, recent.entries);
  if (!branch.entry) {
    branch.entry = path.reduce<Branch | undefined>((above, step) => above?.next?.get(step), older)?.entry ?? {};
    recent.count += 1;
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
