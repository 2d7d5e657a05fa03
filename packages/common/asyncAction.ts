import type {Dispatch, PlainAction, Thunk} from './actions';
import {Cache, type FetchWrapper, readFresh} from './cache';
import {invokeFailCallback, invokeSuccessCallback, logFailure} from './callbacks';
import type {Exactly} from './cloud/run';
import type {CommonParams} from './contract';
import {isRefused} from './contract/refusals';
import {error as logError} from './log';
import {type Ending, endsWith} from './outcome';
import type {ActionParams, OneParam} from './params';
import {accountOf} from './slices';
import type {RootState} from './state';
import {together} from './together';

/** What an action works with. */
export interface Work<P> {
  /** Reads from the backend. An answer that is older than a change made meanwhile is asked for again. */
  read<Q, A, P extends NoInfer<Q>>(call: FetchWrapper<Q, A>, params: Exactly<P, NoInfer<Q> & CommonParams>): Promise<A>;
  /** The same through the request cache. */
  readCached<Q extends object, A, P extends NoInfer<Q>>(
    call: FetchWrapper<Q, A>,
    params: Exactly<P, NoInfer<Q> & CommonParams>,
  ): Promise<A>;
  /** Takes nothing any more once another account is signed in. */
  dispatch: Dispatch;
  /** Always takes it: for what belongs to the sender himself, like the draft of a text that went out. */
  settle: Dispatch;
  getState: () => RootState;
  /** The state as it was when the action began; counts are made from it. */
  state: RootState;
  params: ActionParams<P>;
}

/** What is called or rejected when an action ends. */
interface Told {
  onSuccess?: true;
  onFailed?: true;
  rejection?: true;
}

const TELLS = {
  callbacks: {onSuccess: true, onFailed: true},
  ownCallbacks: {onFailed: true},
  valueOrOnFailed: {onFailed: true},
  valueOrRejection: {rejection: true},
  valueOrNothing: {},
  callbacksAndRejection: {onSuccess: true, onFailed: true, rejection: true},
} satisfies {[name: string]: Told};

type Rejecting = {tells: 'valueOrRejection' | 'callbacksAndRejection' | {rejection: true}};

interface Options<R> {
  /** What the caller hears. The few that fit none of the names list it themselves, and say why. */
  tells: keyof typeof TELLS | Told;
  /** The message of the saved log when the action fails. */
  log?: string;
  /** What a failed action resolves with in place of nothing, for callers that count on an answer. */
  fallback?: R;
  /** Takes care of a failure itself; answers true when `onFailed` needn't hear of it. */
  onError?: (error: any, work: Work<any>) => boolean;
  ends?: Ending;
  /**
   * A change that makes or counts something: who asks for it again while it is under way waits for that one. Without a
   * clear answer it may be done, so that what was answered before is old.
   */
  once?: true;
}

type AsyncAction<P, A> = (...[params]: OneParam<ActionParams<P>>) => Thunk<Promise<A>>;

/**
 * An action that asks the backend: reads the state, calls, dispatches one batch and tells the outcome. `work` does the
 * first three and answers the result, the value of the promise. What the caller hears stands in `tells`:
 *
 * | `tells`                 | success                                       | failure                     |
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
  work: (given: Work<P>) => Promise<R>,
): AsyncAction<P, R>;
export function asyncAction<P extends object, R>(
  name: string,
  options: Options<NoInfer<R>>,
  work: (given: Work<P>) => Promise<R>,
): AsyncAction<P, R | undefined>;
export function asyncAction<P extends object, R>(
  name: string,
  {tells, log, fallback, onError, ends, once}: Options<R>,
  work: (given: Work<P>) => Promise<R>,
) {
  const {onSuccess, onFailed, rejection}: Told = typeof tells === 'string' ? TELLS[tells] : tells;
  const create =
    (params = {} as ActionParams<P>): Thunk<Promise<R | undefined>> =>
    async (dispatch, getState) => {
      const given: Work<P> = {...working(dispatch, getState), getState, state: getState(), params};
      let result: R;
      try {
        const run = () => work(given);
        result = await (once ? together(JSON.stringify([name, accountOf(given.state), params]), run) : run());
      } catch (error: any) {
        logFailure(name, error);
        if (once && !isRefused(error)) dispatch(Cache.clearCache());
        // an answer that couldn't be used must not be given again
        if (error instanceof Error && !('code' in error)) dispatch(Cache.forgetAnswers());
        if (!onError?.(error, given) && onFailed) invokeFailCallback(params, error);
        if (log) dispatchErrorLog(dispatch, log, params, error);
        if (rejection) throw error;
        return fallback;
      }
      if (onSuccess) invokeSuccessCallback(params, result);
      return result;
    };
  // without a callback nothing but the missing answer tells of a failure
  return endsWith(ends ?? (onFailed || rejection ? undefined : {emptyIsFailure: true}), create);
}

const unguarded = new WeakMap<Dispatch, Dispatch>();

/**
 * Keeps an answer from an account that didn't ask for it. What a visitor asked for stays good when he signs in; an
 * action that begins later, inside this one, asks for whoever is signed in then.
 */
function working(given: Dispatch, getState: () => RootState): Omit<Work<unknown>, 'getState' | 'state' | 'params'> {
  const settle = unguarded.get(given) ?? given;
  let viewer = accountOf(getState());
  const isInTime = () => !viewer || accountOf(getState()) === viewer;
  const dispatch = ((one: Thunk | PlainAction) => {
    if (typeof one === 'function') return one(dispatch, getState);
    if (!isInTime()) return one;
    const result = settle(one);
    // the action itself may sign in or out
    if (viewer) viewer = accountOf(getState());
    return result;
  }) as Dispatch;
  unguarded.set(dispatch, settle);
  return {
    dispatch,
    settle,
    read: async (call, params) => (await readFresh(call, params, isInTime)).answer,
    readCached: (call, params) => Cache.fetchPromise(dispatch, getState, call, params, isInTime),
  };
}

/** The same care for what isn't such an action: of whoever has signed out since, nothing more is stored. */
export const inTime =
  <R>(work: Thunk<R>): Thunk<R> =>
  (dispatch, getState) =>
    work(working(dispatch, getState).dispatch, getState);

export const dispatchErrorLog = (dispatch: Dispatch, message: string, params: unknown, error: unknown) =>
  dispatch(logError(message, JSON.stringify(params), ' ', errorJson(error)));

/** An Error's own fields don't show in JSON. */
const errorJson = (error: any) =>
  JSON.stringify(error instanceof Error ? {...error, name: error.name, message: error.message} : error);
