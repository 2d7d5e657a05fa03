import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {fetchUserFolloweeList, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {getUserFollowList} from '../selectors/people';
import {activeUserId} from '../selectors/session';

export interface FollowListProps {
  userId?: string;
}

const followList = {
  props: (state, {userId}) => ({followInfo: getUserFollowList(state, activeUserId(state) || userId)}),
  actions: {follow, unfollow, fetchUserFollowStatus, fetchUserFolloweeList},
  injectedProps: 'first',
} satisfies ContainerSpec<FollowListProps>;
export type FollowListProvidedProps = ProvidedProps<typeof followList>;

/** Provides the users whom the active user follows, grouped by the first letter of their names. */
export const FollowListContainer = <View,>(own: FollowListProps & ContainerProps<View, typeof followList>) => (
  <Container spec={followList} {...own} />
);
