type Listener = (error: unknown, isFatal?: boolean) => void;

/** Takes over what happens to errors that nobody caught, thrown or in a promise; the application keeps running. */
export function onUncaughtError(listener: Listener) {
  const {ErrorUtils, HermesInternal} = globalThis as any;
  ErrorUtils?.setGlobalHandler(listener);
  // left alone, rejected promises are followed only while developing
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id: number, error: unknown) => listener(error, false),
  });
}
