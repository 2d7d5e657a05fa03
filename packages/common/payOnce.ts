import {isRefused} from './contract/refusals';
import {singleFlight} from './singleFlight';
import {accountOf, isSameUser, requireSameUser, type StateAtStart} from './slices';

interface Payer {
  /** Tells who pays, and whether the payer is still signed in. */
  atStart: StateAtStart;
  /** Names what is paid for. A press with the same key doesn't pay again while the last payment's result is unknown. */
  key: string;
}

interface Payment<Answer, Gift extends {id?: string}> extends Payer {
  pay: () => Promise<Answer>;
  /** A page of what all users have given, newest first. Past the end it is empty. */
  fetchGiven: (page: number) => Promise<Gift[]>;
  /** Whether this gift may be the payment. */
  isSame: (gift: Gift) => boolean;
  /**
   * Needed if the gifts from `fetchGiven` have no amount. It is noted on the device, so that a payment that is found
   * later is reported with its own amount.
   */
  amount?: number;
  /** Makes the answer from the gift that was found, if the response was lost. `amount` is the noted one. */
  answerOf: (gift: Gift, amount?: number) => Answer;
  /** False if a payment provider has yet to take the money: the note then stays until `finishPayment` is called. */
  isSettled?: (answer: Answer) => boolean;
  /** Called once for each payment, even if several presses waited for it. */
  onPaid?: (answer: Answer) => void;
}

/** A storage that survives restarts and logouts. */
interface Device {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  remove(keys: string[]): Promise<void>;
}

type Ids = (string | undefined)[];

/** The note of a payment whose result is unknown. */
interface PendingPayment {
  /** The ids of the newest gifts before the payment: gifts that come before them in the list are newer. */
  known: Ids;
  amount?: number;
}

/**
 * Notes that couldn't be written to the device or removed from it, so that its copy is outdated. All others are read
 * from the device, because another window may have changed them.
 */
const unsavedPayments = new Map<string, PendingPayment | undefined>();
let device: Device | undefined;
let prefix = '';

/** Sets where payments are noted. */
export function configurePayments(on: Device, under: string) {
  device = on;
  prefix = under;
}

// if the storage is full, the payment goes on without a note
const trying = (work?: Promise<unknown>) => work?.catch(error => console.warn('No payment was noted', error?.name));

async function pendingPaymentOf(key: string): Promise<PendingPayment | undefined> {
  const text = await device?.get(prefix + key);
  if (unsavedPayments.has(key) || typeof text !== 'string') return unsavedPayments.get(key);
  const noted: PendingPayment | Ids = JSON.parse(text);
  // older versions noted no amount
  return Array.isArray(noted) ? {known: noted} : noted;
}

async function savePendingPayment(key: string, doubt: PendingPayment) {
  unsavedPayments.set(key, doubt);
  await trying(device?.set(prefix + key, JSON.stringify(doubt)).then(() => unsavedPayments.delete(key)));
}

async function removePendingPayment(key: string) {
  unsavedPayments.set(key, undefined);
  await trying(device?.remove([prefix + key]).then(() => unsavedPayments.delete(key)));
}

/**
 * A payment can succeed although its response is lost; the user then sees a failure and would pay again. So the payment
 * is looked for among the gifts, at once or at the next press, even after a restart. A press during a running payment
 * waits for that one.
 */
export const payOnce = <Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> =>
  singleFlight(keyOf(payment), () => attempt(payment));

/** Ends a payment whose result the payer knows: the next press is a new payment. */
export const finishPayment = (payment: Payer) => removePendingPayment(keyOf(payment));

async function attempt<Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> {
  const {atStart, pay, fetchGiven, amount, answerOf, isSettled, onPaid} = payment;
  const key = keyOf(payment);
  const [given, before] = await Promise.all([fetchGiven(0), pendingPaymentOf(key)]);
  const earlier = before && (await findNewer(payment, before.known, given));
  // fail if the payer has signed out: the note then stays, and his next press finds the payment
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
    // fail even if the payer has signed in again meanwhile: without the note, a lost response could lead to a second
    // payment
    throw new Error('The sender has left');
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

const keyOf = ({atStart, key}: Payer) => `${accountOf(atStart.state)} ${key}`;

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
    // past the end comes an empty page, or the last one again
    if (given.at(-1)?.id === last) return undefined;
    last = given.at(-1)?.id;
  }
}
