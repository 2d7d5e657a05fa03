/** Settles when something shows. A phone has all of the application's code at once and needn't wait. */
export const firstPaint = Promise.resolve();
