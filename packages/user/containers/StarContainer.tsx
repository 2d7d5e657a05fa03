import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {fetchStar} from '../actions/stars';
import {getStarInfo, getUserFollowStatus} from '../selectors/people';
import {activeUserId} from '../selectors/session';

const star: ContainerSpec = {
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
};

/** The star of the term. */
export const StarContainer = (own: ContainerProps) => <Container spec={star} {...own} />;
