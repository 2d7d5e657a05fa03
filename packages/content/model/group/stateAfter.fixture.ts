import {type ActionPayloads, type ActionType, action} from '@/packages/common/actions';
import {combineSlices} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '@/packages/user/reducer';
import {feedReducer} from '../feed/reducer';
import {groupReducer} from './reducer';

const reduce = combineSlices({group: groupReducer, feed: feedReducer, user});

type Step = {[T in ActionType]: [type: T, payload: ActionPayloads[T]]}[ActionType];

/** For tests: applies the actions to `before` or to the initial state, with the real reducers. */
export const stateAfter = (steps: Step[], before?: RootState): RootState =>
  steps.reduce(
    (state, [type, payload]) => reduce(state, action(type, payload as never)),
    reduce(before, {type: 'START'}),
  );
