import {useEffect, useState} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnUp, Spread} from '@/app/img';
import {collectStatDatas} from '@/app/services/analytics';
import {collapseEmptyLines, truncate} from '@/app/services/CommonUtils';
import {transDateToUi} from '@/app/services/times';
import type {EducationRecord} from '@/packages/user/records/UserState';
import {groupListRows} from './groupListRows';
import {Medal} from './HonorWall';
import {type ProfileProps, seesAllSchools} from './profileProps';
import {NO_INTRODUCTION} from './TeacherIntroduction';

const LONGEST_SIGN = 35;

interface ProfileMoreTabProps extends ProfileProps {
  /** Whether the user's record has loaded. */
  isLoaded: boolean;
}

/** The last tab of a profile: medals, introduction, schools and groups. */
export function ProfileMoreTab({isLoaded, ...page}: ProfileMoreTabProps) {
  const {userId, activeUserId, certifiedTeacher, userMedals, userEducationList, userDetail} = page;
  const isOwn = userId === activeUserId;
  // biome-ignore lint/correctness/useExhaustiveDependencies: report each visit once
  useEffect(() => {
    const visit = isOwn ? {code: 40201, event: '个人主页-点击更多'} : {code: 50301, event: 'Ta人主页-点击更多'};
    collectStatDatas(visit).catch(() => undefined);
  }, []);
  return (
    <View style={styles.page}>
      {!certifiedTeacher && userMedals.length > 0 && (
        <View style={styles.honours}>
          <SectionTitleBar title="荣誉墙" showMore={false} hideDivider />
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.medals}>
            {userMedals.map((medal, index) => (
              <Medal key={index} medal={medal} isOwn={isOwn} />
            ))}
          </ScrollView>
        </View>
      )}
      {!certifiedTeacher && (
        <View>
          <SectionTitleBar title="个人简介" showMore={false} hideDivider />
          <Text style={styles.sign}>
            {collapseEmptyLines(truncate(userDetail?.personalSign ?? '', LONGEST_SIGN)) ||
              (isLoaded && NO_INTRODUCTION)}
          </Text>
        </View>
      )}
      {userEducationList.length > 0 && <Schools records={userEducationList} canSeeAll={seesAllSchools(page)} />}
      <View style={styles.gap} />
      {groupListRows(page).map(({title, action}) => (
        <SettingRowItem key={title} title={title} text="" showDivider action={action} />
      ))}
      <View style={styles.foot} />
    </View>
  );
}

interface SchoolsProps {
  records: readonly EducationRecord[];
  canSeeAll: boolean;
}

function Schools({records, canSeeAll}: SchoolsProps) {
  const [isOpen, setOpen] = useState(false);
  const isShort = records.length > 1 && !(canSeeAll && isOpen);
  const shown = isShort ? records.filter(({isDefault}) => isDefault) : records;
  if (!shown.length && !canSeeAll) return null;
  return (
    <View style={styles.schools}>
      <SectionTitleBar title="教育经历" showMore={false} hideDivider />
      {shown.map(record => (
        <School key={record.objectId} record={record} />
      ))}
      {records.length > 1 && canSeeAll && (
        <TouchButton changeOpacity onPress={() => setOpen(!isOpen)} buttonStyle={styles.more} style={styles.inMore}>
          <Text style={styles.link}>{isOpen ? '收起更多' : '查看更多'}</Text>
          <Image source={isOpen ? ColumnUp : Spread} />
        </TouchButton>
      )}
    </View>
  );
}

function School({record: {beginTime, endTime, period = '', classNo = '', schoolName}}: {record: EducationRecord}) {
  const years = beginTime && `${transDateToUi(beginTime)} - ${endTime ? transDateToUi(endTime) : ''}`;
  return (
    <View style={styles.school}>
      <View style={styles.line}>
        {years && <Text style={styles.time}>{years}</Text>}
        <Text numberOfLines={1} style={[styles.time, styles.rest]}>
          {`${period} ${classNo}`.trim()}
        </Text>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {schoolName}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: {backgroundColor: Colors.white},
  honours: {borderBottomWidth: 12, borderColor: Colors.bgColor},
  medals: {gap: 12, paddingHorizontal: 15, paddingBottom: 18},
  sign: {paddingHorizontal: 15, paddingBottom: 15, fontSize: Sizes.font14, lineHeight: 22, color: Colors.text75},
  schools: {borderTopWidth: StyleSheet.hairlineWidth, borderColor: Colors.BrColor, paddingBottom: 8},
  school: {
    marginHorizontal: 15,
    marginBottom: 8,
    padding: 12,
    gap: 4,
    borderRadius: 4,
    backgroundColor: Colors.bgColorF5,
  },
  line: {flexDirection: 'row', gap: 12},
  rest: {flexShrink: 1},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  name: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  more: {alignSelf: 'flex-end'},
  inMore: {minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 15},
  link: {fontSize: Sizes.font13, color: Colors.mainColor},
  gap: {height: 10, backgroundColor: Colors.bgColor},
  foot: {height: 20},
});
