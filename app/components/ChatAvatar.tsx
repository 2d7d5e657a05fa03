import type {ImageStyle} from 'expo-image';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {DefaultAvatar} from '@/app/img';
import {CacheImage} from './CacheImage';
import {thumbnailUrl} from './pictures/thumbnailUrl';

interface ChatAvatarProps {
  /** Shown until `uri` has loaded. */
  localUri?: string;
  uri?: string;
  containerStyle?: StyleProp<ViewStyle>;
  borderStyle?: StyleProp<ViewStyle>;
}

export const ChatAvatar = ({localUri, uri, containerStyle, borderStyle}: ChatAvatarProps) => (
  <View style={[containerStyle, borderStyle, styles.box]}>
    <CacheImage
      uri={uri && thumbnailUrl(uri)}
      defaultSource={localUri ? {uri: localUri} : DefaultAvatar}
      style={[containerStyle as ImageStyle, styles.picture]}
    />
  </View>
);

const styles = StyleSheet.create({
  box: {overflow: 'hidden'},
  picture: {position: 'absolute', top: 0, left: 0, margin: 0},
});
