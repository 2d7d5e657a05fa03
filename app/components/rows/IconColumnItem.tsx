import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {AnalyticsPayload} from '../TouchButton';
import {Row, RowAvatar, rowStyles} from './Row';

interface IconColumnItemProps {
  iconUri?: ImageSourcePropType;
  bigIcon?: boolean;
  text?: string;
  /** With `avatarUri` or `isAvatar` the row shows the user's avatar and `nickname` instead of `iconUri` and `text`. */
  avatarUri?: string;
  isAvatar?: boolean;
  nickname?: string;
  data?: string | number;
  analPayload?: AnalyticsPayload;
  action?: () => void;
}

/** A row of a settings page: an icon and a text, or the user's avatar and nickname. */
export function IconColumnItem({iconUri, bigIcon, text, data, analPayload, action, ...props}: IconColumnItemProps) {
  const hasAvatar = Boolean(props.avatarUri || props.isAvatar);
  return (
    <Row
      hasAvatar={hasAvatar}
      analPayload={analPayload}
      action={action}
      left={
        <View style={styles.left}>
          {hasAvatar ? (
            <RowAvatar uri={props.avatarUri} />
          ) : (
            iconUri && <Image source={iconUri} style={bigIcon ? styles.bigIcon : styles.icon} resizeMode="contain" />
          )}
          <View style={styles.texts}>
            <Text style={rowStyles.title} numberOfLines={1}>
              {hasAvatar ? props.nickname : text}
            </Text>
            {hasAvatar && <Text style={styles.hint}>查看或编辑个人资料</Text>}
          </View>
        </View>
      }
      right={
        data !== undefined &&
        data !== '' && (
          <Text style={styles.data} numberOfLines={1}>
            {data}
          </Text>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  left: {flexShrink: 1, flexDirection: 'row', alignItems: 'center'},
  icon: {width: 20, height: 20},
  bigIcon: {width: 28, height: 28},
  texts: {flexShrink: 1, marginLeft: 12},
  hint: {marginTop: 6, fontSize: Sizes.font12, color: Colors.text96},
  data: {flexShrink: 1, fontSize: Sizes.font15, color: Colors.text96},
});
