import {isRecord, List} from 'immutable';

/**
 * The fields of a record that an object names, each in the form that the record keeps. A field without a value, or with
 * one that can't be used, is undefined: in a record that means its default.
 */
export function fieldsOf<F extends object>(object: unknown, props: F): Partial<F> {
  const source: any = isRecord(object) ? object.toObject() : object;
  const fields: Record<string, unknown> = {};
  if (!source || typeof source !== 'object') return fields as Partial<F>;
  for (const [key, initial] of Object.entries(props)) {
    if (key in source) fields[key] = shaped(source[key], initial);
  }
  return fields as Partial<F>;
}

function shaped(value: any, initial: unknown): unknown {
  if (value === null || value === undefined) return undefined;
  if (List.isList(initial)) return List.isList(value) ? value : Array.isArray(value) ? List(value) : undefined;
  if (Array.isArray(initial)) return List.isList(value) ? value.toArray() : Array.isArray(value) ? value : undefined;
  if (typeof initial === 'number') return Number.isFinite(Number(value)) ? Number(value) : undefined;
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? undefined : value.toISOString();
  return value;
}

/** An object of the client library: its stored fields with the id and dates that it carries itself. */
export const storedFields = (object: any): {[field: string]: any} => ({
  ...object?.attributes,
  id: object?.id,
  createdAt: object?.createdAt,
  updatedAt: object?.updatedAt,
});

/** Ids from a list of objects, pointers or ids. */
export const idList = (values: unknown): List<string> =>
  List(
    (List.isList(values) ? values.toArray() : Array.isArray(values) ? values : [])
      .map((value: any) => (typeof value === 'string' ? value : value?.id || value?.objectId))
      .filter(Boolean),
  );
