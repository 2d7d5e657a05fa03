/** Does nothing: only browsers delay deferred work while the page is busy. */
export const keepDeferredWorkGoing = () => undefined;
