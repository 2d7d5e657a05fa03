import type {ImageStyle} from 'expo-image';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {getRandomDefaultAvatar} from '@/app/constants/userTypes';
import {AnonymousAvatar, DefaultAvatar} from '@/app/img';
import {open} from '@/app/router';
import {CacheImage} from './CacheImage';
import {thumbnailUrl} from './pictures/thumbnailUrl';
import {type AnalyticsPayload, TouchButton} from './TouchButton';

export interface AvatarProps {
  uri?: string;
  width?: number;
  height?: number;
  radius?: number;
  /** Shows the default picture for `gender` (0 is female, 1 male) if `uri` is missing. */
  isUser?: boolean;
  gender?: number;
  /** Shows a neutral picture instead of the user's own and ignores presses, because the user is anonymous. */
  anonymousFlag?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  shadow?: boolean;
  shadowStyle?: StyleProp<ViewStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  activeOpacity?: number;
  /** Called instead of opening the profile. */
  onPress?: () => void;
  userId?: string;
  viewProfileEnabled?: boolean;
  isSelf?: boolean;
  from?: unknown;
  /** This and `customAnalPayload` are reported when a press opens the profile, but not when it calls `onPress`. */
  analPayload?: AnalyticsPayload;
  customAnalPayload?: AnalyticsPayload;
}

export function Avatar(props: AvatarProps) {
  const {width, height, radius, containerStyle, shadow, shadowStyle, buttonStyle, activeOpacity = 0.5} = props;
  const {onPress, userId, viewProfileEnabled, isSelf, from, anonymousFlag} = props;
  const isLink = !onPress && Boolean(userId && viewProfileEnabled);
  const canPress = !anonymousFlag && (onPress || isLink);
  const press = onPress ? () => onPress() : () => open('PERSONAL_PROFILE', {userId, isSelf, from: from || ''});
  const picture = (
    <CacheImage
      uri={props.uri && !anonymousFlag ? thumbnailUrl(props.uri) : undefined}
      defaultSource={defaultPicture(props)}
      style={[{width, height, borderRadius: radius}, styles.picture, containerStyle as ImageStyle]}
    />
  );
  return (
    <TouchButton
      changeOpacity
      activeOpacity={activeOpacity}
      onPress={canPress ? press : undefined}
      analPayload={isLink ? props.analPayload : undefined}
      customAnalPayload={isLink ? props.customAnalPayload : undefined}
      buttonStyle={buttonStyle}
      // if a press does nothing, screen readers call the avatar a picture, not a button
      accessibilityRole={canPress ? undefined : 'image'}
      accessibilityLabel="头像"
    >
      {shadow ? <View style={[styles.shadow, {borderRadius: radius}, shadowStyle]}>{picture}</View> : picture}
    </TouchButton>
  );
}

function defaultPicture({isUser, gender, anonymousFlag}: AvatarProps) {
  if (anonymousFlag) return AnonymousAvatar;
  return (isUser && getRandomDefaultAvatar(gender)) || DefaultAvatar;
}

const styles = StyleSheet.create({
  picture: {backgroundColor: Colors.trans, overflow: 'hidden'},
  shadow: {boxShadow: '0 2px 8px rgba(0, 0, 0, 0.15)'},
});
