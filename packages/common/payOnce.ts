interface Payer {
  /** Who is signed in. */
  payer: () => string | undefined;
  /** What he gives, and to whom. */
  key: string;
}

interface Payment<Answer, Gift extends {id?: string}> extends Payer {
  pay: () => Promise<Answer>;
  /** What he has given so far, the latest at least. */
  fetchGiven: () => Promise<Gift[]>;
  /** Stands in for an answer that was lost. */
  answerOf: (gift: Gift) => Answer;
  /** False where a provider has yet to take the money: `settled` ends the doubt. */
  isSettled?: (answer: Answer) => boolean;
  /** Once for all presses that one payment serves. */
  onPaid?: (answer: Answer) => void;
}

const running = new Map<string, Promise<any>>();
/** What had been given before a payment whose end nobody knows. */
const unanswered = new Map<string, (string | undefined)[]>();

/**
 * A payment can go through although its answer is lost, and whoever then hears of a failure pays again. So what has been
 * given since decides, at once or with the next press. A press while a payment runs waits for that one.
 */
export function payOnce<Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> {
  const key = keyOf(payment);
  const current = running.get(key) ?? attempt(payment).finally(() => running.delete(key));
  running.set(key, current);
  return current;
}

/** Whoever paid has been told: the next press pays anew. */
export const settled = (payment: Payer) => void unanswered.delete(keyOf(payment));

async function attempt<Answer, Gift extends {id?: string}>(payment: Payment<Answer, Gift>): Promise<Answer> {
  const {pay, fetchGiven, answerOf, isSettled, onPaid} = payment;
  const key = keyOf(payment);
  const given = await fetchGiven();
  if (keyOf(payment) !== key) throw new Error('Nobody pays for somebody else');
  const finish = (answer: Answer) => {
    if (isSettled?.(answer) ?? true) unanswered.delete(key);
    onPaid?.(answer);
    return answer;
  };
  const earlier = newIn(given, unanswered.get(key));
  if (earlier) return finish(answerOf(earlier));

  const known = given.map(({id}) => id);
  unanswered.set(key, known);
  const answer = await pay().catch(async error => {
    const gift = newIn(await fetchGiven().catch(() => []), known);
    if (!gift) throw error;
    return answerOf(gift);
  });
  return finish(answer);
}

const keyOf = ({payer, key}: Payer) => `${payer()} ${key}`;

const newIn = <Gift extends {id?: string}>(given: Gift[], known?: (string | undefined)[]) =>
  known && given.find(({id}) => !known.includes(id));
