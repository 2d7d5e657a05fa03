import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {getUserFollowStatus} from '../selectors/people';
import {activeUserId} from '../selectors/session';

export interface FollowActionProps extends ContainerProps {
  /** A user or a group. */
  followeeId?: string;
}

const followAction: ContainerSpec<FollowActionProps> = {
  props: (state, {followeeId}) => ({
    activeUserId: activeUserId(state),
    followStatus: getUserFollowStatus(state, followeeId),
  }),
  actions: {follow, unfollow, fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus},
  injectedProps: 'none',
};

export const FollowActionContainer = (own: FollowActionProps) => <Container spec={followAction} {...own} />;
