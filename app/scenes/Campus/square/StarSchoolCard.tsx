import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CertifiedPill, StarSchoolPicture} from '@/app/cells/parts/StarSchoolPicture';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import type {CampusRankData} from '@/app/constants/CampusRankData';
import {Colors, Sizes} from '@/app/constants/Theme';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {openEarlierStarSchools, openStarSchool} from '../../Find/StarSchoolSection';
import type {StarSchool} from '../../Find/useCampusSquare';

interface StarSchoolCardProps {
  rankData: typeof CampusRankData.activeStarCampus;
  data: StarSchool[];
}

/** The current star school, with its description and figures. */
export function StarSchoolCard({rankData, data}: StarSchoolCardProps) {
  const {schoolInfo, star} = data[0] ?? {};
  const [before, after] = rankData.title;
  const press = () => openStarSchool(schoolInfo);
  const counts = [
    `作品${atLeastZero(schoolInfo?.articCnt)}`,
    `校友${atLeastZero(schoolInfo?.memberCnt)}`,
    `本月活跃度${atLeastZero(schoolInfo?.statData.monthly.liveness)}`,
  ];
  return (
    <View style={styles.card}>
      <SectionTitleBar
        hideDivider
        title={[before, star?.termCnt, after].join('')}
        moreText={rankData.moreText}
        analPayload={rankData.analPayload}
        moreEvent={() => openEarlierStarSchools(rankData, Colors.navBarColorGreen)}
        containerStyle={styles.top}
      />
      <TouchRow changeUnderlayColor underlayColor={Colors.bgColorF5} onPress={press} style={styles.body}>
        <StarSchoolPicture uri={schoolInfo?.coverImage} width={256} size={80} onPress={press} />
        <RowBody style={styles.texts}>
          <Text style={styles.name}>{schoolInfo?.name}</Text>
          {schoolInfo?.status === 'recognized' && <CertifiedPill />}
          <Text style={styles.desc}>{collapseEmptyLines(star?.desc || schoolInfo?.desc)}</Text>
          <Text style={styles.counts}>{counts.join(' • ')}</Text>
        </RowBody>
      </TouchRow>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {backgroundColor: Colors.white},
  top: {backgroundColor: Colors.schoolStarTop},
  body: {alignItems: 'center', gap: 10, padding: 15},
  texts: {alignItems: 'center', gap: 8},
  name: {fontSize: Sizes.font17, lineHeight: 23, fontWeight: 'bold', color: Colors.mainTextColor},
  desc: {fontSize: Sizes.font13, lineHeight: 19, textAlign: 'center', color: Colors.text75},
  counts: {fontSize: Sizes.font12, lineHeight: 17, color: '#ebac04'},
});
