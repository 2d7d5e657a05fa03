import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {outcome, refusalText} from '@/packages/common/outcome';

const NO_RESPONSE = -1;

interface Texts {
  success: string;
  /** Without this text, most refusals show no toast: see `failureText`. */
  failure?: string;
}

/**
 * The message after a failure. Without a response the backend may have made the change, so the message doesn't say that
 * the operation has failed.
 */
export const failureText = (error: any, otherwise?: string): string | undefined =>
  refusalText(error) ?? ((error?.error ?? error)?.code === NO_RESPONSE ? '网络错误' : otherwise);

/** Returns false if `operation` is missing or fails. */
export async function runWithToast<P extends object>(
  operation: ((params: P) => unknown) | undefined,
  params: NoInfer<P>,
  texts: Texts,
) {
  if (!operation) return false;
  const result = await outcome(operation as (given: object) => unknown, {platform: osName, ...params});
  if (result.ok) showToast({text: texts.success, type: 'success'});
  else showToast({text: failureText(result.error, texts.failure)});
  return result.ok;
}
