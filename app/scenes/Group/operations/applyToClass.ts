import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import type {GroupListGiven} from '@/packages/content/containers/GroupListContainer';

/**
 * Asks to be let into a class and tells the user how that went. A request that the backend turns down with a reason
 * counts as made, and can't be made again; the answer is false only when it must be.
 */
export async function applyToClass(submitApply: GroupListGiven['submitApply'], groupId: string): Promise<boolean> {
  const answer = await submitApply({platform: osName, applyType: 'joinGroup', groupId});
  if (answer) showToast({text: answer.code ? answer.msg : '申请成功，请耐心等待审核', type: 'success'});
  else showToast({text: '申请失败'});
  return Boolean(answer);
}
