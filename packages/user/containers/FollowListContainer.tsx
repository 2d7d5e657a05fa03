import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserFolloweeList, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {getUserFollowList} from '../selectors/people';
import {activeUserId} from '../selectors/session';

export interface FollowListProps extends ContainerProps {
  userId?: string;
}

const followList: ContainerSpec<FollowListProps> = {
  props: (state, {userId}) => ({followInfo: getUserFollowList(state, activeUserId(state) || userId)}),
  actions: {follow, unfollow, fetchUserFollowStatus, fetchUserFolloweeList},
  injectedProps: 'first',
};

/** Those whom a user follows, by first letter. */
export const FollowListContainer = (own: FollowListProps) => <Container spec={followList} {...own} />;
