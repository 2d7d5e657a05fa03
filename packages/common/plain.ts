import {isAssociative, isCollection, isImmutable, isRecord, type List} from 'immutable';

/** The fields of a record after `plain`. */
export type Plain<T> = {[K in keyof T]: T[K] extends List<infer Item> ? Item[] : T[K]};

const made = new WeakMap<object, unknown>();

/**
 * Converts a record or collection to plain objects and arrays, for views. The same record gives the same object, and so
 * do unchanged parts, so that components that show them don't re-render.
 */
export function plain<T = any>(value: unknown): T {
  if (!isImmutable(value)) return value as T;
  let result = made.get(value);
  if (result === undefined) {
    result = build(value);
    made.set(value, result);
  }
  return result as T;
}

function build(value: object): unknown {
  if (isRecord(value) || (isCollection(value) && isAssociative(value) && !('push' in value))) {
    const entries = isRecord(value) ? value.toSeq() : value;
    const object: Record<string, unknown> = {};
    (entries as any).forEach((item: unknown, key: string) => {
      object[key] = plain(item);
    });
    return object;
  }
  const list: unknown[] = [];
  (value as any).forEach((item: unknown) => {
    list.push(plain(item));
  });
  return list;
}
