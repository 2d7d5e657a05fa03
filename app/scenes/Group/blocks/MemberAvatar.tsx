import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Avatar} from '@/app/components/Avatar';
import {Colors} from '@/app/constants/Theme';

interface MemberAvatarProps {
  user?: {avatar?: string; gender?: number};
  /** Of the ring around the picture. */
  style?: StyleProp<ViewStyle>;
}

/** Somebody in a row of small pictures; the row around them is the button. */
export const MemberAvatar = ({user = {}, style}: MemberAvatarProps) => (
  <View style={[styles.ring, style]}>
    <Avatar isUser uri={user.avatar} gender={user.gender ?? 0} width={SIZE} height={SIZE} radius={SIZE / 2} />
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
