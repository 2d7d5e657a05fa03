/** iPhones only send "pagehide". Other browsers still finish a write that begins at "beforeunload". */
const ENDS = ['beforeunload', 'pagehide'];

export function onPageEnd(listener: () => void) {
  // as a capturing listener, it runs before `writeAtPageEnd` collects the unwritten texts
  for (const end of ENDS) addEventListener(end, listener, true);
  return () => {
    for (const end of ENDS) removeEventListener(end, listener, true);
  };
}
