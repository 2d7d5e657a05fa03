import {isRefused} from './contract/refusals';
import {singleFlight} from './singleFlight';
import {accountIdOf, isSameUser, requireSameUser, type StateAtStart} from './slices';

interface Payer {
  /** Tells who pays, and whether the payer is still signed in. */
  atStart: StateAtStart;
  /** Names what is paid for. A press with the same key doesn't pay again while the last payment's result is unknown. */
  key: string;
}

interface Payment<Answer, Gift extends {id?: string}> extends Payer {
  pay: () => Promise<Answer>;
  /**
   * Fetches one page, newest first, of the backend's list in which the payment appears. Other users' gifts may be in
   * it, too.
   */
  fetchGiven: (page: number) => Promise<Gift[]>;
  /** Whether this gift may come from this payment. */
  isSame: (gift: Gift) => boolean;
  /**
   * Only needed if the gifts from `fetchGiven` have no amount. The device saves it, so that a payment that is found
   * later is reported with its own amount.
   */
  amount?: number;
  /** Replaces a lost response by one made from the gift that was found. `amount` is the saved one. */
  answerOf: (gift: Gift, amount?: number) => Answer;
  /** False if a payment provider has yet to take the money: the payment stays pending until `finishPayment`. */
  isSettled?: (answer: Answer) => boolean;
  /** Called once for each payment, even if several presses waited for it. */
  onPaid?: (answer: Answer) => void;
}

/** A storage that survives restarts and sign-outs. */
interface Device {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  remove(keys: string[]): Promise<void>;
}

type Ids = (string | undefined)[];

/** What the device saves about a payment whose result is unknown. */
interface PendingPayment {
  /** The ids of the newest gifts before the payment: gifts that come before them in the list are newer. */
  known: Ids;
  amount?: number;
}

/**
 * Pending payments whose latest change isn't on the device, for instance because its storage is full; undefined for a
 * removed one. All others are read from the device, because another window may have changed them.
 */
const unsavedPayments = new Map<string, PendingPayment | undefined>();
let device: Device | undefined;
let prefix = '';

/** Sets the storage for pending payments and the prefix of their keys. */
export function configurePayments(storage: Device, keyPrefix: string) {
  device = storage;
  prefix = keyPrefix;
}

// a full storage must not prevent the payment
const ignoreStorageError = (work?: Promise<unknown>) =>
  work?.catch(error => console.warn('A pending payment was not saved or removed', error?.name));

async function pendingPaymentOf(key: string): Promise<PendingPayment | undefined> {
  const text = await device?.get(prefix + key);
  if (unsavedPayments.has(key) || typeof text !== 'string') return unsavedPayments.get(key);
  const saved: PendingPayment | Ids = JSON.parse(text);
  // older versions of the app saved only the ids
  return Array.isArray(saved) ? {known: saved} : saved;
}

async function savePendingPayment(key: string, pending: PendingPayment) {
  unsavedPayments.set(key, pending);
  await ignoreStorageError(device?.set(prefix + key, JSON.stringify(pending)).then(() => unsavedPayments.delete(key)));
}

async function removePendingPayment(key: string) {
  unsavedPayments.set(key, undefined);
  await ignoreStorageError(device?.remove([prefix + key]).then(() => unsavedPayments.delete(key)));
}

/**
 * Pays only once, even if the response is lost and the user presses again. A payment without a response is looked for
 * in the list of `fetchGiven`, at once and before the next payment, even after a restart. A press during a running
 * payment waits for its result.
 */
export const payOnce = <Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> =>
  singleFlight(keyOf(payment), () => attempt(payment));

/** Marks a payment as finished, so that the next press starts a new one. */
export const finishPayment = (payment: Payer) => removePendingPayment(keyOf(payment));

async function attempt<Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> {
  const {atStart, pay, fetchGiven, amount, answerOf, isSettled, onPaid} = payment;
  const key = keyOf(payment);
  const [given, before] = await Promise.all([fetchGiven(0), pendingPaymentOf(key)]);
  const earlier = before && (await findNewer(payment, before.known, given));
  // fail if the payer has signed out: the payment stays pending, and his next press finds it
  requireSameUser(atStart);
  const finish = async (answer: Answer) => {
    if (isSettled?.(answer) ?? true) await removePendingPayment(key);
    onPaid?.(answer);
    return answer;
  };
  if (earlier) return finish(answerOf(earlier, before?.amount));

  const known = given.map(({id}) => id);
  await savePendingPayment(key, {known, amount});
  if (!isSameUser(atStart)) {
    await (before ? savePendingPayment(key, before) : removePendingPayment(key));
    // fail even if the payer has signed in again: the payment is no longer saved as pending, so after a lost
    // response the next press would pay again
    throw new Error('The payer has signed out');
  }
  const answer = await pay().catch(async error => {
    if (isRefused(error)) {
      await removePendingPayment(key);
      throw error;
    }
    const gift = await findNewer(payment, known).catch(() => undefined);
    if (!gift) throw error;
    return answerOf(gift, amount);
  });
  return finish(answer);
}

const keyOf = ({atStart, key}: Payer) => `${accountIdOf(atStart.state)} ${key}`;

/** The payer's gift among those newer than `known`; newer gifts of others may fill several pages. */
async function findNewer<Gift extends {id?: string}>(
  {fetchGiven, isSame}: Pick<Payment<unknown, Gift>, 'fetchGiven' | 'isSame'>,
  known: Ids,
  first?: Gift[],
): Promise<Gift | undefined> {
  let last: string | undefined;
  for (let page = 0; ; page += 1) {
    const given = (page === 0 && first) || (await fetchGiven(page));
    for (const gift of given) {
      if (known.includes(gift.id)) return undefined;
      if (isSame(gift)) return gift;
    }
    // past the end, the backend returns an empty page or repeats the last one
    if (given.at(-1)?.id === last) return undefined;
    last = given.at(-1)?.id;
  }
}
