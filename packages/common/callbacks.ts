import {batchActions, type PlainAction} from './actions';
import {Cache} from './cache';

interface Callbacks {
  onSuccess?: (result?: any) => void;
  onFailed?: (error?: any) => void;
}

/** Callbacks get an empty object in place of undefined, so that they can read its fields. */
export const invokeSuccessCallback = (params: Callbacks | undefined, result?: unknown) =>
  params?.onSuccess?.(result || {});
export const invokeFailCallback = (params: Callbacks | undefined, error?: unknown) => params?.onFailed?.(error || {});

/** Logs the code or name only: messages may quote parameters, and these may be private. */
export const logFailure = (operation: string, error: any) =>
  console.warn(`${operation} failed: ${error?.code ?? error?.name ?? 'unknown'}`);

/** Combines the actions that store a change made at the backend with one that clears the request cache. */
export const withCacheClear = (...actions: PlainAction[]) => batchActions([...actions, Cache.clearCache()]);
