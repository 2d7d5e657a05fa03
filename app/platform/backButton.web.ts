import {isSafari} from './isSafari';

let isLeaving = false;
const handlers: (() => boolean)[] = [];

const isAtSpare = () => Boolean(history.state?.spare);
const push = () => isAtSpare() || history.pushState({spare: true}, '');

// Adds a history entry, because the browser's back button only reaches the app if there is one to go back to. Safari
// skips entries that were added without a user's click, so there the next click adds it.
const addSpare = () => (isSafari ? addEventListener('click', push, {capture: true, once: true}) : push());
// This page gets no event for a click inside a frame, such as on an article's picture. But the frame then sends a
// message, and `userActivation` (missing before Safari 16.4) shows whether the user has just clicked.
if (isSafari) addEventListener('message', () => navigator.userActivation?.isActive && push());

function back() {
  if (isLeaving || isAtSpare()) return;
  const isHandled = handlers.findLast(handle => handle());
  if (!isHandled) exitApp();
  // the handler may have called `exitApp`
  else if (!isLeaving) isSafari ? history.forward() : addSpare();
}

/**
 * Calls `handle` on each press of the browser's back button, the newest handler first. If it returns false, the earlier
 * ones are called, and at last the browser leaves the page. Returns a function that removes `handle`.
 */
export function onBackButton(handle: () => boolean): () => void {
  if (!handlers.length) addEventListener('popstate', back);
  addSpare();
  handlers.push(handle);
  return () => {
    handlers.splice(handlers.indexOf(handle), 1);
    if (!handlers.length) removeEventListener('popstate', back);
  };
}

/** Goes back to the page before the app, if there is one. */
export function exitApp() {
  isLeaving = true;
  history.back();
  setTimeout(() => {
    isLeaving = false;
    addSpare();
  }, 500);
}
