import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {fetchUserMedal, fetchUserPopoverAvatarInfo, fetchUserProfileCounts} from '../actions/social';
import {fetchUserInfo} from '../actions/users';
import {activeUserId} from '../selectors/session';

const popoverAvatar = {
  props: state => ({activeUserId: activeUserId(state)}),
  actions: {fetchUserInfo, fetchUserMedal, fetchUserProfileCounts, fetchUserPopoverAvatarInfo},
  injectedProps: 'none',
} satisfies ContainerSpec;
export type PopoverAvatarGiven = GivenBy<typeof popoverAvatar>;

export const PopoverAvatarContainer = <View,>(own: Shows<View, typeof popoverAvatar>) => (
  <Container spec={popoverAvatar} {...own} />
);
