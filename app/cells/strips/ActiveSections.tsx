import {memo, type ReactNode} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FindCampusMore} from '@/app/img';
import {open} from '@/app/router';
import type {UserWithDetail} from '@/packages/common/contract/shapes';
import type {PartialResponse} from '@/packages/common/fields';
import {Group} from '@/packages/content/model/records/group/Group';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {ActiveCampus} from '../groups/ActiveCampus';
import {ActiveTeacher} from '../people/ActiveTeacher';

type GroupAnswer = Parameters<typeof Group.parseGroupPureObject>[0];
type PersonAnswer = PartialResponse<UserWithDetail>;

interface SectionProps<Row> {
  /** An entry of `CampusRankData`. */
  rankData: {title: string; analPayload?: AnalyticsPayload; from?: Attribution};
  /** The rows as the backend returns them. */
  data: readonly Row[];
}

const CAMPUSES: Attribution = {source: 'schoolSquare', subSource: 'activeSchool', objectId: ''};

export const ActiveCampusSection = memo(({rankData, data}: SectionProps<{group?: GroupAnswer; rankValue?: number}>) => (
  <Section rankData={rankData} pageProps={{dataType: 'campus', chooseAreaText: '选择学校所在的地区'}}>
    {data.map(({group, rankValue}, index) => (
      <ActiveCampus
        key={index}
        group={Group.parseGroupPureObject(group)}
        rankValue={rankValue}
        passedProps={{index, isLastRow: index === data.length - 1, from: CAMPUSES}}
      />
    ))}
  </Section>
));

export const ActiveTeacherSection = memo(
  ({rankData, data}: SectionProps<{user?: PersonAnswer; rankValue?: number}>) => {
    const {from} = rankData;
    return (
      <Section rankData={rankData} pageProps={{dataType: 'teacher', chooseAreaText: '选择老师所在的地区', from}}>
        {data.map(({user, rankValue}, index) => (
          <ActiveTeacher
            key={index}
            user={UserInfo.parseAsPureObject(user)}
            detail={UserDetail.parseAsPureObject(user?.detail ?? {})}
            rankValue={rankValue}
            passedProps={{index, isLastRow: index === data.length - 1, from}}
          />
        ))}
      </Section>
    );
  },
);

interface FrameProps extends Pick<SectionProps<unknown>, 'rankData'> {
  /** Props for the page with the whole ranking. */
  pageProps: object;
  children: ReactNode;
}

const Section = ({rankData: {title, analPayload}, pageProps, children}: FrameProps) => (
  <View style={styles.section}>
    <View style={styles.header}>
      <Text accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <TouchButton
        changeOpacity
        accessibilityLabel={`查看全部${title}`}
        analPayload={analPayload}
        onPress={() => open('CAMPUS_DATA_LIST', {title, chooseArea: true, ...pageProps})}
        style={styles.link}
      >
        <Text style={styles.linkText}>查看全部</Text>
        <Image source={FindCampusMore} style={styles.arrow} />
      </TouchButton>
    </View>
    {children}
  </View>
);

const HEIGHT = 60;

const styles = StyleSheet.create({
  section: {backgroundColor: Colors.white},
  header: {height: HEIGHT, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  title: {marginLeft: 15, fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  link: {height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 3, paddingHorizontal: 15},
  linkText: {fontSize: Sizes.font12, color: Colors.text96},
  arrow: {width: 12, height: 12},
});
