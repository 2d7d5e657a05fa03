/** The browser has no native splash screen. */
export const hideSplash = () => undefined;
