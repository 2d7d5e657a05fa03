import {isRefused} from './contract/refusals';
import {rethrowIfNoResponse} from './sendOnce';
import {withTimeout} from './withTimeout';

/** Milliseconds after which a request without a response is probably lost. */
const PROBABLY_LOST = 10_000;

/**
 * Repeats a read-only request once if it gets no response. If both time out, this fails when the first one does.
 */
export async function readAgainIfLost<A>(read: () => Promise<A>): Promise<A> {
  const first = read();
  const hasFailed = first.catch(rethrowIfNoResponse).then(
    () => false,
    () => true,
  );
  const isLost = await withTimeout(hasFailed, PROBABLY_LOST);
  if (isLost === false) return first;
  const second = read();
  // a refusal is a result, too, for instance if the article was deleted
  return isLost ? second : Promise.race([first, second.catch(error => (isRefused(error) ? second : first))]);
}
