import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {outcome, refusalText} from '@/packages/common/outcome';

interface Texts {
  success: string;
  failure?: string;
}

/** Runs an operation of a cell, shows the result as a toast, and returns whether it succeeded. */
export async function runWithToast<P extends object>(
  operation: ((params: P) => unknown) | undefined,
  params: NoInfer<P>,
  texts: Texts,
) {
  if (!operation) return false;
  const result = await outcome(operation as (given: object) => unknown, {platform: osName, ...params});
  if (result.ok) showToast({text: texts.success, type: 'success'});
  else showToast({text: refusalText(result.error) ?? texts.failure});
  return result.ok;
}
