import {Image, type ImageStyle} from 'expo-image';
import {type ImageSourcePropType, type LayoutChangeEvent, type StyleProp, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {prefetchPictures} from '@/app/platform/prefetchPictures';
import {secureUrl} from '@/app/platform/webUrl';
import {useFailedSources} from './useFailedSources';

prefetchPictures(DefaultPhoto);

export interface CacheImageProps {
  uri?: string;
  /** Shown while the picture loads, and in its place if `uri` is missing or can't be loaded. */
  defaultSource?: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  maxHeight?: number;
  onLayout?: (event: LayoutChangeEvent) => void;
}

export function CacheImage({uri, defaultSource, style, maxHeight, onLayout}: CacheImageProps) {
  const [failed, addFailed] = useFailedSources();
  const hasPicture = uri || defaultSource;
  const source = hasPicture && [uri, defaultSource ?? DefaultPhoto].find(each => each && !failed.includes(each));
  if (!source) return <View style={[style, {maxHeight}]} onLayout={onLayout} />;
  const isWanted = source === uri;
  return (
    <Image
      // a new key removes the failed `<img>`: browsers would show an error icon until the next picture has loaded
      key={uri && !isWanted ? 'failed' : 'usual'}
      source={isWanted ? {uri: secureUrl(source as string)} : (source as number)}
      placeholder={isWanted ? (defaultSource as number) : undefined}
      placeholderContentFit="cover"
      style={[styles.picture, style, {maxHeight}]}
      onError={() => addFailed(source)}
      onLayout={onLayout}
    />
  );
}

const styles = StyleSheet.create({picture: {backgroundColor: Colors.trans}});
