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
    // What only moved is itself already; the others are compared with what stood in their place.
    const [before, after] = [new Set(old), new Set(next)];
    const isMove = (item: unknown, index: number) => before.has(item) || after.has(old[index]);
    const items = next.map((item, index) => (isMove(item, index) ? item : keep(old[index], item)));
    return oneWith(items, old, next) as T;
  }
  if (!isPlainObject(old) || !isPlainObject(next)) return next;
  const fields = Object.fromEntries(Object.entries(next).map(([name, value]) => [name, keep(old[name], value)]));
  return oneWith(fields, old, next) as T;
}

/** The first of the things that has just these parts; else the parts make a new one. */
const oneWith = (parts: object, ...things: object[]): object => things.find(thing => hasParts(thing, parts)) ?? parts;

function hasParts(thing: any, parts: any): boolean {
  const names = Object.keys(parts);
  return (
    names.length === Object.keys(thing).length && names.every(name => name in thing && thing[name] === parts[name])
  );
}

const sameRecord = (old: any, next: any) =>
  old.constructor === next.constructor &&
  old.toSeq().every((value: unknown, field: string) => keep(value, next.get(field)) === value);

const isThing = (value: unknown): value is object => typeof value === 'object' && value !== null;

export const isPlainObject = (value: unknown): value is Fields =>
  isThing(value) && Object.getPrototypeOf(value) === Object.prototype;
