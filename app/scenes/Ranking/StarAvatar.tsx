import {Image, ImageBackground, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AvatarMask} from '@/app/img';
import type {StarAuthor} from '@/app/services/rankBoard';

interface StarAvatarProps {
  star: StarAuthor;
  size: number;
  crown: ImageSourcePropType;
  onPress?: () => void;
}

/** A star author with his crown and the number of his term. */
export const StarAvatar = ({star: {starInfo, starUserInfo = {}}, size, crown, onPress}: StarAvatarProps) => (
  <View>
    <View style={[styles.ring, {borderRadius: size}]}>
      <RoundAvatar person={starUserInfo} size={size} onPress={onPress} />
    </View>
    <Image source={crown} style={styles.crown} />
    <ImageBackground source={AvatarMask} style={styles.term} imageStyle={styles.mask}>
      <Text style={styles.termText}>{`第${starInfo?.termCnt || ''}期`}</Text>
    </ImageBackground>
  </View>
);

const styles = StyleSheet.create({
  ring: {borderWidth: 2, borderColor: Colors.yellowEC},
  crown: {position: 'absolute', top: -9, left: -7, transform: [{rotate: '-30deg'}]},
  term: {position: 'absolute', left: 0, right: 0, bottom: -3, height: 18, alignItems: 'center', pointerEvents: 'none'},
  mask: {resizeMode: 'contain'},
  termText: {fontSize: Sizes.font10, lineHeight: 18, color: Colors.white},
});
