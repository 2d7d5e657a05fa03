import {memo} from 'react';
import {ImageBackground, StyleSheet, Text, View} from 'react-native';
import type {PassedProps} from '@/app/components/lists/cell';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {IconwexaSchoolstarTag} from '@/app/img';
import {open} from '@/app/router';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import type {SchoolInfoFields} from '@/packages/content/model/records/group/SchoolInfo';
import type {StarSchoolFields} from '@/packages/content/model/records/group/StarSchool';
import {CertifiedPill, StarSchoolPicture} from '../parts/StarSchoolPicture';
import {atLeastZero} from './GroupRow';

type Shown = 'groupId' | 'name' | 'desc' | 'coverImage' | 'articCnt' | 'memberCnt' | 'status';

interface SchoolStarProps {
  schoolInfo?: Partial<Pick<SchoolInfoFields, Shown>>;
  starInfo?: Partial<Pick<StarSchoolFields, 'termCnt' | 'desc'>>;
  passedProps?: Partial<PassedProps>;
}

/** A school that was chosen as the star school of a term. */
export const SchoolStar = memo(function SchoolStar({schoolInfo, starInfo, passedProps = {}}: SchoolStarProps) {
  const {groupId, name: groupName = '', desc, coverImage, articCnt, memberCnt, status} = schoolInfo ?? {};
  const press = () => {
    if (!schoolInfo) return;
    const from = calcuStatFromParam('school', passedProps.from);
    open('CAMPUS_DETAIL', {groupId, groupName, comeFrom: 'find', from});
  };
  return (
    <View style={[styles.space, passedProps.index === 0 && {marginTop: passedProps.dividerTop}]}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={press}
        buttonStyle={styles.button}
        style={styles.card}
      >
        <StarSchoolPicture uri={coverImage} width={256} size={80} onPress={press} />
        <RowBody style={styles.texts}>
          <Text style={styles.name}>{groupName}</Text>
          {status === 'recognized' && <CertifiedPill />}
          <Text style={styles.desc}>{collapseEmptyLines(starInfo?.desc || desc)}</Text>
          <Text style={styles.counts}>
            作品{atLeastZero(articCnt)} • 校友{atLeastZero(memberCnt)}
          </Text>
        </RowBody>
      </TouchRow>
      <ImageBackground source={IconwexaSchoolstarTag} style={styles.tag}>
        {['第', starInfo?.termCnt || '', '期'].map((text, index) => (
          <Text key={index} style={styles.tagText}>
            {text}
          </Text>
        ))}
      </ImageBackground>
    </View>
  );
});
export default SchoolStar;

const styles = StyleSheet.create({
  space: {paddingHorizontal: 15, paddingBottom: 12, backgroundColor: Colors.bgColor},
  button: {
    width: PAGE_WIDTH - 30,
    borderRadius: 8,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.08)',
  },
  card: {alignItems: 'center', gap: 8, padding: 18},
  texts: {alignItems: 'center', gap: 8},
  name: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', textAlign: 'center', color: Colors.mainTextColor},
  desc: {fontSize: Sizes.font13, lineHeight: 20, textAlign: 'center', color: Colors.text75},
  counts: {fontSize: Sizes.font13, lineHeight: 18, color: '#ebac04'},
  tag: {position: 'absolute', top: 5, left: 27, width: 26, height: 46, alignItems: 'center', paddingTop: 3},
  tagText: {fontSize: Sizes.font10, lineHeight: 12, color: Colors.white},
});
