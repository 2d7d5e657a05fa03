import {logFailure} from '@/packages/common/callbacks';
import type {CommonParams} from '@/packages/common/contract';

export {changed, invokeFailCallback as invokeFailedCallback, invokeSuccessCallback, logFailure} from '@/packages/common/callbacks';

/** Runs what isn't worth an error to its callers: a failure is logged and answered with nothing. */
export async function quietly<R>(operation: string, work: () => Promise<R>): Promise<R | undefined> {
  try {
    return await work();
  } catch (error) {
    logFailure(operation, error);
    return undefined;
  }
}

/** The browser shows a page by itself, a phone adds it to those before. */
export const pagingModeOf = ({pagingMode, platform}: Pick<CommonParams, 'pagingMode' | 'platform'>) =>
  pagingMode ?? (platform === 'web' ? 'pageLoad' : 'pullLoad');
