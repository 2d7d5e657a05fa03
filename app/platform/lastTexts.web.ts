import {isSafari} from './isSafari';

const PREFIX = 'wexa-left:';

/** Databases write nothing more for a page that ends. This storage takes it at once, and the next page brings it there. */
export function leaveAtEnd(unwritten: () => [key: string, text: string][]) {
  let hasLeft = false;
  addEventListener('pagehide', ({persisted}) => {
    // elsewhere such a page goes on, with newer words; Safari tells of its end once more when one comes back to it
    if (hasLeft || (persisted && !isSafari)) return;
    hasLeft = true;
    for (const [key, text] of unwritten()) {
      try {
        localStorage.setItem(PREFIX + key, text);
      } catch {
        // it is full, or blocked; a shorter one may fit
      }
    }
  });
}

/** What pages left so. Where it can't be written it goes all the same: later it would replace newer words. */
export async function takeLast(write: (key: string, text: string) => Promise<void>) {
  for (const name of Object.keys(localStorage).filter(each => each.startsWith(PREFIX))) {
    const text = localStorage.getItem(name);
    // another window may have been faster
    if (text === null) continue;
    await write(name.slice(PREFIX.length), text).catch(() => undefined);
    localStorage.removeItem(name);
  }
}
