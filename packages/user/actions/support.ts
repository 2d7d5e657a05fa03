import {logFailure} from '@/packages/common/callbacks';

export {
  changed,
  invokeFailCallback as invokeFailedCallback,
  invokeSuccessCallback,
  logFailure,
} from '@/packages/common/callbacks';

/** Runs what isn't worth an error to its callers: a failure is logged and answered with nothing. */
export async function quietly<R>(operation: string, work: () => Promise<R>): Promise<R | undefined> {
  try {
    return await work();
  } catch (error) {
    logFailure(operation, error);
    return undefined;
  }
}

export {getPagingMode as pagingModeOf} from '@/packages/common/paging';
