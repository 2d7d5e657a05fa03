import {captureState} from '@/app/services/currentStore';
import {isRefused} from '@/packages/common/contract/refusals';
import {isSameUser} from '@/packages/common/slices';

/** Milliseconds before each further try. */
const PAUSES = [1000, 5000, 30_000];

/**
 * Enters the invite code of a user who has just registered. If there is no response, resolves with undefined and sends
 * the code again in the background: the page closes, so the user wouldn't learn that he isn't in his class.
 */
export async function enterNewcomersCode<R extends {code?: number}>(
  enter: () => Promise<R>,
  tries = 0,
): Promise<R | undefined> {
  const atStart = captureState();
  const result = await enter();
  // the actions resolve with their errors
  const isLost = result instanceof Error && !isRefused(result);
  if (!isLost || tries === PAUSES.length) return result;
  // the next user must not get into the class
  setTimeout(() => isSameUser(atStart) && enterNewcomersCode(enter, tries + 1), PAUSES[tries]);
  return undefined;
}
