import {isSafari} from './isSafari';

const PREFIX = 'wexa-left:';

/**
 * When the page ends, stores unwritten texts in `localStorage`, because IndexedDB drops writes that are waiting. The next
 * page moves them into IndexedDB with `restorePageEndWrites`.
 */
export function writeAtPageEnd(unwritten: () => [key: string, text: string][]) {
  const storeUnwritten = ({persisted}: PageTransitionEvent) => {
    // except in Safari, a `persisted` page may resume and change its texts: those stored now would be outdated
    if (persisted && !isSafari) return;
    for (const [key, text] of unwritten()) {
      try {
        localStorage.setItem(`${PREFIX}${Date.now()}|${key}`, text);
      } catch {
        // `localStorage` is full or blocked; a shorter text may still fit
      }
    }
  };
  // a frozen page reloads when the user returns, which fires `pagehide` again; by then its texts are outdated
  addEventListener('pagehide', storeUnwritten, {once: isSafari});
}

interface Table {
  get<T>(name: string): Promise<T | undefined>;
  set(name: string, value: unknown): Promise<void>;
  update<T>(name: string, change: (value: T | undefined) => T): Promise<void>;
}

/** The key in `table` under which the names of the last restored texts are stored. */
const RESTORED = 'restored';
const MOST_RESTORED = 100;

/**
 * Moves the texts of `writeAtPageEnd` from `localStorage` into `table`. They are removed from `localStorage` even if
 * `table` can't store them, because they would replace newer text later. Chromium stores removals late, so a crash can
 * bring them back: `table` also keeps their names, and a text is restored only once.
 */
export async function restorePageEndWrites({get, set, update}: Table) {
  const names = Object.keys(localStorage).filter(each => each.startsWith(PREFIX));
  // the names contain the time, so the newest text of a key is written last
  for (const name of names.sort()) {
    const text = localStorage.getItem(name);
    // another window may have moved this text in the meantime
    if (text === null) continue;
    const [, time, key] = /^(\d+\|)?(.*)$/.exec(name.slice(PREFIX.length))!;
    const restore = async () => {
      if ((await get<string[]>(RESTORED))?.includes(name)) return;
      await set(key, text);
      await update<string[]>(RESTORED, (before = []) => [...before, name].slice(-MOST_RESTORED));
    };
    // texts without a time were stored by earlier versions of the app, and are up to date only in Safari
    if (time || isSafari) await restore().catch(() => undefined);
    localStorage.removeItem(name);
  }
}
