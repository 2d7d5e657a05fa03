import {captureState} from '@/app/services/currentStore';
import {isRefused} from '@/packages/common/contract/refusals';
import {isSameUser} from '@/packages/common/slices';

/**
 * Redeems the invite code of a user who has just registered. If there is no response, resolves with undefined and sends
 * the code again in the background, after longer and longer pauses: the page closes, so the user wouldn't learn that he
 * isn't in his class.
 */
export async function redeemInviteCode<R extends {code?: number}>(
  redeem: () => Promise<R>,
  pause = 1000,
): Promise<R | undefined> {
  const atStart = captureState();
  const result = await redeem();
  // the actions resolve with their errors
  if (!(result instanceof Error) || isRefused(result)) return result;
  // the next user must not get into the class
  setTimeout(() => isSameUser(atStart) && redeemInviteCode(redeem, pause * 3), pause);
  return undefined;
}
