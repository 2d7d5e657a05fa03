import {memo} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {getClassNo, getGrade, type UserSchool} from '@/app/constants/userTypes';
import {Crown} from '@/app/img';
import type {Author} from '../parts/AuthorView';
import {profileOpener} from './PersonRow';
import {type CardPassedProps, UserCard} from './UserCard';

interface Star {
  userId?: string;
  rankValue?: number;
}

interface UserRankingStarProps extends Star {
  data?: Star;
  user?: Author;
  detail?: UserSchool;
  passedProps?: CardPassedProps;
}

/** One of a school's most active users this month. */
export const UserRankingStar = memo(({data, user = {}, detail, passedProps, ...row}: UserRankingStarProps) => {
  const {userId, rankValue = 0} = data ?? row;
  const press = profileOpener(userId, passedProps?.from, {userInfo: user, userDetail: detail});
  return (
    <UserCard
      userId={userId}
      nickname={user.nickname}
      avatar={
        <View style={styles.star}>
          <Image source={Crown} style={styles.crown} />
          <View style={styles.ring}>
            <RoundAvatar person={user} size={56} activeOpacity={1} onPress={press} />
          </View>
        </View>
      }
      lines={[getGrade(detail).slice(0, 1) + getClassNo(detail), `本月活跃度 ${rankValue}`]}
      height={207}
      passedProps={passedProps}
      onPress={press}
    />
  );
});
export default UserRankingStar;

const styles = StyleSheet.create({
  star: {alignItems: 'center'},
  crown: {width: 24, height: 24, marginBottom: -6, zIndex: 1},
  ring: {borderWidth: 2, borderRadius: 30, borderColor: '#ffec1f'},
});
