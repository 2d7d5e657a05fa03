import {is, isImmutable, isRecord} from 'immutable';

type Fields = Record<string, unknown>;

/**
 * The new value, with the old object wherever it says the same, so that nothing that shows it need be drawn again.
 */
export function keep<T>(old: unknown, next: T): T {
  if (Object.is(old, next) || !isThing(old) || !isThing(next)) return next;
  if (isRecord(old) && isRecord(next)) return (sameRecord(old, next) ? old : next) as T;
  if (isImmutable(old) || isImmutable(next)) return (is(old, next) ? old : next) as T;
  if (Array.isArray(old) && Array.isArray(next)) {
    const items = next.map((item, index) => keep(old[index], item));
    return (items.length === old.length && items.every((item, index) => item === old[index]) ? old : items) as T;
  }
  if (!isPlainObject(old) || !isPlainObject(next)) return next;
  const names = Object.keys(next);
  const fields = Object.fromEntries(names.map(name => [name, keep(old[name], next[name])]));
  const same =
    names.length === Object.keys(old).length && names.every(name => name in old && fields[name] === old[name]);
  return (same ? old : fields) as T;
}

const sameRecord = (old: any, next: any) =>
  old.constructor === next.constructor &&
  old.toSeq().every((value: unknown, field: string) => keep(value, next.get(field)) === value);

const isThing = (value: unknown): value is object => typeof value === 'object' && value !== null;

export const isPlainObject = (value: unknown): value is Fields =>
  isThing(value) && Object.getPrototypeOf(value) === Object.prototype;
