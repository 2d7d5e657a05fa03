import {is, isImmutable, isRecord} from 'immutable';

type Fields = Record<string, unknown>;

/**
 * Returns the new value, but with the old objects wherever they are equal, so that components that show them don't
 * re-render.
 */
export function reuseEqual<T>(old: unknown, next: T): T {
  if (Object.is(old, next) || !isThing(old) || !isThing(next)) return next;
  if (isRecord(old) && isRecord(next)) return (sameRecord(old, next) ? old : next) as T;
  if (isImmutable(old) || isImmutable(next)) return (is(old, next) ? old : next) as T;
  if (Array.isArray(old) && Array.isArray(next)) return reuseItems(old, next) as T;
  return (isPlainObject(old) && isPlainObject(next) ? reuseFields(old, next) : next) as T;
}

function reuseItems(old: unknown[], next: unknown[]): unknown[] {
  if (hasItems(old, next)) return old;
  const before = new Set(old);
  // rows that were added or removed shift the index of all rows behind them
  const moved = old.length - next.length;
  const items = next.map((item, at) => {
    if (before.has(item)) return item;
    const same = [old[at], old[at + moved]].find(known => reuseEqual(known, item) === known);
    return same ?? reuseEqual(old[at], item);
  });
  return [old, next].find(list => hasItems(list, items)) ?? items;
}

const hasItems = (list: unknown[], items: unknown[]) =>
  list.length === items.length && list.every((item, index) => item === items[index]);

function reuseFields(old: Fields, next: Fields): Fields {
  if (hasFields(old, next)) return old;
  const fields = Object.fromEntries(Object.entries(next).map(([name, value]) => [name, reuseEqual(old[name], value)]));
  return [old, next].find(object => hasFields(object, fields)) ?? fields;
}

function hasFields(object: Fields, fields: Fields): boolean {
  const names = Object.keys(fields);
  return (
    names.length === Object.keys(object).length && names.every(name => name in object && object[name] === fields[name])
  );
}

const sameRecord = (old: any, next: any) =>
  old.constructor === next.constructor &&
  old.toSeq().every((value: unknown, field: string) => reuseEqual(value, next.get(field)) === value);

const isThing = (value: unknown): value is object => typeof value === 'object' && value !== null;

export const isPlainObject = (value: unknown): value is Fields =>
  isThing(value) && Object.getPrototypeOf(value) === Object.prototype;
