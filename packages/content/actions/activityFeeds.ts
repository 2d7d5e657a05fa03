import {action, type Thunk} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {Cache} from '@/packages/common/cache';
import {outcome} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {deleteContributionByFeedId} from './contributions';

type Removal = Omit<Parameters<typeof deleteContributionByFeedId>[0], 'groupId'> & {
  groupInfo: {groupId: string; userId?: string};
};

/** Removes an article from an activity. The result is reported only by `onSuccess` and `onFailed`. */
export const deleteActivityFeed =
  (params: ActionParams<Removal>): Thunk<void> =>
  dispatch => {
    const {groupId} = params.groupInfo;
    outcome(bindActionCreator(deleteContributionByFeedId, dispatch), {...params, groupId}).then(({ok}) => {
      if (ok) dispatch(action('DELETE_ACTIVITY_FEED', {groupId, feedId: params.feedId}));
    });
    dispatch(Cache.clearCache());
  };
