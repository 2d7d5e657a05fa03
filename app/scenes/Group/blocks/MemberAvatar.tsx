import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {Colors} from '@/app/constants/Theme';

interface MemberAvatarProps {
  user?: {avatar?: string; gender?: number};
  /** Style of the ring around the picture. */
  style?: StyleProp<ViewStyle>;
}

/** One avatar in a row of members. It has no tap action, because the whole row is the button. */
export const MemberAvatar = ({user = {}, style}: MemberAvatarProps) => (
  <View style={[styles.ring, style]}>
    <RoundAvatar person={user} gender={user.gender ?? 0} size={SIZE} />
  </View>
);

const SIZE = 24;
const RING = SIZE + 2;

const styles = StyleSheet.create({
  ring: {
    width: RING,
    height: RING,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: RING / 2,
    borderColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
});
