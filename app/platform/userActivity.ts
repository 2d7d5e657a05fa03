import {isBrowser} from './os';

const PAUSE = 2000;
const CHECK_INTERVAL = 300;
let lastActiveAt = 0;

export const markUserActive = () => {
  lastActiveAt = Date.now();
};

// phones have no such events: there `PressGuard` reports touches, and `draftStorage` reports typing
const EVENTS = isBrowser ? ['pointerdown', 'touchmove', 'wheel', 'keydown'] : [];
for (const event of EVENTS) addEventListener(event, markUserActive, {capture: true, passive: true});

/** Whether the user is scrolling or typing. Work that can wait would cause a noticeable delay now. */
export const isUserActive = () => Date.now() - lastActiveAt < PAUSE;

/** Resolves when the user has stopped scrolling and typing, or after `patience` milliseconds. */
export async function untilUserIdle(patience: number) {
  const end = Date.now() + patience;
  while (isUserActive() && Date.now() < end) await new Promise(resolve => setTimeout(resolve, CHECK_INTERVAL));
}
