import {isRefused} from './contract/refusals';
import {accountOf, type Begun, isHere, requireSender} from './slices';
import {together} from './together';

interface Payer {
  /** By whoever pays. */
  begun: Begun;
  /** What he gives, and to whom. */
  key: string;
}

interface Payment<Answer, Gift extends {id?: string}> extends Payer {
  pay: () => Promise<Answer>;
  /** What anybody has given so far, the newest first; past the end nothing. */
  fetchGiven: (page: number) => Promise<Gift[]>;
  /** Whether it may be what is paid now. */
  isSame: (gift: Gift) => boolean;
  /** Where the givers hear no amounts: noted down, so that what arrived doesn't pass for another payment. */
  amount?: number;
  /** Stands in for an answer that was lost; with the amount, if it was noted. */
  answerOf: (gift: Gift, amount?: number) => Answer;
  /** False where a provider has yet to take the money: `settled` ends the doubt. */
  isSettled?: (answer: Answer) => boolean;
  /** Once for all presses that one payment serves. */
  onPaid?: (answer: Answer) => void;
}

/** Where texts outlive the run, and whoever is signed in. */
interface Device {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  remove(keys: string[]): Promise<void>;
}

type Ids = (string | undefined)[];

/** A payment whose end nobody knows. */
interface Doubt {
  /** The latest that had been given before. */
  known: Ids;
  amount?: number;
}

/**
 * What the device couldn't note down or forget, so that its own word is old. Where it could, that counts: another window
 * may have changed it.
 */
const unkept = new Map<string, Doubt | undefined>();
let device: Device | undefined;
let prefix = '';

/** The application says where it notes down what may have been paid. */
export function notePayments(on: Device, under: string) {
  device = on;
  prefix = under;
}

// a full device can still pay
const trying = (work?: Promise<unknown>) => work?.catch(error => console.warn('No payment was noted', error?.name));

async function doubtOf(key: string): Promise<Doubt | undefined> {
  const text = await device?.get(prefix + key);
  if (unkept.has(key) || typeof text !== 'string') return unkept.get(key);
  const noted: Doubt | Ids = JSON.parse(text);
  // older versions noted no amount
  return Array.isArray(noted) ? {known: noted} : noted;
}

async function note(key: string, doubt: Doubt) {
  unkept.set(key, doubt);
  await trying(device?.set(prefix + key, JSON.stringify(doubt)).then(() => unkept.delete(key)));
}

async function forget(key: string) {
  unkept.set(key, undefined);
  await trying(device?.remove([prefix + key]).then(() => unkept.delete(key)));
}

/**
 * A payment can go through although its answer is lost, and whoever then hears of a failure pays again. So what has been
 * given since decides, at once or with the next press, also in another run. A press while a payment runs waits for that
 * one.
 */
export const payOnce = <Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> =>
  together(keyOf(payment), () => attempt(payment));

/** The payer has been told how it ended: the next press pays anew. */
export const settled = (payment: Payer) => forget(keyOf(payment));

async function attempt<Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> {
  const {begun, pay, fetchGiven, amount, answerOf, isSettled, onPaid} = payment;
  const key = keyOf(payment);
  const [given, before] = await Promise.all([fetchGiven(0), doubtOf(key)]);
  const earlier = before && (await findNewer(payment, before.known, given));
  // he wouldn't hear that he has paid already, so his doubt stays
  requireSender(begun);
  const finish = async (answer: Answer) => {
    if (isSettled?.(answer) ?? true) await forget(key);
    onPaid?.(answer);
    return answer;
  };
  if (earlier) return finish(answerOf(earlier, before?.amount));

  const known = given.map(({id}) => id);
  await note(key, {known, amount});
  if (!isHere(begun)) {
    await (before ? note(key, before) : forget(key));
    // also when he is back by now: nothing is noted any more
    throw new Error('The sender has left');
  }
  const answer = await pay().catch(async error => {
    if (isRefused(error)) {
      await forget(key);
      throw error;
    }
    const gift = await findNewer(payment, known).catch(() => undefined);
    if (!gift) throw error;
    return answerOf(gift, amount);
  });
  return finish(answer);
}

const keyOf = ({begun, key}: Payer) => `${accountOf(begun.state)} ${key}`;

/** What he has given since; others may have given much more. */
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
    // past the end there is nothing, or the same page again
    if (given.at(-1)?.id === last) return undefined;
    last = given.at(-1)?.id;
  }
}
