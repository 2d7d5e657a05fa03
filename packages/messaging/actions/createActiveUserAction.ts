import {type ActionPayloads, type ActionType, action, type Thunk} from '@/packages/common/actions';
import type {OneParam} from '@/packages/common/params';
import {accountIdOf} from '@/packages/common/slices';

type Change = {[T in ActionType]: ActionPayloads[T] extends {activeUser: string} ? T : never}[ActionType];

/** Creates an action that changes the signed-in user's data. If nobody is signed in, the action does nothing. */
export const createActiveUserAction =
  <T extends Change>(type: T) =>
  (...[fields]: OneParam<Omit<ActionPayloads[T], 'activeUser'>>): Thunk<void> =>
  (dispatch, getState) => {
    const activeUser = accountIdOf(getState());
    if (activeUser) dispatch(action(type, {...fields, activeUser} as ActionPayloads[T]));
  };
