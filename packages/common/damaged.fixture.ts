const OTHERS = [null, {a: 1}, ['x'], 'x', 7, true];

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

/** Yields copies of a value with one part, at any depth, of a wrong type; in lists only the first entry changes. */
export function* damagedCopies(value: any): Generator<any> {
  yield* OTHERS.filter(other => kindOf(other) !== kindOf(value));
  if (!value || typeof value !== 'object') return;
  const names = Array.isArray(value) ? Object.keys(value).slice(0, 1) : Object.keys(value);
  for (const name of names) {
    for (const part of damagedCopies(value[name])) {
      yield Array.isArray(value) ? [part, ...value.slice(1)] : {...value, [name]: part};
    }
  }
}

/**
 * Finds the first part of `value` whose type differs from the same part of `good`, and returns its path and value.
 * Missing parts are accepted.
 */
export function typeMismatch(value: any, good: any, skipped: string[] = [], path = ''): string | undefined {
  if ((value ?? undefined) === undefined || (good ?? undefined) === undefined) return undefined;
  if (kindOf(value) !== kindOf(good)) return `${path}: ${JSON.stringify(value)}`;
  if (typeof value !== 'object') return undefined;
  const names = Object.keys(value).filter(name => !skipped.includes(name));
  const partOf = (name: string) => (Array.isArray(good) ? good[0] : good[name]);
  return names.map(name => typeMismatch(value[name], partOf(name), skipped, `${path}.${name}`)).find(Boolean);
}
