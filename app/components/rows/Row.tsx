import type {ReactNode} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey, DefaultPhoto} from '@/app/img';
import {CacheImage} from '../CacheImage';
import {PAGE_WIDTH} from '../pageMetrics';
import {thumbnailUrl} from '../pictures/thumbnailUrl';
import {RoundAvatar} from '../RoundAvatar';
import {type AnalyticsPayload, TouchButton} from '../TouchButton';

interface RowProps {
  left: ReactNode;
  right?: ReactNode;
  /** Rows with an avatar are taller. */
  hasAvatar?: boolean;
  hiddenArrow?: boolean;
  disabled?: boolean;
  analPayload?: AnalyticsPayload;
  action?: () => void;
}

/** The base of all rows of a settings page: content on the left and on the right, and an arrow. */
export const Row = ({left, right, hasAvatar, hiddenArrow, disabled, analPayload, action}: RowProps) => (
  <TouchButton
    changeUnderlayColor
    analPayload={analPayload}
    disabled={disabled}
    onPress={action && (() => action())}
    buttonStyle={styles.button}
    style={[styles.row, hasAvatar && styles.tall]}
  >
    {left}
    <View style={styles.right}>
      {right}
      {!hiddenArrow && <Image source={ArrowRightGrey} style={styles.arrow} resizeMode="cover" />}
    </View>
  </TouchButton>
);

interface RowAvatarProps {
  uri?: string;
  isGroup?: boolean;
  gender?: number;
}

/** The avatar of a user is round, that of a group has rounded corners. Pressing the avatar presses the row. */
export const RowAvatar = ({uri, isGroup, gender}: RowAvatarProps) =>
  isGroup ? (
    <CacheImage uri={uri && thumbnailUrl(uri)} defaultSource={DefaultPhoto} style={styles.cover} />
  ) : (
    <RoundAvatar person={{avatar: uri, gender}} size={AVATAR} />
  );

const AVATAR = 48;

export const rowStyles = StyleSheet.create({
  title: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  value: {flexShrink: 1, fontSize: Sizes.font14, color: Colors.text96, textAlign: 'right'},
});

const styles = StyleSheet.create({
  button: {width: PAGE_WIDTH, backgroundColor: Colors.white},
  row: {
    minHeight: 47,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  tall: {minHeight: 79},
  cover: {width: AVATAR, height: AVATAR, borderRadius: 4.5},
  right: {flexShrink: 1, marginLeft: 10, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end'},
  arrow: {width: 8, height: 13, marginLeft: 10},
});
