import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserMedal, fetchUserPopoverAvatarInfo, fetchUserProfileCounts} from '../actions/social';
import {fetchUserInfo} from '../actions/users';
import {activeUserId} from '../selectors/session';

const popoverAvatar: ContainerSpec = {
  props: state => ({activeUserId: activeUserId(state)}),
  actions: {fetchUserInfo, fetchUserMedal, fetchUserProfileCounts, fetchUserPopoverAvatarInfo},
  injectedProps: 'none',
};

export const PopoverAvatarContainer = (own: ContainerProps) => <Container spec={popoverAvatar} {...own} />;
