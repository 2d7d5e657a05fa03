/** Every browser of an iPhone is one. A program without a page names no vendor. */
export const isSafari = !!globalThis.navigator?.vendor?.startsWith('Apple');
