/**
 * For values that are stored outside React: call `send` after each change, and pass `subscribe` to
 * `useSyncExternalStore`.
 */
export function createSignal() {
  const listeners = new Set<() => void>();
  return {
    send() {
      for (const listener of [...listeners]) listener();
    },
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
