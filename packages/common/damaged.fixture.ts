const OTHERS = [null, {a: 1}, ['x'], 'x', 7, true];

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

/** A value with one thing of another type in it, at any place; of a list the first entry stands for all. */
export function* damaged(value: any): Generator<any> {
  yield* OTHERS.filter(other => kindOf(other) !== kindOf(value));
  if (!value || typeof value !== 'object') return;
  const names = Array.isArray(value) ? Object.keys(value).slice(0, 1) : Object.keys(value);
  for (const name of names) {
    for (const part of damaged(value[name])) {
      yield Array.isArray(value) ? [part, ...value.slice(1)] : {...value, [name]: part};
    }
  }
}

/** Where a value holds another type than a good one does; what is absent fits. */
export function misfit(value: any, good: any, skipped: string[] = [], path = ''): string | undefined {
  if ((value ?? undefined) === undefined || (good ?? undefined) === undefined) return undefined;
  if (kindOf(value) !== kindOf(good)) return `${path}: ${JSON.stringify(value)}`;
  if (typeof value !== 'object') return undefined;
  const names = Object.keys(value).filter(name => !skipped.includes(name));
  const partOf = (name: string) => (Array.isArray(good) ? good[0] : good[name]);
  return names.map(name => misfit(value[name], partOf(name), skipped, `${path}.${name}`)).find(Boolean);
}
