const LONGEST_WAIT = 1000;

export let reportFirstPaint: () => void;

/**
 * Resolves when the first screen is shown, or after a second. Code that the first screen doesn't need waits for this
 * promise, so that loading it doesn't delay the screen.
 */
export const firstPaint = new Promise<void>(resolve => {
  reportFirstPaint = resolve;
  setTimeout(resolve, LONGEST_WAIT);
});
