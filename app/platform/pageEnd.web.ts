export function onPageEnd(listener: () => void) {
  // what is begun at "pagehide" isn't written any more
  addEventListener('beforeunload', listener);
  return () => removeEventListener('beforeunload', listener);
}
