const LONGEST_WAIT = 1000;

export let reportFirstPaint: () => void;

/** Resolves when the first screen is shown. Whatever loads earlier delays that screen. */
export const firstPaint = new Promise<void>(resolve => {
  reportFirstPaint = resolve;
  setTimeout(resolve, LONGEST_WAIT);
});
