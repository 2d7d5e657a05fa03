import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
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
export type FollowListGiven = GivenBy<typeof followList>;

/** Those whom a user follows, by first letter. */
export const FollowListContainer = <View,>(own: FollowListProps & Shows<View, typeof followList>) => (
  <Container spec={followList} {...own} />
);
