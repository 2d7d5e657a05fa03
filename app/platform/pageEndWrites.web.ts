import {isSafari} from './isSafari';

const PREFIX = 'wexa-left:';

/**
 * In Safari, stores unwritten texts in `localStorage` when the page ends, because IndexedDB writes nothing more. The
 * next page moves them into IndexedDB with `restorePageEndWrites`. Other browsers finish the writes that have begun.
 */
export function writeAtPageEnd(unwritten: () => [key: string, text: string][]) {
  if (!isSafari) return;
  const storeUnwritten = () => {
    for (const [key, text] of unwritten()) {
      try {
        localStorage.setItem(PREFIX + key, text);
      } catch {
        // `localStorage` is full or blocked; a shorter text may still fit
      }
    }
  };
  // a frozen page reloads when the user returns, which fires `pagehide` again; by then its texts are outdated
  addEventListener('pagehide', storeUnwritten, {once: true});
}

/**
 * Passes the texts that `writeAtPageEnd` has stored to `write`, and removes them from `localStorage`. They are removed
 * even if `write` fails, because they would replace newer text later.
 */
export async function restorePageEndWrites(write: (key: string, text: string) => Promise<void>) {
  for (const name of Object.keys(localStorage).filter(each => each.startsWith(PREFIX))) {
    const text = localStorage.getItem(name);
    // another window may have moved this text in the meantime
    if (text === null) continue;
    // in other browsers the text is outdated: an older version stored it, or Chromium restored it after a crash
    if (isSafari) await write(name.slice(PREFIX.length), text).catch(() => undefined);
    localStorage.removeItem(name);
  }
}
