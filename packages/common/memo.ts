/** What a mounted view remembers of the state, to build again only what changed. */
export interface Memo {
  get(key: string): any;
  set(key: string, value: unknown): unknown;
  has(key: string): boolean;
}

/** Holds the entries used last. */
export function createMemo(capacity = 500): Memo {
  const entries = new Map<string, unknown>();
  const store = (key: string, value: unknown) => {
    entries.delete(key);
    entries.set(key, value);
    if (entries.size > capacity) entries.delete(entries.keys().next().value!);
    return value;
  };
  return {
    get: key => (entries.has(key) ? store(key, entries.get(key)) : undefined),
    set: store,
    has: key => entries.has(key),
  };
}
