import {List} from 'immutable';
import {getObjectId} from './objectIds';

/**
 * What a value from outside is: one of an answer, or one that an older version of the app left on this device. Of any
 * other type it counts as absent, so that a title that arrives as an object breaks no page.
 */
export interface Kind<T> {
  /** The value as this kind; nothing for one of another. */
  read(value: unknown): T | undefined;
  /** What stands in the place of an absent value. */
  none: T;
  /** Of an object with fields of its own: whether a value has any of them. */
  hasFields?(value: unknown): boolean;
}

const kind = <T>(read: (value: unknown) => T | undefined, none: T): Kind<T> => ({read, none});

/** The same kind with something else in the place of an absent value. */
export const or = <T, N>({read}: Kind<T>, none: N) => kind(read as Kind<NonNullable<T> | N>['read'], none);

/** The same kind, which may be absent. */
export const maybe = <T>(other: Kind<T>) => or(other, undefined);

/** A number counts as its digits. */
const readText = (value: unknown) =>
  typeof value === 'string' ? value : Number.isFinite(value) ? String(value) : undefined;

/** A text of digits counts as its number. */
function readNumber(value: unknown): number | undefined {
  const read = typeof value === 'string' && value.trim() ? Number(value) : value;
  return Number.isFinite(read) ? (read as number) : undefined;
}

/** Times are ISO texts. */
function readTime(value: unknown): string | undefined {
  if (typeof value === 'string') return Number.isNaN(Date.parse(value)) ? undefined : value;
  const moment = new Date(value instanceof Date || typeof value === 'number' ? value : Number.NaN);
  return Number.isNaN(moment.getTime()) ? undefined : moment.toISOString();
}

/** Entries of another kind are left out. */
function readList<T>(value: unknown, read: Kind<T>['read']): NonNullable<T>[] | undefined {
  const items = List.isList(value) ? value.toArray() : value;
  if (!Array.isArray(items)) return undefined;
  return items.map(item => read(item)).filter(item => (item ?? undefined) !== undefined) as NonNullable<T>[];
}

export const isObject = (value: unknown): value is {[field: string]: unknown} =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

// These may be absent.
export const text = kind<string | undefined>(readText, undefined);
export const number = kind<number | undefined>(readNumber, undefined);
export const time = kind<string | undefined>(readTime, undefined);
/** Of a backend object: its id, also when it comes as what carries that. */
export const id = kind<string | undefined>(value => {
  const found: unknown = getObjectId(value);
  return typeof found === 'string' && found ? found : undefined;
}, undefined);
export const oneOf = <T extends string>(...known: T[]) =>
  kind<T | undefined>(value => known.find(each => each === value), undefined);
export const anything = kind<any>(value => value ?? undefined, undefined);

// These are always there, if only as nothing.
export const words = or(text, '');
export const count = or(number, 0);
export const date = or(time, '');
export const flag = kind<boolean>(value => (typeof value === 'boolean' ? value : undefined), false);
export const array = <T>({read}: Kind<T>) => kind<NonNullable<T>[]>(value => readList(value, read), []);
/** An immutable list; one that comes as such was read before. */
export const list = <T>({read}: Kind<T>) =>
  kind<List<NonNullable<T>>>(value => {
    if (List.isList(value)) return value as List<NonNullable<T>>;
    const items = readList(value, read);
    return items && List(items);
  }, List());
export const texts = array(kind(value => readText(value) || undefined, ''));
export const ids = list(id);

type KeysOf<T> = T extends unknown ? keyof T : never;
type ValueOf<T, K> = T extends unknown ? (K extends keyof T ? T[K] : undefined) : never;

/** Every field that one of several shapes has; each shape has some of them. */
export type FieldsOfAny<T> = {[K in KeysOf<T>]?: ValueOf<T, K>};

/** Which of a few words a text may be isn't looked at. */
type Wide<V> = V extends string
  ? string
  : V extends number
    ? number
    : V extends boolean
      ? boolean
      : V extends readonly (infer I)[]
        ? Wide<I>[]
        : V;

/** A kind for each field of a shape of the contract. What must be there needs one that is never absent. */
export type Kinds<T> = {[K in KeysOf<T>]-?: Kind<Wide<ValueOf<T, K>>>};

/** An object with these fields and no others. */
export function object<T extends object>(fields: Kinds<T>): Kind<T> {
  const entries = Object.entries<Kind<unknown>>(fields as {});
  const fill = (value: {[field: string]: unknown}) => {
    const filled: {[field: string]: unknown} = {};
    for (const [name, {read, none}] of entries) {
      const held = read(value[name]) ?? none;
      if (held !== undefined) filled[name] = held;
    }
    return filled as T;
  };
  const hasFields = (value: unknown) =>
    isObject(value) && entries.some(([name]) => (value[name] ?? undefined) !== undefined);
  return {...kind(value => (isObject(value) ? fill(value) : undefined), fill({})), hasFields};
}

/** An object of one of several kinds; a field of it tells which. */
export const choice = <T extends object>(kindOf: (value: {[field: string]: unknown}) => Kind<T>) =>
  kind<T | undefined>(value => (isObject(value) ? kindOf(value).read(value) : undefined), undefined);

/** An object whose keys are ids or names. */
export const byKey = <T>({read}: Kind<T>) =>
  kind<{[key: string]: NonNullable<T>}>(value => {
    if (!isObject(value)) return undefined;
    const entries = Object.entries(value).map(([key, item]) => [key, read(item)] as const);
    return Object.fromEntries(entries.filter(([, item]) => item !== undefined)) as {[key: string]: NonNullable<T>};
  }, {});

/** One value as its kind. */
export const take = <T>({read, none}: Kind<T>, value: unknown): T => read(value) ?? none;

/** The same for a part without which an answer can't be used: its absence is a failure, and so is an empty object. */
export function need<T>({read, hasFields}: Kind<T>, value: unknown): NonNullable<T> {
  const held = read(value) ?? undefined;
  if (held === undefined || hasFields?.(value) === false) throw new TypeError('unusable answer');
  return held;
}

const rows = array(kind(value => (isObject(value) ? value : undefined), {}));

/** The rows of an answer, whose parts are still to be read; without the list it can't be used. */
export const rowsOf = <T extends object>(value: readonly T[] | undefined): T[] => need(rows, value) as T[];
