import {isRefused, REFUSALS} from './contract/refusals';
import {timeOf} from './dateFormat';
import {requireSameUser, type StateAtStart} from './slices';

/** For everything that was sent and got no response, the time of the first try. The backend may have received it. */
const unansweredRequests = new Map<string, number>();

/** In milliseconds. If the clocks of device and backend differ by more, something may be sent twice. */
const CLOCK_SKEW = 60_000;
const NO_RESPONSE = -1;

export type IsRecent = (time?: string | number) => boolean;

/**
 * Sends something that should arrive once, such as a comment. If an earlier try got no response, `find` looks for it at
 * the backend first. `find` should accept only a match that is equal in every part and new to this device, since
 * sending twice is better than not at all. If a part is missing, `find` returns a function that sends it. Fails if the
 * sender has signed out meanwhile.
 */
export async function sendOnce<A>(
  atStart: StateAtStart,
  said: object,
  send: () => Promise<A>,
  find: (isRecent: IsRecent) => Promise<A | (() => Promise<A>) | undefined>,
): Promise<A> {
  const key = JSON.stringify(said);
  const before = unansweredRequests.get(key);
  const sentAt = before ?? Date.now();
  let found = before && (await find(time => timeOf(time) > sentAt - CLOCK_SKEW).catch(rethrowIfNoResponse));
  requireSameUser(atStart);
  if (found instanceof Function) {
    found = await found().catch(rethrowIfNoResponse);
    requireSameUser(atStart);
  }
  try {
    const answer = found || (await send());
    unansweredRequests.delete(key);
    return answer;
  } catch (error: any) {
    // a refused request has changed nothing, so the next try needn't look for it
    if (isRefused(error)) unansweredRequests.delete(key);
    else unansweredRequests.set(key, sentAt);
    throw error;
  }
}

/**
 * For `catch`: rethrows if there was no response, since nobody knows then what has arrived. Other errors are ignored.
 */
export function rethrowIfNoResponse(error: any): undefined {
  if (error?.code === NO_RESPONSE) throw error;
}

const GONE: unknown[] = [101, REFUSALS.groupGone, REFUSALS.feedDeleted, REFUSALS.corpusGone];

/** Takes "not found" for success: an earlier try may have deleted the object although its response was lost. */
export const deleteOnce = <A>(deletion: Promise<A>): Promise<A | undefined> =>
  deletion.catch(error => {
    if (!GONE.includes(error?.code)) throw error;
    return undefined;
  });
