import type {UseStore} from 'idb-keyval';
import {isSafari} from './isSafari';

/** The database transactions that haven't ended yet. */
const begun = new Set<IDBTransaction>();
let hasEnded = false;

/**
 * Safari freezes a page that the user leaves, and may resume it later. Its unfinished transactions would block the
 * database for later pages, and a user who has signed out since would reappear. So the transactions are aborted, and a
 * resumed page reloads.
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

/** Wraps a store so that a page that was left no longer uses the store: a newer page may have written there. */
export const rejectAfterPageEnd =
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
