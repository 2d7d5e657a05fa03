/** Phones see to it themselves. */
export const keepDeferredWorkGoing = () => undefined;
