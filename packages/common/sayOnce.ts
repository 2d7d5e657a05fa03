import {isRefused, REFUSALS} from './contract/refusals';
import {timeOf} from './dateFormat';
import {type Begun, requireSender} from './slices';

/** When something was first sent that nobody answered; it may have arrived or not. */
const unanswered = new Map<string, number>();

/** The clocks of the device and of the backend may differ a little. Where they differ more, it is said twice. */
const SKEW = 60_000;
const NO_ANSWER = -1;

export type IsRecent = (time?: string | number) => boolean;

/**
 * What may have arrived although its answer was lost is looked for before it goes out again. Better say it twice than
 * never: only what is new to this device and the same in everything counts as found. Where something else may differ,
 * `find` answers how to send that after it. Who has left by then says nothing.
 */
export async function sayOnce<A>(
  begun: Begun,
  said: object,
  send: () => Promise<A>,
  find: (isRecent: IsRecent) => Promise<A | (() => Promise<A>) | undefined>,
): Promise<A> {
  const key = JSON.stringify(said);
  const before = unanswered.get(key);
  const sentAt = before ?? Date.now();
  let found = before && (await find(time => timeOf(time) > sentAt - SKEW).catch(unlessSilent));
  requireSender(begun);
  if (found instanceof Function) {
    found = await found().catch(unlessSilent);
    requireSender(begun);
  }
  try {
    const answer = found || (await send());
    unanswered.delete(key);
    return answer;
  } catch (error: any) {
    // a refusal is an answer too
    if (isRefused(error)) unanswered.delete(key);
    else unanswered.set(key, sentAt);
    throw error;
  }
}

/** What can't be found or completed is said anew; without an answer nobody knows. */
export function unlessSilent(error: any): undefined {
  if (error?.code === NO_ANSWER) throw error;
}

const GONE: unknown[] = [101, REFUSALS.groupGone, REFUSALS.feedDeleted, REFUSALS.corpusGone];

/** What is gone already is as good as deleted: an earlier try may have done it although its answer was lost. */
export const deleteOnce = <A>(deletion: Promise<A>): Promise<A | undefined> =>
  deletion.catch(error => {
    if (!GONE.includes(error?.code)) throw error;
    return undefined;
  });
