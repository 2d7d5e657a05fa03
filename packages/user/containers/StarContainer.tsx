import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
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
export type StarGiven = GivenBy<typeof star>;

/** The star of the term. */
export const StarContainer = <View,>(own: Shows<View, typeof star>) => <Container spec={star} {...own} />;
