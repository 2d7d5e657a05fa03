import {Image, ImageBackground, StyleSheet, Text, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {Colors, Sizes} from '@/app/constants/Theme';
import {IconwexaSchoolstar, IconwexaSchoolstarBg, SchoolApproveSmall} from '@/app/img';

interface StarFrameProps {
  uri?: string;
  /** The width of the whole frame. */
  width: number;
  /** The size of the school's picture. */
  size: number;
  onPress?: () => void;
}

/** The picture of a star school, in a ring with a ribbon. */
export const StarSchoolPicture = ({uri, width, size, onPress}: StarFrameProps) => {
  const scale = width / WIDTH;
  const ring = size + 6;
  return (
    <ImageBackground source={IconwexaSchoolstarBg} style={[styles.frame, {width, height: HEIGHT * scale}]}>
      <View style={[styles.ring, {width: ring, height: ring, borderRadius: ring / 2}]}>
        <RoundAvatar uri={uri} size={size} onPress={onPress} />
      </View>
      <Image
        source={IconwexaSchoolstar}
        style={[styles.ribbon, {bottom: 6 * scale, width: 132 * scale, height: 25 * scale}]}
      />
    </ImageBackground>
  );
};

export const CertifiedPill = () => (
  <View style={styles.pill}>
    <Image source={SchoolApproveSmall} />
    <Text style={styles.pillText}>WEXA官方认证学校</Text>
  </View>
);

const WIDTH = 256;
const HEIGHT = 116;

const styles = StyleSheet.create({
  frame: {alignItems: 'center', justifyContent: 'center'},
  ring: {alignItems: 'center', justifyContent: 'center', borderWidth: 1.5, borderColor: '#f5a623'},
  ribbon: {position: 'absolute'},
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 10,
    borderColor: Colors.mainColor,
  },
  pillText: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.mainColor},
});
