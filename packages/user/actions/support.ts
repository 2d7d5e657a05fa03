import {batchActions, type PlainAction} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {CommonParams} from '@/packages/common/contract';

interface Callbacks {
  onSuccess?: (result?: any) => void;
  onFailed?: (error?: any) => void;
}

/** Callbacks always get an object. */
export const invokeSuccessCallback = (params: Callbacks | undefined, data?: unknown) => params?.onSuccess?.(data || {});
export const invokeFailedCallback = (params: Callbacks | undefined, data?: unknown) => params?.onFailed?.(data || {});

/** What follows a change at the backend, in one step: answers from before it are old now. */
export const changed = (...actions: PlainAction[]) => batchActions([...actions, Cache.clearCache()]);

/** For the console only: no parameters, and no message, which may quote them. */
export const logFailure = (operation: string, error: any) =>
  console.warn(`${operation} failed: ${error?.code ?? error?.name ?? 'unknown'}`);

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
