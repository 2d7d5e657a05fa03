import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {Author} from '../parts/AuthorView';
import {profileOpener} from '../people/PersonRow';

const openUser = (user: Author, from?: Attribution) => profileOpener(user.id, from, {userInfo: user})?.();

export const UserName = ({user, from}: {user: Author; from?: Attribution}) => (
  <TouchButton changeOpacity onPress={() => openUser(user, from)} buttonStyle={styles.user}>
    <Text numberOfLines={1} style={styles.name}>
      {user.nickname || '没有名字你要上天吗'}
    </Text>
  </TouchButton>
);

interface RecordRowProps {
  user?: Author;
  from?: Attribution;
  isLastRow?: boolean;
  onPress: () => void;
  children: ReactNode;
}

export const ReactionRow = ({user = {}, from, isLastRow, onPress, children}: RecordRowProps) => (
  <TouchRow
    changeUnderlayColor
    underlayColor={Colors.bgColorF5}
    onPress={onPress}
    buttonStyle={styles.block}
    style={styles.row}
  >
    <TouchButton changeOpacity accessibilityLabel="头像" onPress={() => openUser(user, from)}>
      <RoundAvatar person={user} size={32} />
    </TouchButton>
    <View style={styles.column}>
      {children}
      {isLastRow ? <View style={styles.divider} /> : <Divider style={styles.divider} />}
    </View>
  </TouchRow>
);

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', gap: 10, paddingTop: 14, paddingHorizontal: 15},
  column: {flex: 1},
  divider: {marginTop: 14},
  user: {flexShrink: 1},
  name: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.textBB9},
});
