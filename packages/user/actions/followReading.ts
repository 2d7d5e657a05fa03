import {action, type Thunk} from '@/packages/common/actions';
import {activeUserId} from '../selectors/session';
import {updateUserDetailInfo} from './profile';

/** Marks the follow timeline as read. */
export const onReadFollowFeed = (): Thunk<void> => (dispatch, getState) => {
  if (!activeUserId(getState())) return;
  dispatch(updateUserDetailInfo({detailInfo: {lastReadTime: new Date().toISOString()}})).then(
    () => dispatch(action('UPDATE_USER_FOLLOW_INFO_COUNT', {type: 'clear'})),
    () => {},
  );
};
