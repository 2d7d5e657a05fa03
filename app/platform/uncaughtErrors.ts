type Listener = (error: unknown, isFatal?: boolean) => void;

/**
 * Calls `listener` for uncaught errors and unhandled rejections, in place of the default handler. The app keeps
 * running.
 */
export function onUncaughtError(listener: Listener) {
  const {ErrorUtils, HermesInternal} = globalThis as any;
  ErrorUtils?.setGlobalHandler(listener);
  // by default, rejections are only tracked during development
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id: number, error: unknown) => listener(error, false),
  });
}
