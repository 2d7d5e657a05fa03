let isLeaving = false;
const handlers: (() => boolean)[] = [];

// a spare entry in the history gives the button something to go back to; the page's address never changes
const addSpare = () => history.pushState({spare: true}, '');

function back() {
  if (isLeaving) return;
  if (handlers.findLast(handle => handle())) addSpare();
  else exitApp();
}

/**
 * Calls on each press of the browser's back button, the last listener first; answering false leaves the press to those
 * before, and at last to the browser.
 */
export function onBackButton(handle: () => boolean): () => void {
  if (!handlers.length) addEventListener('popstate', back);
  if (!history.state?.spare) addSpare();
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
    if (!history.state?.spare) addSpare();
  }, 500);
}
