import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {fetchStar} from '../actions/stars';
import {getStarInfo, getUserFollowStatus} from '../selectors/people';
import {activeUserId} from '../selectors/session';

const star = {
  props: state => {
    const starUser = getStarInfo(state);
    return {
      starUser,
      activeUserId: activeUserId(state),
      followStatus: getUserFollowStatus(state, starUser.starInfo?.starUserId),
    };
  },
  actions: {fetchStar, follow, unfollow, fetchUserFollowStatus},
  injectedProps: 'none',
  injectedActions: 'none',
} satisfies ContainerSpec;

/** Provides the user who is the star of the current term. */
export const StarContainer = <View,>(own: ContainerProps<View, typeof star>) => <Container spec={star} {...own} />;
