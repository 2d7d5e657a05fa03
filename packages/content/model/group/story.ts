import {type ActionPayloads, type ActionType, action, type PlainAction} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '@/packages/user/reducer';
import {feedReducer} from '../feed/reducer';
import {groupReducer} from './reducer';

const reducers = {group: groupReducer, feed: feedReducer, user};

type Step = {[T in ActionType]: [type: T, payload: ActionPayloads[T]]}[ActionType];

/** The state after these actions, reduced by the real slices that groups are shown from. */
export const after = (steps: Step[], before: Partial<RootState> = {}): RootState =>
  steps.reduce(
    (state, [type, payload]) => reduceAll(state, action(type, payload as never)),
    reduceAll(before, {type: ''}),
  );

const reduceAll = (state: Partial<RootState>, step: PlainAction) =>
  Object.fromEntries(
    Object.entries(reducers).map(([key, reduce]) => [key, (reduce as any)(state[key as keyof RootState], step)]),
  ) as unknown as RootState;
