import {type ActionPayloads, type ActionType, action} from '@/packages/common/actions';
import {combineSlices} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '@/packages/user/reducer';
import {contentReducers} from '../reducers';

const reduce = combineSlices({user, ...contentReducers});

/** For tests: a small store with the real reducers. The user `activeUserId` is signed in, if given. */
export function testState(activeUserId?: string) {
  let state: RootState = reduce(undefined, {type: 'START'});
  const dispatch = <T extends ActionType>(type: T, payload: ActionPayloads[T]): RootState => {
    state = reduce(state, action(type, payload));
    return state;
  };
  if (activeUserId) dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId});
  return {dispatch, state: () => state};
}
