import {Image, StyleSheet, Text, View} from 'react-native';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {getUserTypeProps} from '@/app/constants/IdentityIcons';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MineCenterMore, MineVipCrown} from '@/app/img';
import {open} from '@/app/router';
import {AuditCenterCard, StatisticsCard} from './MineCards';
import {MineScenery} from './MineScenery';
import type {MineProps} from './mineProps';

interface MineHeaderProps extends MineProps {
  isVip: boolean;
}

export const MineHeader = (props: MineHeaderProps) => (
  <View style={styles.header}>
    <MineScenery />
    <UserRow {...props} />
    <StatisticsCard {...props} />
    {props.isShowManageButton && <AuditCenterCard {...props} />}
  </View>
);

function UserRow({activeUserId, activeUserInfo, activeUserDetail, editorRole, isVip}: MineHeaderProps) {
  const {type, nickname} = activeUserInfo;
  const isCertified = type === 'teacher' && activeUserDetail.teacherIdentifiedStatus === 'review_passed';
  const badges = [isCertified ? 'certifiedTeacher' : '', type, editorRole].flatMap(
    name => getUserTypeProps(name) ?? [],
  );
  const openProfile = () =>
    open('PERSONAL_PROFILE', {
      userId: activeUserId,
      isSelf: true,
      from: calcuStatFromParam('user', {source: 'mine', subSource: '', objectId: activeUserId}),
    });
  return (
    <TouchButton changeOpacity onPress={openProfile} style={styles.user}>
      <View style={[styles.ring, isVip && styles.goldRing]}>
        <RoundAvatar person={activeUserInfo} size={AVATAR} />
        {isVip && <Image source={MineVipCrown} accessibilityLabel="会员" style={styles.crown} />}
      </View>
      <View style={styles.names}>
        <Text style={styles.nickname} numberOfLines={1}>
          {nickname}
        </Text>
        <View style={styles.badges}>
          {badges.map((badge, index) => (
            <Image key={index} source={badge} />
          ))}
        </View>
      </View>
      <Image source={MineCenterMore} />
    </TouchButton>
  );
}

const AVATAR = 59;

const styles = StyleSheet.create({
  header: {paddingTop: NAV_BAR_HEIGHT},
  user: {minHeight: AVATAR + 4, marginHorizontal: 18, flexDirection: 'row', alignItems: 'center'},
  ring: {borderWidth: 2, borderRadius: AVATAR / 2 + 2, borderColor: Colors.white},
  goldRing: {borderColor: '#FFDD52'},
  crown: {position: 'absolute', top: 0, right: 0, width: 16, height: 16},
  names: {flex: 1, marginHorizontal: 12, gap: 6},
  nickname: {fontSize: Sizes.font18, fontWeight: 'bold', color: Colors.mainTextColor},
  badges: {flexDirection: 'row', gap: 6},
});
