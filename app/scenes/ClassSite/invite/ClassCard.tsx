import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AddClassBg, DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';

const LONGEST_NAME = 5;

const shortName = (name: string) => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME - 1)}...` : name);

export const ClassCard = ({name, coverImage}: {name: string; coverImage?: string}) => (
  <View style={styles.card}>
    <Image source={AddClassBg} resizeMode="contain" style={styles.ground} />
    <View style={styles.cover}>
      <CacheImage
        uri={coverImage && smallImage(coverImage, SIZE, SIZE)}
        defaultSource={DefaultPhoto}
        style={styles.picture}
      />
      <View style={styles.band}>
        <Text numberOfLines={1} style={styles.name}>
          {shortName(name)}
        </Text>
      </View>
    </View>
  </View>
);

const SIZE = 52;

const styles = StyleSheet.create({
  card: {width: 308, alignItems: 'center', justifyContent: 'center'},
  ground: {width: 308},
  cover: {position: 'absolute', width: SIZE, height: SIZE, borderRadius: 4, overflow: 'hidden'},
  picture: {width: SIZE, height: SIZE, backgroundColor: Colors.bgF2},
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.alphaBlack05,
  },
  name: {fontSize: Sizes.font9, color: Colors.white},
});
