import type {Dispatch, PlainAction, Thunk} from './actions';
import {Cache, type CacheableCall, fetchUntilFresh} from './cache';
import {invokeFailCallback, invokeSuccessCallback, logFailure} from './callbacks';
import type {Exactly} from './cloud/run';
import type {CommonParams} from './contract';
import {isRefused} from './contract/refusals';
import {error as logError} from './log';
import {type FailureSignal, withFailureSignal} from './outcome';
import type {ActionParams, OneParam} from './params';
import {singleFlight} from './singleFlight';
import {accountIdOf} from './slices';
import type {RootState} from './state';

/** What the `work` function of an action gets. */
export interface ActionContext<P> {
  /**
   * Calls a read-only function. If something was changed at the backend meanwhile, the response may be outdated, and
   * the call is repeated.
   */
  read<Q, A, P extends NoInfer<Q>>(
    call: CacheableCall<Q, A>,
    params: Exactly<P, NoInfer<Q> & CommonParams>,
  ): Promise<A>;
  /** Like `read`, through the request cache. */
  readCached<Q extends object, A, P extends NoInfer<Q>>(
    call: CacheableCall<Q, A>,
    params: Exactly<P, NoInfer<Q> & CommonParams>,
  ): Promise<A>;
  /** Ignores actions once the user has signed out. */
  dispatch: Dispatch;
  /** Dispatches even after the user has signed out: for his own data, such as the draft of a published text. */
  dispatchAlways: Dispatch;
  getState: () => RootState;
  /** The state when the action began; `getState` returns the current one. */
  state: RootState;
  params: ActionParams<P>;
}

/** How the caller learns that the action has ended. */
interface Reporting {
  onSuccess?: true;
  onFailed?: true;
  rejection?: true;
}

const REPORTS = {
  callbacks: {onSuccess: true, onFailed: true},
  ownCallbacks: {onFailed: true},
  valueOrOnFailed: {onFailed: true},
  valueOrRejection: {rejection: true},
  valueOrNothing: {},
  callbacksAndRejection: {onSuccess: true, onFailed: true, rejection: true},
} satisfies {[name: string]: Reporting};

type Rejecting = {reportsBy: 'valueOrRejection' | 'callbacksAndRejection' | {rejection: true}};

interface Options<R> {
  /** A name from the table at `asyncAction`. If none fits, the ways to report, such as `{onSuccess: true}`. */
  reportsBy: keyof typeof REPORTS | Reporting;
  /** If set, a failure is written to the saved log with this message. */
  log?: string;
  /** What a failed action resolves with in place of undefined. */
  fallback?: R;
  /** Handles a failure. If it returns true, `onFailed` isn't called. */
  onError?: (error: any, work: ActionContext<any>) => boolean;
  failureSignal?: FailureSignal;
  /**
   * For changes that must not happen twice: a second call with the same parameters waits for the running one. If no
   * clear response comes, the change may have been made, so the request cache is cleared.
   */
  singleFlight?: true;
}

type AsyncAction<P, A> = (...[params]: OneParam<ActionParams<P>>) => Thunk<Promise<A>>;

/**
 * Makes an action that calls the backend. `work` reads the state, sends the requests, dispatches one batch and returns
 * the result, with which the promise resolves. `reportsBy` says how the caller learns that the action has ended:
 *
 * | `reportsBy`             | success                                       | failure                     |
 * | ----------------------- | --------------------------------------------- | --------------------------- |
 * | `callbacks`             | `onSuccess`, and the value                    | `onFailed`                  |
 * | `ownCallbacks`          | `onSuccess` as `work` calls it, and the value | `onFailed`                  |
 * | `valueOrOnFailed`       | the value                                     | `onFailed`                  |
 * | `valueOrRejection`      | the value                                     | a rejection                 |
 * | `valueOrNothing`        | the value                                     | a promise without a value   |
 * | `callbacksAndRejection` | `onSuccess`, and the value                    | `onFailed`, and a rejection |
 */
export function asyncAction<P extends object, R>(
  name: string,
  options: Options<NoInfer<R>> & (Rejecting | {fallback: NoInfer<R>}),
  work: (given: ActionContext<P>) => Promise<R>,
): AsyncAction<P, R>;
export function asyncAction<P extends object, R>(
  name: string,
  options: Options<NoInfer<R>>,
  work: (given: ActionContext<P>) => Promise<R>,
): AsyncAction<P, R | undefined>;
export function asyncAction<P extends object, R>(
  name: string,
  {reportsBy, log, fallback, onError, failureSignal, singleFlight: isSingleFlight}: Options<R>,
  work: (given: ActionContext<P>) => Promise<R>,
) {
  const {onSuccess, onFailed, rejection}: Reporting = typeof reportsBy === 'string' ? REPORTS[reportsBy] : reportsBy;
  const create =
    (params = {} as ActionParams<P>): Thunk<Promise<R | undefined>> =>
    async (dispatch, getState) => {
      const given: ActionContext<P> = {...guardedContext(dispatch, getState), getState, state: getState(), params};
      let result: R;
      try {
        const run = () => work(given);
        result = await (isSingleFlight
          ? singleFlight(JSON.stringify([name, accountIdOf(given.state), params]), run)
          : run());
      } catch (error: any) {
        logFailure(name, error);
        if (isSingleFlight && !isRefused(error)) dispatch(Cache.clearCache());
        // an error without a `code` means that the response was unusable, and it may be in the cache
        if (error instanceof Error && !('code' in error)) dispatch(Cache.forgetAnswers());
        if (!onError?.(error, given) && onFailed) invokeFailCallback(params, error);
        if (log) dispatchErrorLog(dispatch, log, params, error);
        if (rejection) throw error;
        return fallback;
      }
      if (onSuccess) invokeSuccessCallback(params, result);
      return result;
    };
  // without `onFailed` and without a rejection, `outcome` can recognise a failure only by an undefined result
  return withFailureSignal(failureSignal ?? (onFailed || rejection ? undefined : {emptyIsFailure: true}), create);
}

const unguardedDispatch = new WeakMap<Dispatch, Dispatch>();

/**
 * Keeps a response out of the store if the user has signed out since the request. What a visitor requested stays valid
 * after signing in. A nested action belongs to the user who is signed in when the nested action begins.
 */
function guardedContext(
  given: Dispatch,
  getState: () => RootState,
): Omit<ActionContext<unknown>, 'getState' | 'state' | 'params'> {
  const dispatchAlways = unguardedDispatch.get(given) ?? given;
  let viewer = accountIdOf(getState());
  const isInTime = () => !viewer || accountIdOf(getState()) === viewer;
  const dispatch = ((one: Thunk | PlainAction) => {
    if (typeof one === 'function') return one(dispatch, getState);
    if (!isInTime()) return one;
    const result = dispatchAlways(one);
    // this action may itself have signed a user in or out: later actions belong to the new account
    if (viewer) viewer = accountIdOf(getState());
    return result;
  }) as Dispatch;
  unguardedDispatch.set(dispatch, dispatchAlways);
  return {
    dispatch,
    dispatchAlways,
    read: async (call, params) => (await fetchUntilFresh(call, params, isInTime)).answer,
    readCached: (call, params) => Cache.fetchPromise(dispatch, getState, call, params, isInTime),
  };
}

/** For thunks that aren't an `asyncAction`: ignores what they dispatch after the user has signed out. */
export const whileSameUser =
  <R>(work: Thunk<R>): Thunk<R> =>
  (dispatch, getState) =>
    work(guardedContext(dispatch, getState).dispatch, getState);

export const dispatchErrorLog = (dispatch: Dispatch, message: string, params: unknown, error: unknown) =>
  dispatch(logError(message, JSON.stringify(params), ' ', errorJson(error)));

/** `JSON.stringify` leaves out the name and message of an Error. */
const errorJson = (error: any) =>
  JSON.stringify(error instanceof Error ? {...error, name: error.name, message: error.message} : error);
