import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {
  getUserFollowees,
  getUserFolloweesCnt,
  getUserFollowers,
  getUserFollowersCnt,
  getUserFollowStatus,
} from '../selectors/people';
import {activeUserId, userDetailById, userInfoById} from '../selectors/session';

export interface FollowUserProps {
  userId: string;
}

const listOf = {followers: getUserFollowers, followees: getUserFollowees};

const usersOf = memoized((state, userId: string, side: keyof typeof listOf) =>
  (listOf[side](state, userId) ?? []).map(id => ({
    userInfo: userInfoById(state, id),
    userDetail: userDetailById(state, id),
  })),
);

const followUser = {
  props: (state, {userId}) => ({
    followers: usersOf(state, userId, 'followers'),
    followees: usersOf(state, userId, 'followees'),
    followersCnt: getUserFollowersCnt(state, userId) ?? 0,
    followeesCnt: getUserFolloweesCnt(state, userId) ?? 0,
    activeUserId: activeUserId(state),
    followStatus: getUserFollowStatus(state, userId),
  }),
  actions: {follow, unfollow, fetchUserFollowees, fetchUserFollowers, fetchUserFollowStatus},
} satisfies ContainerSpec<FollowUserProps>;
export type FollowUserProvidedProps = ProvidedProps<typeof followUser>;

/** Provides a user's followers, and the users whom he follows. */
export const FollowUserContainer = <View,>(own: FollowUserProps & ContainerProps<View, typeof followUser>) => (
  <Container spec={followUser} {...own} />
);
