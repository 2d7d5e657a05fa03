const stop = () => {};

/** Calls before the browser throws the page away, by a reload, say. Phones tell of that by going to the background. */
export const onPageEnd = (_listener: () => void) => stop;
