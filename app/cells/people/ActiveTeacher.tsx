import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {SchoolDetail} from '@/app/constants/userTypes';
import {SchoolActive} from '@/app/img';
import {transformBigNum} from '@/app/services/CommonUtils';
import {plain} from '@/packages/common/plain';
import type {Author} from '../parts/AuthorView';
import {PersonRow, profileOpener} from './PersonRow';
import type {CardPlace} from './UserCard';

interface ActiveTeacherProps {
  user?: Author;
  detail?: SchoolDetail;
  rankValue?: number;
  passedProps?: CardPlace;
}

/** A teacher whose work on the app counts. */
export const ActiveTeacher = memo(({rankValue, passedProps, ...given}: ActiveTeacherProps) => {
  const user = plain<Author>(given.user) ?? {};
  const detail = plain<SchoolDetail>(given.detail);
  return (
    <PersonRow
      user={user}
      line={detail?.school}
      right={
        <View style={styles.score}>
          <Image source={SchoolActive} />
          <Text style={styles.figure}>{transformBigNum(rankValue)}</Text>
        </View>
      }
      customAnalPayload={{event: '发现-校园-点击活跃名师'}}
      onPress={profileOpener(user.id, passedProps?.from, {userInfo: user, userDetail: detail})}
      divider={passedProps?.isLastRow ? 'none' : 'indented'}
    />
  );
});
export default ActiveTeacher;

const styles = StyleSheet.create({
  score: {flexDirection: 'row', alignItems: 'center', gap: 4},
  figure: {fontSize: Sizes.font14, color: Colors.text75},
});
