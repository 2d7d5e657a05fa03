let leaving = false;

/**
 * The browser's back button closes a scene. A spare entry in the history gives it something to go back to; the page's
 * address never changes.
 */
export function onBackButton(handle: () => boolean): () => void {
  const spare = () => history.pushState({spare: true}, '');
  const back = () => {
    if (leaving) return;
    if (handle()) spare();
    else exitApp();
  };
  if (!history.state?.spare) spare();
  addEventListener('popstate', back);
  return () => removeEventListener('popstate', back);
}

/** Leaves the page for the one before it, where there is one. */
export function exitApp() {
  leaving = true;
  history.back();
  setTimeout(() => {
    leaving = false;
    if (!history.state?.spare) history.pushState({spare: true}, '');
  }, 500);
}
