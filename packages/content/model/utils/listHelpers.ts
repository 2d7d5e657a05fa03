import {List} from 'immutable';
import {fieldsOf} from '../records/feed/fields';

/** The values as an array, without empty ones; [] if `values` is not a list. */
export function itemsOf<T = any>(values: readonly T[] | List<T> | undefined): NonNullable<T>[];
export function itemsOf(values: unknown): any[];
export function itemsOf(values: unknown): any[] {
  const items: unknown = List.isList(values) ? values.toArray() : values;
  return Array.isArray(items) ? items.filter(item => item !== undefined && item !== null && item !== '') : [];
}

/** Appends a value, unless the list has it already. */
export const processList = <T>(list: List<T> | undefined, value: T | undefined): List<T> =>
  mergeListAndArray(list, [value]) as List<T>;

/** Appends the values that the list doesn't have yet. */
export function mergeListAndArray<T>(list: List<T> | undefined, values: unknown): List<T> {
  const stored = List.isList(list) ? list : List<T>();
  const given: T[] = itemsOf(values);
  if (given.length === 1) return stored.includes(given[0]) ? stored : stored.push(given[0]);
  const known = new Set(stored.toArray());
  const fresh = new Set(given.filter(value => !known.has(value)));
  return fresh.size ? stored.concat(fresh) : stored;
}

/** Puts the values at the top, in their order. Those that the list already has are moved there. */
export function mergeListAndArrayInTop<T>(list: List<T> | undefined, values: unknown): List<T> {
  const given = new Set<T>(itemsOf(values));
  const stored = List.isList(list) ? list : List<T>();
  return given.size ? List(given).concat(stored.filter(value => !given.has(value))) : stored;
}

/** A list of exactly these values; the same object if nothing has changed. */
export function replaceList<T>(list: List<T> | undefined, values: unknown): List<T> {
  const next = List(new Set<T>(itemsOf(values)));
  return List.isList(list) && list.equals(next) ? list : next;
}

/** Adds a page to a list: "pageLoad" replaces the list, any other mode appends to it. */
export const addPageToList = <T>(list: List<T> | undefined, values: unknown, pagingMode: unknown): List<T> =>
  pagingMode === 'pageLoad' ? replaceList(list, values) : mergeListAndArray(list, values);

export function withoutValues<T>(list: List<T> | undefined, values: unknown): List<T> {
  const stored = List.isList(list) ? list : List<T>();
  const removed = new Set<T>(itemsOf(values));
  return stored.some(value => removed.has(value)) ? stored.filter(value => !removed.has(value)) : stored;
}

/**
 * The fields of `object` that the record with these `fields` also has. Undefined ones are omitted: merging an
 * incomplete response must not empty stored fields.
 */
export function transformObject<F extends object>(object: unknown, fields: F): Partial<F> {
  const defined = Object.entries(fieldsOf(object, fields)).filter(([, value]) => value !== undefined);
  return Object.fromEntries(defined) as Partial<F>;
}
