import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import type {GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';

/**
 * Requests to join a class and shows the result as a toast. If the backend refuses with a reason, the request still
 * counts as made, and the user can't repeat it. Returns false only after a failure, so that the user can try again.
 */
export async function applyToClass(
  submitApply: GroupListProvidedProps['submitApply'],
  groupId: string,
): Promise<boolean> {
  let error: unknown;
  const onFailed = (failure: unknown) => {
    error = failure;
  };
  const answer = await submitApply({platform: osName, applyType: 'joinGroup', groupId, onFailed});
  if (answer) showToast({text: answer.code ? answer.msg : '申请成功，请耐心等待审核', type: 'success'});
  else showToast({text: failureText(error, '申请失败')});
  return Boolean(answer);
}
