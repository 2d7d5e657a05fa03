import {List} from 'immutable';
import {getObjectId} from './objectIds';

/**
 * Reads a value of unknown type: from a response, or saved by an older version of the app. A value of a wrong type
 * counts as missing, so that a title that arrives as an object doesn't crash a page.
 */
export interface Schema<T> {
  /** The converted value; undefined if it doesn't fit. */
  read(value: unknown): T | undefined;
  defaultValue: T;
  /** For objects with known fields: whether the value has any of them. */
  hasFields?(value: unknown): boolean;
}

const schema = <T>(read: (value: unknown) => T | undefined, defaultValue: T): Schema<T> => ({read, defaultValue});

/** The same schema with another default. */
export const withDefault = <T, N>({read}: Schema<T>, defaultValue: N) =>
  schema(read as Schema<NonNullable<T> | N>['read'], defaultValue);

/** The same schema without a default. */
export const optional = <T>(other: Schema<T>) => withDefault(other, undefined);

/** Accepts strings and numbers; returns undefined for everything else. */
const readText = (value: unknown) =>
  typeof value === 'string' ? value : Number.isFinite(value) ? String(value) : undefined;

/** Accepts numbers and strings that contain a number; returns undefined for everything else. */
function readNumber(value: unknown): number | undefined {
  const read = typeof value === 'string' && value.trim() ? Number(value) : value;
  return Number.isFinite(read) ? (read as number) : undefined;
}

/** Converts dates and milliseconds to ISO strings. */
function readTime(value: unknown): string | undefined {
  if (typeof value === 'string') return Number.isNaN(Date.parse(value)) ? undefined : value;
  const moment = new Date(value instanceof Date || typeof value === 'number' ? value : Number.NaN);
  return Number.isNaN(moment.getTime()) ? undefined : moment.toISOString();
}

/** Leaves out the entries that don't fit. */
function readList<T>(value: unknown, read: Schema<T>['read']): NonNullable<T>[] | undefined {
  const items = List.isList(value) ? value.toArray() : value;
  if (!Array.isArray(items)) return undefined;
  return items.map(item => read(item)).filter(item => (item ?? undefined) !== undefined) as NonNullable<T>[];
}

export const isObject = (value: unknown): value is {[field: string]: unknown} =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

// Schemas without a default: a missing value is undefined.
export const text = schema<string | undefined>(readText, undefined);
export const number = schema<number | undefined>(readNumber, undefined);
export const time = schema<string | undefined>(readTime, undefined);
/** The id of a backend object; the value may be the id, a pointer or the object. */
export const id = schema<string | undefined>(value => {
  const found: unknown = getObjectId(value);
  return typeof found === 'string' && found ? found : undefined;
}, undefined);
export const oneOf = <T extends string>(...known: T[]) =>
  schema<T | undefined>(value => known.find(each => each === value), undefined);
export const anything = schema<any>(value => value ?? undefined, undefined);

// Schemas with an empty default.
export const textOrEmpty = withDefault(text, '');
export const count = withDefault(number, 0);
export const timeOrEmpty = withDefault(time, '');
export const flag = schema<boolean>(value => (typeof value === 'boolean' ? value : undefined), false);
export const array = <T>({read}: Schema<T>) => schema<NonNullable<T>[]>(value => readList(value, read), []);
/** An immutable list. The items of a value that is already an immutable list aren't read again. */
export const list = <T>({read}: Schema<T>) =>
  schema<List<NonNullable<T>>>(value => {
    if (List.isList(value)) return value as List<NonNullable<T>>;
    const items = readList(value, read);
    return items && List(items);
  }, List());
/** An array of texts that are not empty. */
export const texts = array(schema(value => readText(value) || undefined, ''));
/** An immutable list of ids. */
export const ids = list(id);

type KeysOf<T> = T extends unknown ? keyof T : never;
type ValueOf<T, K> = T extends unknown ? (K extends keyof T ? T[K] : undefined) : never;

/** All fields of a union's members, each optional. */
export type FieldsOfAny<T> = {[K in KeysOf<T>]?: ValueOf<T, K>};

/** Widens literal types: schemas check that a value is a string, not which one. */
type Wide<V> = V extends string
  ? string
  : V extends number
    ? number
    : V extends boolean
      ? boolean
      : V extends readonly (infer I)[]
        ? Wide<I>[]
        : V;

/** A schema for each field of a contract type. Required fields need a schema with a default. */
export type Schemas<T> = {[K in KeysOf<T>]-?: Schema<Wide<ValueOf<T, K>>>};

/** Reads only these fields of an object and leaves out all others. */
export function object<T extends object>(fields: Schemas<T>): Schema<T> {
  const entries = Object.entries<Schema<unknown>>(fields as {});
  const fill = (value: {[field: string]: unknown}) => {
    const filled: {[field: string]: unknown} = {};
    for (const [name, {read, defaultValue}] of entries) {
      const converted = read(value[name]) ?? defaultValue;
      if (converted !== undefined) filled[name] = converted;
    }
    return filled as T;
  };
  const hasFields = (value: unknown) =>
    isObject(value) && entries.some(([name]) => (value[name] ?? undefined) !== undefined);
  return {...schema(value => (isObject(value) ? fill(value) : undefined), fill({})), hasFields};
}

/** A union of object types; `schemaOf` chooses the member by the object's fields. */
export const union = <T extends object>(schemaOf: (value: {[field: string]: unknown}) => Schema<T>) =>
  schema<T | undefined>(value => (isObject(value) ? schemaOf(value).read(value) : undefined), undefined);

/** An object with any keys, such as ids, whose values all have the same schema. */
export const dictionary = <T>({read}: Schema<T>) =>
  schema<{[key: string]: NonNullable<T>}>(value => {
    if (!isObject(value)) return undefined;
    const entries = Object.entries(value).map(([key, item]) => [key, read(item)] as const);
    return Object.fromEntries(entries.filter(([, item]) => item !== undefined)) as {[key: string]: NonNullable<T>};
  }, {});

/** The converted value, or the schema's default if the value is missing or doesn't fit. */
export const parse = <T>({read, defaultValue}: Schema<T>, value: unknown): T => read(value) ?? defaultValue;

/**
 * Like `parse` for parts without which a response can't be used: throws if the value is missing, doesn't fit or is an
 * empty object.
 */
export function parseRequired<T>({read, hasFields}: Schema<T>, value: unknown): NonNullable<T> {
  const converted = read(value) ?? undefined;
  if (converted === undefined || hasFields?.(value) === false) throw new TypeError('unusable response');
  return converted;
}

const rows = array(schema(value => (isObject(value) ? value : undefined), {}));

/** The rows of a response; throws if there is no list. The fields of the rows aren't checked yet. */
export const rowsOf = <T extends object>(value: readonly T[] | undefined): T[] => parseRequired(rows, value) as T[];
