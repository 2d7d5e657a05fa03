import type {UseStore} from 'idb-keyval';
import {isSafari} from './isSafari';

/** The database transactions that haven't ended yet. */
const begun = new Set<IDBTransaction>();
let hasEnded = false;

/**
 * Safari freezes a page that the user leaves, and may resume it later. Until then, its unfinished transactions would
 * block the database for other pages, so they are aborted. A resumed page reloads, because the user may have signed out
 * since.
 */
function end({persisted}: PageTransitionEvent) {
  if (!persisted) return;
  hasEnded = true;
  // hidden now, because a resumed page would show its old content for a moment before it reloads
  document.documentElement.hidden = true;
  for (const transaction of begun) {
    try {
      transaction.abort();
    } catch {
      // the transaction is already ending
    }
  }
}

if (isSafari) {
  addEventListener('pagehide', end);
  addEventListener('pageshow', ({persisted}) => persisted && location.reload());
}

const never = new Promise<never>(() => {});

/**
 * Returns a store whose calls never settle once the user has left the page: a newer page may have changed the database
 * since.
 */
export const suspendAfterPageEnd =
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
        // never settle, because callers would take the aborted transaction for a failure
        if (hasEnded) await never;
      }
    });
