import {Image, type ImageStyle} from 'expo-image';
import {type ImageSourcePropType, type LayoutChangeEvent, type StyleProp, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {fetchAhead} from '@/app/platform/fetchAhead';
import {safeAddress} from '@/app/platform/webAddress';
import {useFailed} from './useFailed';

fetchAhead(DefaultPhoto);

export interface CacheImageProps {
  uri?: string;
  /** Shown without an address, until the picture has come, and when it can't be had. */
  defaultSource?: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  maxHeight?: number;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** A picture from the network; it is kept on the device. */
export function CacheImage({uri, defaultSource, style, maxHeight, onLayout}: CacheImageProps) {
  const [failed, addFailed] = useFailed();
  const hasPicture = uri || defaultSource;
  const source = hasPicture && [uri, defaultSource ?? DefaultPhoto].find(each => each && !failed.includes(each));
  if (!source) return <View style={[style, {maxHeight}]} onLayout={onLayout} />;
  const isWanted = source === uri;
  return (
    <Image
      // a browser would leave its own sign of a broken picture until the next one has come
      key={uri && !isWanted ? 'failed' : 'usual'}
      source={isWanted ? {uri: safeAddress(source as string)} : (source as number)}
      placeholder={isWanted ? (defaultSource as number) : undefined}
      placeholderContentFit="cover"
      style={[styles.picture, style, {maxHeight}]}
      onError={() => addFailed(source)}
      onLayout={onLayout}
    />
  );
}

const styles = StyleSheet.create({picture: {backgroundColor: Colors.trans}});
