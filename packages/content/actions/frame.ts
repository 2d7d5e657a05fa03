import {batchActions, type Dispatch, type PlainAction, type Thunk} from '@/packages/common/actions';
import {invokeFailCallback, invokeSuccessCallback, logFailure} from '@/packages/common/callbacks';
import {error as logError} from '@/packages/common/log';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId, userDetailById} from '@/packages/user/selectors/session';

/** What an action works with. */
export interface Work<P> {
  dispatch: Dispatch;
  getState: () => RootState;
  /** The state as it was when the action began; counts are made from it. */
  state: RootState;
  params: ActionParams<P>;
}

interface Ending<R> {
  /** The message of the saved log when the action fails. */
  log?: string;
  /** Whether a failure reaches the promise too; else it resolves with nothing. */
  rethrow?: boolean;
  /** What a failed action resolves with, for callers that count on an answer. */
  fallback?: R;
  /** Success is told by the promise alone, or by `work` itself where only some answers are a success. */
  silent?: boolean;
  /** Takes care of a failure itself; answers true when the callers needn't hear of it. */
  onError?: (error: any, work: Work<any>) => boolean;
}

/**
 * An action of the content package: reads the state, calls, dispatches one batch and tells the outcome. `work` does the
 * first three and answers the result.
 */
export const contentAction =
  <P extends object, R>(
    name: string,
    {log, rethrow, fallback, silent, onError}: Ending<R>,
    work: (given: Work<P>) => Promise<R>,
  ) =>
  (params: ActionParams<P> = {} as ActionParams<P>): Thunk<Promise<R | undefined>> =>
  async (dispatch, getState) => {
    const given: Work<P> = {dispatch, getState, state: getState(), params};
    let result: R;
    try {
      result = await work(given);
    } catch (error) {
      logFailure(name, error);
      if (!onError?.(error, given)) invokeFailCallback(params, error);
      if (log) dispatchErrorLog(dispatch, log, params, error);
      if (rethrow) throw error;
      return fallback;
    }
    if (!silent) invokeSuccessCallback(params, result);
    return result;
  };

export const dispatchErrorLog = (dispatch: Dispatch, message: string, params: unknown, error: unknown) =>
  dispatch(logError(message, JSON.stringify(params), ' ', errorJson(error)));

/** An Error's own fields don't show in JSON. */
const errorJson = (error: any) =>
  JSON.stringify(error instanceof Error ? {...error, name: error.name, message: error.message} : error);

/** Stores the people who come with contents. */
export const addUsers = (users: any[] = []) =>
  getAddUserListActions({userList: users.filter(Boolean).map(user => ({user}))});

/** Adds earned points to those of the active user, once it is known how many he has. */
export function getUpdateActiveUserIntegralAction(state: RootState, point?: number): PlainAction[] {
  const userId = activeUserId(state);
  if (!userId || !point) return [];
  const {id, cumulativePoint, availablePoint} = userDetailById(state, userId);
  if (!id) return [];
  const detail = {
    id,
    userId,
    cumulativePoint: cumulativePoint + point,
    availablePoint: availablePoint + point,
  };
  return getAddUserListActions({userList: [{detail}]});
}

export function updateActiveUserIntegral(dispatch: Dispatch, state: RootState, point?: number) {
  const actions = getUpdateActiveUserIntegralAction(state, point);
  if (actions.length) dispatch(batchActions(actions));
}
