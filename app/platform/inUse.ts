import {isBrowser} from './os';

const PAUSE = 2000;
const AGAIN = 300;
let usedAt = 0;

export const noteUse = () => {
  usedAt = Date.now();
};

// phones have no such events: there the frame around the scenes notes each touch, and the drafts what is typed
const EVENTS = isBrowser ? ['pointerdown', 'touchmove', 'wheel', 'keydown'] : [];
for (const event of EVENTS) addEventListener(event, noteUse, {capture: true, passive: true});

/** Somebody scrolls or types: what takes a moment and can wait would be felt. */
export const isInUse = () => Date.now() - usedAt < PAUSE;

/** Settles when nobody scrolls or types any more, or when that takes too long for who waits. */
export async function untilQuiet(patience: number) {
  const end = Date.now() + patience;
  while (isInUse() && Date.now() < end) await new Promise(resolve => setTimeout(resolve, AGAIN));
}
