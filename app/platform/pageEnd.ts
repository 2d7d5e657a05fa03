const stop = () => {};

/**
 * Calls `listener` before the browser closes or reloads the page. Phones don't need this: there the app goes to the
 * background first.
 */
export const onPageEnd = (_listener: () => void) => stop;
