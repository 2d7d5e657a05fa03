import {isRecord} from 'immutable';
import {isObject, type Kind} from './kinds';

type Fields = {[field: string]: unknown};
type Table = {[field: string]: Kind<any>};

const tables = new WeakMap<object, Table>();
const tableOf = (props: object) => tables.get(props)!;

/** The defaults of a record, from a table that says of each field what it is. */
export function props<T extends Table>(table: T): {[K in keyof T]: T[K] extends Kind<infer V> ? V : never} {
  const defaults = Object.fromEntries(Object.entries(table).map(([field, {none}]) => [field, none]));
  tables.set(defaults, table);
  return defaults as ReturnType<typeof props<T>>;
}

/** What the answers behind records brought. */
const brought = new WeakMap<object, Fields>();

/**
 * The fields of a record that an object names, each of its kind; one that holds nothing of that kind is undefined, which
 * in a record means its default. A record that comes from an answer names what that brought, so that a short answer
 * empties nothing in the store.
 */
export function fieldsOf<F extends object>(object: unknown, props: F): Partial<F> {
  const known = isObject(object) && brought.get(object);
  if (known) return {...known} as Partial<F>;
  const source = isRecord(object) ? object.toObject() : object;
  const fields: Fields = {};
  if (!isObject(source)) return fields as Partial<F>;
  const table = tableOf(props);
  for (const field in table) if (field in source) fields[field] = table[field].read(source[field]);
  return fields as Partial<F>;
}

/** A record's fields in a plain object, as a record is saved. */
export const plainFields = <F extends object>(props: F): Kind<Partial<F>> => ({
  read: value => (isObject(value) ? fieldsOf(value, props) : undefined),
  none: {},
});

/** What comes as a shape of the contract; any part of it may be missing. */
export type Incoming<T> = T extends readonly (infer I)[]
  ? readonly Incoming<I>[]
  : T extends object
    ? {[K in keyof T]?: Incoming<T[K]> | null}
    : T;

/** An object of the client library. */
export interface StoredObject {
  toJSON(): any;
}

/** Backend objects come as plain ones or as objects of the client library. */
export function jsonOf(object: any): Fields {
  const json = typeof object?.toJSON === 'function' ? object.toJSON() : object;
  return isObject(json) ? json : {};
}

type KeysOf<T> = T extends unknown ? keyof T : never;

/**
 * Which field of the record each field of an answer is, if it has another name there. Null leaves one out: what isn't
 * read must be named too, so that nothing is overlooked when the contract changes.
 */
export type Renames<Answer, F> = {[K in Exclude<KeysOf<Answer>, keyof F>]: keyof F | null} & {[K in keyof F]?: null};

/** The fields of a record that an answer brings, and no others: to be merged into a stored one. */
export function fieldsFrom<Answer extends object, F extends object>(
  answer: Answer | StoredObject | undefined,
  props: F,
  renames: Renames<Answer, F>,
): Partial<F> {
  const source = jsonOf(answer);
  const table = tableOf(props);
  const names = renames as {[name: string]: string | null | undefined};
  const fields: Fields = {};
  const read = (name: string, field: string) => {
    const value = table[field].read(source[name]);
    if (value !== undefined) fields[field] = value;
  };
  for (const field in table) if (names[field] !== null) read(field, field);
  for (const name in names) if (names[name]) read(name, names[name]);
  return fields as Partial<F>;
}

/** A record of what an answer brings. */
export function recordFrom<Answer extends object, F extends object, R extends object>(
  Type: new (fields: Partial<F>) => R,
  answer: Answer | undefined,
  props: F,
  renames: Renames<Answer, F>,
): R {
  const fields: Fields = fieldsFrom(answer, props, renames);
  // a raw object is whole: what it lacks is gone, for instance the draft of a feed
  if (isObject(answer) && 'objectId' in answer) {
    for (const [field, {none}] of Object.entries(tableOf(props))) if (none === undefined) fields[field] ??= undefined;
  }
  const record = new Type(fields as Partial<F>);
  brought.set(record, fields);
  return record;
}
