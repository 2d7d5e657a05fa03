const running = new Map<string, Promise<any>>();

/** Equal calls at the same time share one run: while `work` runs for a key, further calls get its promise. */
export function singleFlight<A>(key: string, work: () => Promise<A>): Promise<A> {
  const current = running.get(key) ?? work().finally(() => running.delete(key));
  running.set(key, current);
  return current;
}
