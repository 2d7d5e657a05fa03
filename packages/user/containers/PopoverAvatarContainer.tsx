import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserMedal, fetchUserPopoverAvatarInfo, fetchUserProfileCounts} from '../actions/social';
import {fetchUserInfo} from '../actions/users';
import {activeUserId} from '../selectors/session';

const popoverAvatar = {
  props: state => ({activeUserId: activeUserId(state)}),
  actions: {fetchUserInfo, fetchUserMedal, fetchUserProfileCounts, fetchUserPopoverAvatarInfo},
  injectedProps: 'none',
} satisfies ContainerSpec;

/** Provides the actions that fetch the data for a user's card. */
export const PopoverAvatarContainer = <View,>(own: ContainerProps<View, typeof popoverAvatar>) => (
  <Container spec={popoverAvatar} {...own} />
);
