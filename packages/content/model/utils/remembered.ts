const sameItems = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, index) => item === other[index]);

function sameParts(one: any, other: any): boolean {
  if (one === other) return true;
  if (Array.isArray(one) || Array.isArray(other)) {
    return Array.isArray(one) && Array.isArray(other) && sameItems(one, other);
  }
  const names = Object.keys(one);
  return names.length === Object.keys(other).length && names.every(name => name in other && one[name] === other[name]);
}

export interface Built<T> {
  from: readonly unknown[];
  result: T;
}

/** Builds anew only from other things than last time, and gives the last result back when the new one says the same. */
export function rebuilt<T extends object>(
  last: Built<T> | undefined,
  from: readonly unknown[],
  build: () => T,
): Built<T> {
  if (last && sameItems(last.from, from)) return last;
  const result = build();
  return {from, result: last && sameParts(last.result, result) ? last.result : result};
}

/**
 * Keeps what a selector built for a stored object, as long as that object lives. While it is built from the same things,
 * or comes out with the same parts, the selector gives the same one back.
 */
export function remembered<T extends object>() {
  const made = new WeakMap<object, Built<T>>();
  return (owner: object, from: readonly unknown[], build: () => T): T => {
    const last = made.get(owner);
    const built = rebuilt(last, from, build);
    if (built !== last) made.set(owner, built);
    return built.result;
  };
}
