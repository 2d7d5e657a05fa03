import {isSafari} from './isSafari';

let isLeaving = false;
const handlers: (() => boolean)[] = [];

const isAtSpare = () => Boolean(history.state?.spare);
const push = () => isAtSpare() || history.pushState({spare: true}, '');

// a spare entry in the history gives the button something to go back to; the page's address never changes
// Safari's button passes over an entry that was added without a press, and over the page before it
const addSpare = () => (isSafari ? addEventListener('click', push, {capture: true, once: true}) : push());
// a press in a frame, as on a picture in an article, fires no click here, only the message that the frame sends;
// Safari before 16.4 has no `userActivation`
if (isSafari) addEventListener('message', () => navigator.userActivation?.isActive && push());

function back() {
  if (isLeaving || isAtSpare()) return;
  const isHandled = handlers.findLast(handle => handle());
  if (!isHandled) exitApp();
  // one of them may have left
  else if (!isLeaving) isSafari ? history.forward() : addSpare();
}

/**
 * Calls on each press of the browser's back button, the last listener first; answering false leaves the press to those
 * before, and at last to the browser.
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

/** Leaves the page for the one before it, where there is one. */
export function exitApp() {
  isLeaving = true;
  history.back();
  setTimeout(() => {
    isLeaving = false;
    addSpare();
  }, 500);
}
