import {isBrowser} from './os';

const PAUSE = 2000;
let usedAt = 0;

export const noteUse = () => {
  usedAt = Date.now();
};

// phones have no such events: there the frame around the scenes notes each touch, and the drafts what is typed
const EVENTS = isBrowser ? ['pointerdown', 'touchmove', 'wheel', 'keydown'] : [];
for (const event of EVENTS) addEventListener(event, noteUse, {capture: true, passive: true});

/** Somebody scrolls or types: what takes a moment and can wait would be felt. */
export const isInUse = () => Date.now() - usedAt < PAUSE;
