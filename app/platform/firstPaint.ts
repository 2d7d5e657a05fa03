/** Resolves when the first screen is shown. Phones have all of the app's code from the start and needn't wait. */
export const firstPaint = Promise.resolve();
