const LONGEST_WAIT = 1000;

export let tellFirstPaint: () => void;

/** Settles when the first screen shows: what loads before that holds it back. */
export const firstPaint = new Promise<void>(resolve => {
  tellFirstPaint = resolve;
  setTimeout(resolve, LONGEST_WAIT);
});
