import {StyleSheet, Text, View} from 'react-native';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {followEvent} from './card';

interface CardHeadProps {
  picture?: string;
  name?: string;
  school?: string;
  followeeId?: string;
  type?: 'user' | 'group';
  onPress?: () => void;
  /** Called instead of `onPress` when the picture is pressed. */
  onPicturePress?: () => void;
}

/** The user or group that a card is about, with a follow button. */
export const CardHead = ({picture, name, school, followeeId, type, onPress, onPicturePress}: CardHeadProps) => (
  <View style={styles.row}>
    <RoundAvatar uri={picture} size={32} onPress={onPicturePress ?? onPress} />
    <TouchButton changeOpacity onPress={onPress && (() => onPress())} buttonStyle={styles.names} style={styles.texts}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {Boolean(school) && (
        <Text numberOfLines={1} style={styles.school}>
          {school}
        </Text>
      )}
    </TouchButton>
    <FollowButton followeeId={followeeId} type={type} customAnalPayload={followEvent} />
  </View>
);

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', marginBottom: 12},
  names: {flex: 1},
  texts: {minHeight: 36, justifyContent: 'center', paddingHorizontal: 10},
  name: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.textBB9},
  school: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.text75},
});
