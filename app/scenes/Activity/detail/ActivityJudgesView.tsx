import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DEFAULT_NICK_NAME} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import type {Judge} from '@/packages/common/contract/groupShapes';
import {plain} from '@/packages/common/plain';

export const ActivityJudgesView = memo(({judges}: {judges?: readonly Judge[]}) => {
  const shown = plain<Judge[] | undefined>(judges);
  if (!shown?.length) return null;
  return (
    <View style={styles.block}>
      <Text accessibilityRole="header" style={styles.heading}>
        评委信息
      </Text>
      <View style={styles.box}>
        {shown.map((judge, index) => (
          <JudgeInfo key={judge.judgeUser?.objectId ?? index} {...judge} />
        ))}
      </View>
      <RightDivider style={styles.end} />
    </View>
  );
});

function JudgeInfo({judgeUser, judgeUserDetail, judgeIntro}: Judge) {
  const {objectId: userId, nickname} = judgeUser ?? {};
  const openProfile = () => open('PERSONAL_PROFILE', {userId, userInfo: judgeUser});
  return (
    <View style={styles.judge}>
      <View style={styles.person}>
        <RoundAvatar person={judgeUser} size={40} userId={userId} viewProfileEnabled />
        <View style={styles.names}>
          <TouchButton changeOpacity onPress={userId ? openProfile : undefined} buttonStyle={styles.link}>
            <Text numberOfLines={1} style={styles.name}>
              {nickname || DEFAULT_NICK_NAME}
            </Text>
          </TouchButton>
          {Boolean(judgeUserDetail?.school) && (
            <Text numberOfLines={1} style={styles.school}>
              {judgeUserDetail.school}
            </Text>
          )}
        </View>
      </View>
      <Text style={styles.intro}>{judgeIntro}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white, paddingTop: 20},
  heading: {
    marginHorizontal: 15,
    marginBottom: 12,
    fontSize: Sizes.font15,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  box: {
    marginHorizontal: 15,
    padding: 20,
    gap: 20,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Colors.raterTeacherViewBox,
    backgroundColor: Colors.raterTeacherView,
  },
  judge: {gap: 12},
  person: {flexDirection: 'row', alignItems: 'center', gap: 10},
  names: {flex: 1, alignItems: 'flex-start', gap: 3},
  link: {maxWidth: '100%'},
  name: {fontSize: Sizes.font15, lineHeight: 20, color: Colors.mainTextColor},
  school: {fontSize: Sizes.font12, color: Colors.text96},
  intro: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
  end: {marginTop: 25},
});
