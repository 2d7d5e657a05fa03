import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {fetchUserFollowStatus, follow, unfollow} from '../actions/follows';
import {addNewSuperStar, fetchTermStars, searchStarUsers} from '../actions/stars';
import {fetchUserPermissions} from '../actions/users';
import {getStarList, getStarListTotalCnt} from '../selectors/people';
import {haveSetSuperStarPerm} from '../selectors/permissions';
import {activeUserId, getUserPermissions} from '../selectors/session';

const starList = {
  props: state => ({
    starInfoList: getStarList(state),
    haveSetSuperStarPerm: haveSetSuperStarPerm(getUserPermissions(state, activeUserId(state))),
    totalCnt: getStarListTotalCnt(state),
    activeUserId: activeUserId(state),
  }),
  actions: {
    fetchTermStars,
    follow,
    unfollow,
    addNewSuperStar,
    searchStarUsers,
    fetchUserPermissions,
    fetchUserFollowStatus,
  },
  injectedProps: 'none',
  injectedActions: 'none',
} satisfies ContainerSpec;
export type StarListProvidedProps = ProvidedProps<typeof starList>;

export const StarListContainer = <View,>(own: ContainerProps<View, typeof starList>) => (
  <Container spec={starList} {...own} />
);
