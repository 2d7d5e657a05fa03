import {ImageBackground, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Colors} from '@/app/constants/Theme';
import {smallImage} from '@/app/services/imageAddresses';

interface ClassPictureProps {
  ground: ImageSourcePropType;
  coverImage?: string;
  name?: string;
  size: number;
}

/** The cover and the name of a class on a decorated background. */
export const ClassPicture = ({ground, coverImage, name, size}: ClassPictureProps) => (
  <ImageBackground source={ground} resizeMode="contain" style={styles.ground}>
    <View style={[styles.frame, {width: size + 4, height: size + 4}]}>
      {Boolean(coverImage) && (
        <CacheImage uri={smallImage(coverImage, size, size)} style={[styles.cover, {width: size, height: size}]} />
      )}
      <View style={[styles.strip, {width: size}]}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
      </View>
    </View>
  </ImageBackground>
);

const styles = StyleSheet.create({
  ground: {width: 223, height: 91, alignItems: 'center', justifyContent: 'flex-end'},
  frame: {
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: '#a1d3ff',
    alignItems: 'center',
    justifyContent: 'center',
  },
  cover: {borderRadius: 5},
  strip: {
    position: 'absolute',
    bottom: 2,
    minHeight: 25,
    borderBottomLeftRadius: 5,
    borderBottomRightRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.alphaBlack04,
  },
  name: {fontSize: 12, fontWeight: 'bold', color: Colors.white},
});
