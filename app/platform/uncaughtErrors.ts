type Listener = (error: unknown, isFatal?: boolean) => void;

/** Takes over what happens to errors that nobody caught; the application keeps running. */
export function onUncaughtError(listener: Listener) {
  (globalThis as any).ErrorUtils?.setGlobalHandler(listener);
}
