import {library} from './cloud/library';
import {ERROR_CODES, isRefused} from './contract/refusals';
import {timeOf} from './dateFormat';
import {requireSameUser, type StateAtStart} from './slices';

/** The time of the first try for each request that got no response. The backend may have received the request. */
const unansweredRequests = new Map<string, number>();

/** Tolerated difference between the clocks of the backend's servers, in milliseconds. */
const CLOCK_SKEW = 60_000;
const NO_RESPONSE = -1;

export type IsRecent = (time?: string | number) => boolean;

/**
 * Sends something that should arrive once, such as a comment. If a try gets no response, `find` looks for its result at
 * the backend, at once and before the next try, and returns only an exact match that is new to this device: a duplicate
 * is better than a lost comment. If only a part has arrived, `find` returns a function that sends the rest. Fails if the
 * sender has signed out before `find` ends.
 */
export async function sendOnce<A>(
  atStart: StateAtStart,
  content: object,
  send: () => Promise<A>,
  find: (isRecent: IsRecent) => Promise<A | (() => Promise<A>) | undefined>,
): Promise<A> {
  const key = JSON.stringify(content);
  const before = unansweredRequests.get(key);
  const sentAt = before ?? Date.now();
  async function findAndComplete() {
    const {Cloud} = await library();
    const backendTime = timeOf(await Cloud.getServerDate().catch(rethrowIfNoResponse)) || Date.now();
    requireSameUser(atStart);
    // the device's clock may be wrong, so it only measures the time since the first try
    const firstTry = backendTime - (Date.now() - sentAt);
    let found = await find(time => timeOf(time) > firstTry - CLOCK_SKEW).catch(rethrowIfNoResponse);
    requireSameUser(atStart);
    if (found instanceof Function) {
      found = await found().catch(rethrowIfNoResponse);
      requireSameUser(atStart);
    }
    return found;
  }
  let answer = before && (await findAndComplete());
  try {
    answer ||= await send();
  } catch (error: any) {
    unansweredRequests.set(key, sentAt);
    // a refused request has changed nothing, so there is no result to find
    if (isRefused(error)) unansweredRequests.delete(key);
    else answer = await findAndComplete().catch(() => undefined);
    if (!answer) throw error;
  }
  unansweredRequests.delete(key);
  return answer;
}

/**
 * For `catch`: rethrows the error if there was no response, because the backend may have received the request. Ignores
 * other errors.
 */
export function rethrowIfNoResponse(error: any): undefined {
  if (error?.code === NO_RESPONSE) throw error;
}

const NOT_FOUND_CODES: unknown[] = [101, ERROR_CODES.groupGone, ERROR_CODES.feedDeleted, ERROR_CODES.corpusGone];

/** Treats "not found" as success: an earlier try may have deleted the object although its response was lost. */
export const deleteOnce = <A>(deletion: Promise<A>): Promise<A | undefined> =>
  deletion.catch(error => {
    if (!NOT_FOUND_CODES.includes(error?.code)) throw error;
    return undefined;
  });
