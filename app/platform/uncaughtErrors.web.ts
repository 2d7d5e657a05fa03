type Listener = (error: unknown, isFatal?: boolean) => void;

export function onUncaughtError(listener: Listener) {
  addEventListener('error', event => listener(event.error ?? event.message, false));
  addEventListener('unhandledrejection', event => listener(event.reason, false));
}
