/** iPhones tell of the second alone; others still write what is begun at the first. */
const ENDS = ['beforeunload', 'pagehide'];

export function onPageEnd(listener: () => void) {
  // before what is left is gathered
  for (const end of ENDS) addEventListener(end, listener, true);
  return () => {
    for (const end of ENDS) removeEventListener(end, listener, true);
  };
}
