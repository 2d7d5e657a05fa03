import {action, type Dispatch, type Thunk} from '@/packages/common/actions';
import {fetchFollowInfo} from '../api/follows';
import {getUserFollowInfoCount} from '../selectors/people';
import {activeUserId} from '../selectors/session';

const BASE_PERIOD = 2000;
const LONGEST_PERIOD = 5 * 60_000;

interface Polling {
  userId: string;
  timer: ReturnType<typeof setInterval>;
}

let polling: Polling | undefined;
// Outlives a stop: while nothing happens, a return to the page doesn't start asking often again.
let period = BASE_PERIOD;

const tick = (dispatch: Dispatch) => setInterval(() => dispatch(poll()), period);

function changePeriod(dispatch: Dispatch, next: number) {
  if (!polling || next === period) return;
  period = next;
  clearInterval(polling.timer);
  polling.timer = tick(dispatch);
}

const poll = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const asking = polling;
  if (!asking) return;
  const count = await fetchFollowInfo({userId: asking.userId}).catch(() => undefined);
  // an answer that comes after the stop is dropped
  if (count === undefined || asking !== polling) return;
  if (count === getUserFollowInfoCount(getState())) {
    changePeriod(dispatch, Math.min(2 * period, LONGEST_PERIOD));
  } else {
    dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'update', count}));
    changePeriod(dispatch, BASE_PERIOD);
  }
};

/** Asks again and again for what the user hasn't read of those he follows, ever less often while nothing changes. */
export const initialFollowInfoTimer = (): Thunk<void> => (dispatch, getState) => {
  const userId = activeUserId(getState());
  if (polling || !userId) return;
  polling = {userId, timer: tick(dispatch)};
};

export const clearFollowTimer = (): Thunk<void> => dispatch => {
  if (!polling) return;
  clearInterval(polling.timer);
  polling = undefined;
  dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'clear'}));
};
