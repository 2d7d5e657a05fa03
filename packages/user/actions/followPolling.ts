import {action, type Dispatch, type Thunk} from '@/packages/common/actions';
import {fetchFollowInfo} from '../api/follows';
import {getUserFollowInfoCount} from '../selectors/people';
import {activeUserId} from '../selectors/session';

const BASE_PERIOD = 2000;
const MAX_PERIOD = 5 * 60_000;

interface Polling {
  userId: string;
  timer: ReturnType<typeof setInterval>;
}

let polling: Polling | undefined;
// Milliseconds between two requests. Not reset when polling stops: otherwise each visit to the page would start with
// frequent requests again.
let period = BASE_PERIOD;

const startTimer = (dispatch: Dispatch) => setInterval(() => dispatch(poll()), period);

function changePeriod(dispatch: Dispatch, next: number) {
  if (!polling || next === period) return;
  period = next;
  clearInterval(polling.timer);
  polling.timer = startTimer(dispatch);
}

const poll = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const pollingAtStart = polling;
  if (!pollingAtStart) return;
  const count = await fetchFollowInfo({userId: pollingAtStart.userId}).catch(() => undefined);
  // ignore a response that arrives after polling has stopped
  if (count === undefined || pollingAtStart !== polling) return;
  if (count === getUserFollowInfoCount(getState())) {
    changePeriod(dispatch, Math.min(2 * period, MAX_PERIOD));
  } else {
    dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'update', count}));
    changePeriod(dispatch, BASE_PERIOD);
  }
};

/** Polls for the number of unread entries in the user's follow timeline, ever less often while it stays the same. */
export const initialFollowInfoTimer = (): Thunk<void> => (dispatch, getState) => {
  const userId = activeUserId(getState());
  if (polling || !userId) return;
  polling = {userId, timer: startTimer(dispatch)};
};

export const clearFollowTimer = (): Thunk<void> => dispatch => {
  if (!polling) return;
  clearInterval(polling.timer);
  polling = undefined;
  dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'clear'}));
};
