import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CertifiedPill, StarSchoolPicture} from '@/app/cells/parts/StarSchoolPicture';
import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import type {CampusRankData} from '@/app/constants/CampusRankData';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FindPlateColumnMore} from '@/app/img';
import {open} from '@/app/router';
import {SchoolSquareContainer} from '@/packages/content/containers/SchoolSquareContainer';
import type {StarSchool} from './useCampusSquare';

interface StarSchoolSectionProps {
  rankData: typeof CampusRankData.activeStarCampus;
  data?: StarSchool[];
}

const from = (objectId: string): Attribution => ({source: 'schoolSquare', subSource: 'starSchool', objectId});

/** The current star school, with a link to the earlier ones. */
export const StarSchoolSection = memo(({rankData, data = []}: StarSchoolSectionProps) => {
  const {schoolInfo, star} = data[0] ?? {};
  const {name, coverImage, status, articCnt, memberCnt, statData} = schoolInfo ?? {};
  const press = () => openStarSchool(schoolInfo);
  const [before, after] = rankData.title;
  const counts = [
    ['作品', articCnt],
    ['校友', memberCnt],
    ['本月活跃度', statData?.monthly.liveness],
  ] as const;
  return (
    <View style={styles.section}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        customAnalPayload={{event: '发现-校园-点击明星学校'}}
        onPress={press}
        buttonStyle={styles.button}
        style={styles.school}
      >
        <StarSchoolPicture uri={coverImage} width={216} size={62} onPress={press} />
        <RowBody style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <View style={styles.line}>
            <View style={styles.term}>
              <Text style={styles.termText}>{[before, star?.termCnt, after].join('')}</Text>
            </View>
            {status === 'recognized' && <CertifiedPill />}
          </View>
          <Text numberOfLines={1} style={styles.counts}>
            {counts.map(([label, count]) => `${label}${atLeastZero(count)}`).join(' • ')}
          </Text>
        </RowBody>
      </TouchRow>
      <TouchButton
        changeOpacity
        customAnalPayload={{event: '发现-校园-点击往期明星学校'}}
        onPress={() => openEarlierStarSchools(rankData)}
        buttonStyle={styles.corner}
        style={styles.link}
      >
        <Text style={styles.linkText}>{rankData.moreText}</Text>
        <Image source={FindPlateColumnMore} />
      </TouchButton>
    </View>
  );
});

export function openStarSchool({groupId, name: groupName}: Partial<StarSchool['schoolInfo']> = {}) {
  if (!groupId) return;
  open('CAMPUS_DETAIL', {groupId, groupName, comeFrom: 'find', from: calcuStatFromParam('school', from(groupId))});
}

export const openEarlierStarSchools = (
  {listTitle, type}: StarSchoolSectionProps['rankData'],
  barColor: string = Colors.white,
) =>
  openList<typeof SchoolSquareContainer, PassedFromOpener<'from' | 'dividerTop'>>({
    title: listTitle,
    Container: SchoolSquareContainer,
    listConfig: {
      navConfig: {containerStyle: {backgroundColor: barColor}},
      dividerTop: 8,
      from: from(''),
      pageConfig: {
        listPropName: 'starSchoolList',
        hideSeperator: true,
        location: ListViewLocations.SCHOOL_STAR,
        fetchDataParams: {type},
        empty: {containerStyle: {paddingTop: 150}, emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时没有内容'},
        listCellOpers: {},
        listCellProps: {from: 'from', dividerTop: 'dividerTop'},
      },
    },
  });

const HEIGHT = 224;
const RADIUS = 6;

const styles = StyleSheet.create({
  section: {height: HEIGHT},
  button: {borderRadius: RADIUS},
  school: {height: HEIGHT, alignItems: 'center', justifyContent: 'center', gap: 8, paddingHorizontal: 15},
  texts: {alignItems: 'center', gap: 8},
  name: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  line: {flexDirection: 'row', alignItems: 'center', gap: 8},
  term: {paddingHorizontal: 8, paddingVertical: 2, borderRadius: 10, backgroundColor: '#f5a623'},
  termText: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.white},
  counts: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  // the paddings of `link` reach into the corner, so that the small text is easy to tap
  corner: {position: 'absolute', top: 0, right: 0},
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingTop: 8,
    paddingRight: 14,
    paddingLeft: 14,
    paddingBottom: 14,
  },
  linkText: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.mainColor},
});
