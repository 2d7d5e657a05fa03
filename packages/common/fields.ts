import {isRecord} from 'immutable';
import {isObject, type Schema} from './schemas';

type Fields = {[field: string]: unknown};
type Table = {[field: string]: Schema<any>};

const tables = new WeakMap<object, Table>();
const tableOf = (props: object) => tables.get(props)!;

/** The default values of a record, from a table with the `Schema` of each field. */
export function props<T extends Table>(table: T): {[K in keyof T]: T[K] extends Schema<infer V> ? V : never} {
  const defaults = Object.fromEntries(Object.entries(table).map(([field, {defaultValue}]) => [field, defaultValue]));
  tables.set(defaults, table);
  return defaults as ReturnType<typeof props<T>>;
}

/** For each record made from a response: the fields that the response contained. */
const responseFields = new WeakMap<object, Fields>();

/**
 * Reads the fields that `object` has, each with its `Schema`; a value that doesn't fit becomes undefined. Of a record
 * made from a response, returns only the fields of that response: the record's defaults would overwrite stored values.
 */
export function fieldsOf<F extends object>(object: unknown, props: F): Partial<F> {
  const known = isObject(object) && responseFields.get(object);
  if (known) return {...known} as Partial<F>;
  const source = isRecord(object) ? object.toObject() : object;
  const fields: Fields = {};
  if (!isObject(source)) return fields as Partial<F>;
  const table = tableOf(props);
  for (const field in table) if (field in source) fields[field] = table[field].read(source[field]);
  return fields as Partial<F>;
}

/** Reads a record that was saved as a plain object. */
export const savedRecord = <F extends object>(props: F): Schema<Partial<F>> => ({
  read: value => (isObject(value) ? fieldsOf(value, props) : undefined),
  defaultValue: {},
});

/** A response type in which any part may be missing. */
export type PartialResponse<T> = T extends readonly (infer I)[]
  ? readonly PartialResponse<I>[]
  : T extends object
    ? {[K in keyof T]?: PartialResponse<T[K]> | null}
    : T;

/** An object of the backend library. */
export interface BackendObject {
  toJSON(): any;
}

/** The fields of a plain object or of an object of the backend library. */
export function toPlainFields(object: any): Fields {
  const json = typeof object?.toJSON === 'function' ? object.toJSON() : object;
  return isObject(json) ? json : {};
}

type KeysOf<T> = T extends unknown ? keyof T : never;

/**
 * Maps the response's fields to record fields of another name. A field that isn't read must be listed with null, so
 * that a new field in the contract doesn't compile until somebody decides about it.
 */
export type Renames<Answer, F> = {[K in Exclude<KeysOf<Answer>, keyof F>]: keyof F | null} & {[K in keyof F]?: null};

/** Only those record fields that the response contains, to be merged into a stored record. */
export function fieldsFrom<Answer extends object, F extends object>(
  answer: Answer | BackendObject | undefined,
  props: F,
  renames: Renames<Answer, F>,
): Partial<F> {
  const source = toPlainFields(answer);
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

/** Makes a record from a response. */
export function recordFrom<Answer extends object, F extends object, R extends object>(
  Type: new (fields: Partial<F>) => R,
  answer: Answer | undefined,
  props: F,
  renames: Renames<Answer, F>,
): R {
  const fields: Fields = fieldsFrom(answer, props, renames);
  // an object with `objectId` is complete: a missing field was removed at the backend, for instance the draft of a feed
  if (isObject(answer) && 'objectId' in answer) {
    for (const [field, {defaultValue}] of Object.entries(tableOf(props)))
      if (defaultValue === undefined) fields[field] ??= undefined;
  }
  const record = new Type(fields as Partial<F>);
  responseFields.set(record, fields);
  return record;
}
