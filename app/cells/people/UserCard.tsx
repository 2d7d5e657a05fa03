import type {ReactNode} from 'react';
import {StyleSheet, Text} from 'react-native';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FollowButton} from '../parts/FollowButton';
import {CardSpace} from '../strips/CardSpace';

export interface CardPassedProps {
  index?: number;
  isLastRow?: boolean;
  analPayload?: AnalyticsPayload;
  rule?: string;
  from?: any;
}

interface UserCardProps {
  userId?: string;
  nickname?: string;
  avatar: ReactNode;
  lines: string[];
  height: number;
  passedProps?: CardPassedProps;
  /** Makes the follow button fetch its own status. */
  isSingle?: boolean;
  onPress?: () => void;
}

export const UserCard = ({
  userId,
  nickname,
  avatar,
  lines,
  height,
  passedProps = {},
  isSingle,
  onPress,
}: UserCardProps) => (
  <CardSpace index={passedProps.index} isLast={passedProps.isLastRow}>
    <TouchRow
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      analPayload={passedProps.analPayload}
      onPress={onPress}
      buttonStyle={styles.button}
      style={[styles.card, {minHeight: height}]}
    >
      {avatar}
      <RowBody style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {nickname}
        </Text>
        {lines.map((line, index) => (
          <Text key={index} numberOfLines={1} style={styles.line}>
            {line}
          </Text>
        ))}
      </RowBody>
      <FollowButton followeeId={userId} isSingle={isSingle} buttonStyle={styles.follow} />
    </TouchRow>
  </CardSpace>
);

const styles = StyleSheet.create({
  button: {borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.white},
  card: {
    width: 145,
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 4,
    borderColor: Colors.BrColor,
  },
  texts: {alignItems: 'center', gap: 3, maxWidth: '100%'},
  name: {fontSize: Sizes.font14, lineHeight: 20, fontWeight: 'bold', color: Colors.mainTextColor},
  line: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.text75},
  follow: {width: 120, alignItems: 'center', marginTop: 'auto'},
});
