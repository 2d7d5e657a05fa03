import {ERROR_CODES} from './contract/refusals';
import type {OneParam} from './params';

export type Outcome<V = any> = {ok: true; value: V} | {ok: false; error: any};

/** How to recognise a failure that neither `onFailed` nor a rejection reports. */
export interface FailureSignal {
  /** If the promise resolves with undefined, the operation has failed. */
  emptyIsFailure?: boolean;
  /** If the promise resolves and `onSuccess` wasn't called, the backend has refused. */
  noCallbackIsFailure?: boolean;
}

type WithSignal = {failureSignal?: FailureSignal};

/** Attaches a `FailureSignal` to an operation, for `outcome`. */
export const withFailureSignal = <F extends Function>(failureSignal: FailureSignal | undefined, operation: F): F =>
  failureSignal ? Object.assign(operation, {failureSignal}) : operation;

/** Copies the `FailureSignal` of `original` to `operation`, a function that calls `original`. */
export const copyFailureSignal = <F extends Function>(original: Function | undefined, operation: F): F =>
  withFailureSignal((original as WithSignal | undefined)?.failureSignal, operation);

type Something<V> = V extends void ? never : V;

/** The type of an operation's result. It is `any` if the promise has no value: `onSuccess` may get the result. */
type ValueOf<R> = [Something<Awaited<R>>] extends [never] ? any : Something<Awaited<R>>;

type ParamsOf<F extends (params: any) => unknown> = Parameters<F> extends [] ? {} : Parameters<F>[0];

/**
 * Runs an operation and resolves with its success or failure, however the operation reports it: by callbacks, a value,
 * a response with an error code or a rejection.
 */
export function outcome<F extends (params: any) => unknown>(
  operation: F,
  ...[params]: OneParam<ParamsOf<NoInfer<F>>>
): Promise<Outcome<ValueOf<ReturnType<F>>>> {
  return new Promise(settle => {
    let failure: {error: any} | undefined;
    let success: {value: any} | undefined;
    const {onSuccess, onFailed, ...fields} = (params ?? {}) as Record<string, any>;
    let waitsForPromise = true;

    const finish = (value?: any) => {
      if (failure) return settle({ok: false, error: failure.error});
      const result = value === undefined && success ? success.value : value;
      if (isRefusal(result)) return settle({ok: false, error: result});
      const {emptyIsFailure, noCallbackIsFailure} = (operation as WithSignal).failureSignal ?? {};
      if (!success && (noCallbackIsFailure || (emptyIsFailure && result === undefined))) {
        return settle({ok: false, error: {}});
      }
      settle({ok: true, value: result});
    };

    try {
      const returned: unknown = operation({
        ...fields,
        onSuccess: (value: any) => {
          success ??= {value};
          onSuccess?.(value);
          if (!waitsForPromise) finish(value);
        },
        onFailed: (error: any) => {
          failure ??= {error};
          onFailed?.(error);
          if (!waitsForPromise) finish();
        },
      });
      if (isPromise(returned)) {
        returned.then(
          value => finish(value),
          error => settle({ok: false, error}),
        );
        return;
      }
      waitsForPromise = false;
      if (success || failure) finish();
    } catch (error) {
      settle({ok: false, error});
    }
  });
}

const isPromise = (value: unknown): value is Promise<unknown> =>
  typeof (value as Promise<unknown> | undefined)?.then === 'function';

const isRefusal = (value: unknown) => {
  const code = (value as {code?: unknown} | undefined)?.code;
  return typeof code === 'number' && code !== 0;
};

/**
 * The error's message for the user. A TypeError has none: its message comes from the program, which couldn't use a
 * response. `rawMessage` goes first, because the backend library adds the request to `message`.
 */
export const errorText = (error: any): string | undefined =>
  error instanceof TypeError ? undefined : error?.rawMessage || error?.message || error?.msg || undefined;

/** The message for the user if a group has refused an article; undefined for any other error. */
export function refusalText(error: any): string | undefined {
  const cause = error?.error ?? error;
  return cause?.code === ERROR_CODES.contribution ? errorText(cause) : undefined;
}
