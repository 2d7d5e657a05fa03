import {Image, type ImageStyle} from 'expo-image';
import {type ImageSourcePropType, type StyleProp, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';

export interface CacheImageProps {
  uri?: string;
  /** Shown without an address, and until the picture has come. */
  defaultSource?: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  maxHeight?: number;
}

/** A picture from the network; it is kept on the device. */
export function CacheImage({uri, defaultSource, style, maxHeight}: CacheImageProps) {
  if (!uri && !defaultSource) return <View style={[style, {maxHeight}]} />;
  return (
    <Image
      source={uri ? {uri} : (defaultSource as number)}
      placeholder={uri ? (defaultSource as number) : undefined}
      placeholderContentFit="cover"
      style={[styles.picture, style, {maxHeight}]}
    />
  );
}

const styles = StyleSheet.create({picture: {backgroundColor: Colors.trans}});
