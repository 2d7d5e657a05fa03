import {batchActions, type PlainAction} from './actions';
import {Cache} from './cache';

interface Callbacks {
  onSuccess?: (result?: any) => void;
  onFailed?: (error?: any) => void;
}

/** Callbacks always get an object. */
export const invokeSuccessCallback = (params: Callbacks | undefined, result?: unknown) =>
  params?.onSuccess?.(result || {});
export const invokeFailCallback = (params: Callbacks | undefined, error?: unknown) => params?.onFailed?.(error || {});

/** For the console only: no parameters, and no message, which may quote them. */
export const logFailure = (operation: string, error: any) =>
  console.warn(`${operation} failed: ${error?.code ?? error?.name ?? 'unknown'}`);

/** What follows a change at the backend, in one step: answers from before it are old now. */
export const changed = (...actions: PlainAction[]) => batchActions([...actions, Cache.clearCache()]);
