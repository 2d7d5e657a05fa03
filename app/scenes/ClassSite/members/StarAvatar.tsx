import {Image, StyleSheet, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {Colors} from '@/app/constants/Theme';
import {Crown} from '@/app/img';

interface StarAvatarProps {
  user: {avatar?: string; gender?: number};
  /** Diameter, including the ring. */
  size: number;
  onPress?: () => void;
}

export function StarAvatar({user, size, onPress}: StarAvatarProps) {
  const crown = size * 0.45;
  return (
    <View style={[styles.ring, {width: size, height: size, borderRadius: size / 2}]}>
      <RoundAvatar person={user} size={size - 2 * RING} onPress={onPress} />
      <Image source={Crown} style={[styles.crown, {width: crown, height: crown, top: -crown * 0.55}]} />
    </View>
  );
}

const RING = 2;

const styles = StyleSheet.create({
  ring: {alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.yellowEC},
  crown: {position: 'absolute', left: -4, transform: [{rotate: '-30deg'}], pointerEvents: 'none'},
});
