const running = new Map<string, Promise<any>>();

/** Whoever asks for the same while it is under way waits for that, and hears how it ended. */
export function together<A>(key: string, work: () => Promise<A>): Promise<A> {
  const current = running.get(key) ?? work().finally(() => running.delete(key));
  running.set(key, current);
  return current;
}
