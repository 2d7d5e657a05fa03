import {isSafari} from './isSafari';

const PREFIX = 'wexa-left:';

/**
 * In Safari, IndexedDB writes nothing more once a page ends, but `localStorage` stores at once: the next page moves
 * these texts into IndexedDB with `restorePageEndWrites`. Other browsers finish what IndexedDB has begun.
 */
export function writeAtPageEnd(unwritten: () => [key: string, text: string][]) {
  if (!isSafari) return;
  const leave = () => {
    for (const [key, text] of unwritten()) {
      try {
        localStorage.setItem(PREFIX + key, text);
      } catch {
        // `localStorage` is full or blocked; a shorter text may still fit
      }
    }
  };
  // a frozen page reloads when the user returns, which fires `pagehide` again; by then its texts are outdated
  addEventListener('pagehide', leave, {once: true});
}

/**
 * Stores what `writeAtPageEnd` left, and removes it from `localStorage` even if that fails: later it would replace
 * newer text. Older versions left such items in all browsers, and Chromium can restore removed ones after a crash:
 * outside Safari they are only removed.
 */
export async function restorePageEndWrites(write: (key: string, text: string) => Promise<void>) {
  for (const name of Object.keys(localStorage).filter(each => each.startsWith(PREFIX))) {
    const text = localStorage.getItem(name);
    // another window may have taken this text meanwhile
    if (text === null) continue;
    if (isSafari) await write(name.slice(PREFIX.length), text).catch(() => undefined);
    localStorage.removeItem(name);
  }
}
