import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {getUserFollowStatus} from '../selectors/people';
import {activeUserId} from '../selectors/session';

export interface FollowActionProps {
  /** The id of a user or a group. */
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
export type FollowActionProvidedProps = ProvidedProps<typeof followAction>;

/** Provides whether the active user follows a user or group, and the actions to change that. */
export const FollowActionContainer = <View,>(own: FollowActionProps & ContainerProps<View, typeof followAction>) => (
  <Container spec={followAction} {...own} />
);
