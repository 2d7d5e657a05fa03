import type {Map as ImmutableMap} from 'immutable';
import {isPlainObject, reuseEqual} from '@/packages/common/reuseEqual';
import type {UserState, UserStateFields} from '../records/UserState';

type MapField = {
  [F in keyof UserStateFields]: UserStateFields[F] extends ImmutableMap<string, any> ? F : never;
}[keyof UserStateFields];

type ValueOf<F extends MapField> = UserStateFields[F] extends ImmutableMap<string, infer V> ? V : never;

/**
 * Changes one entry in one of the slice's maps, or removes it if `change` returns undefined. An equal entry stays the
 * same object.
 */
export function changeEntry<F extends MapField>(
  state: UserState,
  field: F,
  id: string | undefined,
  change: (old: ValueOf<F> | undefined) => ValueOf<F> | undefined,
): UserState {
  if (typeof id !== 'string') return state;
  const entries = state.get(field) as unknown as ImmutableMap<string, ValueOf<F>>;
  const old = entries.get(id);
  const next = reuseEqual(old, change(old));
  return state.set(field, (next === undefined ? entries.delete(id) : entries.set(id, next)) as any);
}

/** Returns an empty list in place of any other value, which a damaged response may contain. */
export const arrayOrEmpty = <T>(list: T[] | undefined): T[] => (Array.isArray(list) ? list : []);

export const objectsOf = <T extends object>(list: T[] | undefined): T[] | undefined =>
  Array.isArray(list) ? list.filter(item => isPlainObject(item)) : undefined;

export const idsOf = (list: string[] | undefined): string[] =>
  arrayOrEmpty(list).filter(id => typeof id === 'string' && id);

export const withIds = (list: string[] | undefined, ids: string[] | undefined): string[] => [
  ...new Set([...(list ?? []), ...idsOf(ids)]),
];

export const withoutIds = (list: string[] | undefined, ids: string[] | undefined): string[] => {
  const gone = new Set(idsOf(ids));
  return (list ?? []).filter(id => !gone.has(id));
};

/** Adds a page of ids. The first page replaces the list; with "pageLoad", every page does. */
export function withPage(
  list: string[] | undefined,
  ids: string[] | undefined,
  {pagingMode, page}: {pagingMode?: string; page?: number},
): string[] | undefined {
  if (!Array.isArray(ids)) return list;
  return pagingMode !== 'pageLoad' && page ? withIds(list, ids) : idsOf(ids);
}

export const numberOr = (value: unknown, other: number | undefined) =>
  typeof value === 'number' && Number.isFinite(value) ? value : other;
