import {Image, type ImageStyle} from 'expo-image';
import {useState} from 'react';
import {type ImageSourcePropType, type LayoutChangeEvent, type StyleProp, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';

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
  const [failedUri, setFailedUri] = useState<string>();
  if (!uri && !defaultSource) return <View style={[style, {maxHeight}]} onLayout={onLayout} />;
  const isWanted = Boolean(uri) && uri !== failedUri;
  return (
    <Image
      source={isWanted ? {uri} : ((defaultSource ?? DefaultPhoto) as number)}
      placeholder={isWanted ? (defaultSource as number) : undefined}
      placeholderContentFit="cover"
      style={[styles.picture, style, {maxHeight}]}
      onError={() => setFailedUri(uri)}
      onLayout={onLayout}
    />
  );
}

const styles = StyleSheet.create({picture: {backgroundColor: Colors.trans}});
