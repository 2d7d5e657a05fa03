import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {getUserFollowStatus} from '../selectors/people';
import {activeUserId} from '../selectors/session';

export interface FollowActionProps {
  /** A user or a group. */
  followeeId?: string;
}

const followAction = {
  props: (state, {followeeId}) => ({
    activeUserId: activeUserId(state),
    followStatus: getUserFollowStatus(state, followeeId),
  }),
  actions: {follow, unfollow, fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus},
  injectedProps: 'none',
} satisfies ContainerSpec<FollowActionProps>;
export type FollowActionGiven = GivenBy<typeof followAction>;

export const FollowActionContainer = <View,>(own: FollowActionProps & Shows<View, typeof followAction>) => (
  <Container spec={followAction} {...own} />
);
