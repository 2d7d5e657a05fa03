import type {UseStore} from 'idb-keyval';
import {isSafari} from './isSafari';

/** What has begun in the databases. */
const begun = new Set<IDBTransaction>();
let hasEnded = false;

/**
 * Safari freezes a page that was left, and goes on with it when one comes back: what it had begun in a database would shut
 * out every page after it, and whoever signed out since would be there again. So it ends here, and a new one takes its place.
 */
function end({persisted}: PageTransitionEvent) {
  if (!persisted) return;
  hasEnded = true;
  // now, or what stood here would show for a moment
  document.documentElement.hidden = true;
  for (const transaction of begun) {
    try {
      transaction.abort();
    } catch {
      // it is ending by itself
    }
  }
}

if (isSafari) {
  addEventListener('pagehide', end);
  addEventListener('pageshow', ({persisted}) => persisted && location.reload());
}

const never = new Promise<never>(() => {});

/** Once the page has ended nothing of it reaches the store: a newer one may have written there. */
export const untilLeft =
  (store: UseStore): UseStore =>
  (mode, use) =>
    store(mode, async table => {
      const {transaction} = table;
      if (hasEnded) {
        transaction.abort();
        return never;
      }
      begun.add(transaction);
      try {
        return await use(table);
      } finally {
        begun.delete(transaction);
        // whoever waits would take what was broken off here for refused
        if (hasEnded) await never;
      }
    });
