import {REFUSALS} from './contract/refusals';
import type {OneParam} from './params';

export type Outcome<V = any> = {ok: true; value: V} | {ok: false; error: any};

/** Ways to end that differ from the usual. */
export interface Ending {
  /** A promise that resolves with nothing tells of a failure that no callback reports. */
  emptyIsFailure?: boolean;
  /** A promise that resolves without `onSuccess` tells of a refusal. */
  silenceIsRefusal?: boolean;
}

type Ends = {ends?: Ending};

/** An operation that ends in a way of its own says so beside itself. */
export const endsWith = <F extends Function>(ends: Ending | undefined, operation: F): F =>
  ends ? Object.assign(operation, {ends}) : operation;

/** Hands on how the original ends, to whatever calls it. */
export const endsLike = <F extends Function>(original: Function | undefined, operation: F): F =>
  endsWith((original as Ends | undefined)?.ends, operation);

type Something<V> = V extends void ? never : V;

/** What an operation resolves with; of one that resolves with nothing, `onSuccess` may have told more. */
type ValueOf<R> = [Something<Awaited<R>>] extends [never] ? any : Something<Awaited<R>>;

type ParamsOf<F extends (params: any) => unknown> = Parameters<F> extends [] ? {} : Parameters<F>[0];

/**
 * Runs an operation and tells how it ended, whichever way the operation has of saying so: callbacks, a value, an
 * answer with a code, a rejection.
 */
export function outcome<F extends (params: any) => unknown>(
  operation: F,
  ...[params]: OneParam<ParamsOf<NoInfer<F>>>
): Promise<Outcome<ValueOf<ReturnType<F>>>> {
  return new Promise(settle => {
    let failure: {error: any} | undefined;
    let success: {value: any} | undefined;
    const {onSuccess, onFailed, ...fields} = (params ?? {}) as Record<string, any>;
    let promised = true;

    const finish = (value?: any) => {
      if (failure) return settle({ok: false, error: failure.error});
      const result = value === undefined && success ? success.value : value;
      if (isRefusal(result)) return settle({ok: false, error: result});
      const {emptyIsFailure, silenceIsRefusal} = (operation as Ends).ends ?? {};
      if (!success && (silenceIsRefusal || (emptyIsFailure && result === undefined))) {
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
          if (!promised) finish(value);
        },
        onFailed: (error: any) => {
          failure ??= {error};
          onFailed?.(error);
          if (!promised) finish();
        },
      });
      if (isPromise(returned)) {
        returned.then(
          value => finish(value),
          error => settle({ok: false, error}),
        );
        return;
      }
      promised = false;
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
 * The sentence of an error for people, when it has one: what the program says of an answer that it can't use is none. The
 * backend library adds the request to its messages.
 */
export const errorText = (error: any): string | undefined =>
  error instanceof TypeError ? undefined : error?.rawMessage || error?.message || error?.msg || undefined;

/** Why a text wasn't taken where it was to go, when the backend says so in a sentence for people. */
export function refusalText(error: any): string | undefined {
  const cause = error?.error ?? error;
  return cause?.code === REFUSALS.contribution ? errorText(cause) : undefined;
}
