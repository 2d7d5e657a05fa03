/** Only browsers need this. */
export const keepDeferredWorkGoing = () => undefined;
