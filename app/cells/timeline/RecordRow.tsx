import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Avatar} from '@/app/components/Avatar';
import {Divider} from '@/app/components/Divider';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {Author} from '../parts/AuthorView';
import {publicInfo} from '../parts/publicInfo';

const openUser = (user: Author, from?: Attribution) => {
  if (user.id)
    open('PERSONAL_PROFILE', {userId: user.id, userInfo: publicInfo(user), from: calcuStatFromParam('user', from)});
};

/** A name that leads to its user. */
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

/** What somebody wrote, beside his picture. */
export const RecordRow = ({user = {}, from, isLastRow, onPress, children}: RecordRowProps) => (
  <TouchRow
    changeUnderlayColor
    underlayColor={Colors.bgColorF5}
    onPress={onPress}
    buttonStyle={styles.block}
    style={styles.row}
  >
    <TouchButton changeOpacity accessibilityLabel="头像" onPress={() => openUser(user, from)}>
      <Avatar isUser uri={user.avatar} gender={user.gender} width={32} height={32} radius={16} />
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
