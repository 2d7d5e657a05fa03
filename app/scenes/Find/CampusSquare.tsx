import {useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {ActiveCampusSection, ActiveTeacherSection} from '@/app/cells/strips/ActiveSections';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {SkeletonLine} from '@/app/components/lists/Skeleton';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {CampusRankData} from '@/app/constants/CampusRankData';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoverySchool, FindCampusMore} from '@/app/img';
import {open} from '@/app/router';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {BannerCarousel} from './BannerCarousel';
import {StarSchoolSection} from './StarSchoolSection';
import {useCampusSquare} from './useCampusSquare';

interface CampusSquareProps {
  /** The school to load; by default the user's own. */
  groupId?: string;
}

export const CampusSquare = (own: CampusSquareProps) => <ActiveUserContainer component={CampusSquareView} {...own} />;

type ViewProps = CampusSquareProps & Pick<ActiveUserProvidedProps, 'activeUserId' | 'activeUserDetail'>;

/** The most active schools and teachers, with a link to the user's own school. */
function CampusSquareView({activeUserId, activeUserDetail, groupId}: ViewProps) {
  const {campus, userId: objectId} = activeUserId ? activeUserDetail : {};
  const scrollView = useRef<RefreshScrollViewHandle>(null);
  const square = useCampusSquare(scrollView, {activeUserId, groupId: groupId ?? campus});
  const {pageData, hasFailed, fetchDatas} = square;

  const handleCampusDetail = () => {
    const school = pageData?.mySchoolInfo.schoolInfo;
    // the data may have been loaded for a user of another school
    if (!school?.groupId || school.groupId !== campus) return;
    const from = calcuStatFromParam('school', {source: 'schoolSquare', subSource: 'mySchool', objectId});
    open('CAMPUS_DETAIL', {groupId: school.groupId, groupName: school.name, comeFrom: 'find', from});
  };

  const blocks = pageData && (
    <>
      <View style={styles.head}>
        <BannerCarousel dataSource={pageData.bannerList.bannerList} style={styles.banners} />
        <View style={[styles.card, pageData.bannerList.bannerList.length > 0 && styles.underBanners]}>
          <StarSchoolSection rankData={CampusRankData.activeStarCampus} data={pageData.starSchool.starList} />
        </View>
        {campus && (
          <View style={styles.card}>
            <TouchButton
              changeUnderlayColor
              onPress={handleCampusDetail}
              buttonStyle={styles.button}
              style={styles.own}
            >
              <Image source={DiscoverySchool} style={styles.icon} />
              <Text style={styles.ownText}>我的学校 </Text>
              <Image source={FindCampusMore} />
            </TouchButton>
          </View>
        )}
      </View>
      <ActiveCampusSection rankData={CampusRankData.activeCampus} data={pageData.activeSchoolList.rankList} />
      <View style={styles.gap} />
      <ActiveTeacherSection rankData={CampusRankData.activeTeacher} data={pageData.activeTeacherList.rankList} />
    </>
  );
  return (
    <RefreshScrollView
      ref={scrollView}
      refreshDatas={fetchDatas}
      style={[styles.page, !blocks && hasFailed && styles.failed]}
      contentContainerStyle={styles.content}
    >
      {blocks ||
        (hasFailed ? <LoadFailedView reload={() => scrollView.current?.onRefresh()} /> : <CampusSquareOutlines />)}
    </RefreshScrollView>
  );
}

/** Outlines in place of the sections while they load. */
const CampusSquareOutlines = () => (
  <View accessibilityLabel="加载中">
    <View style={styles.head}>
      <View style={[styles.card, styles.star]}>
        <View style={styles.ring} />
        <SkeletonLine width={120} />
        <SkeletonLine width={190} />
      </View>
    </View>
    <View style={styles.rows}>
      {[90, 150, 120, 140, 110].map(width => (
        <View key={width} style={styles.row}>
          <View style={styles.face} />
          <SkeletonLine width={width} />
        </View>
      ))}
    </View>
  </View>
);

const GAP = 15;
const RADIUS = 6;

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.bgColor},
  content: {paddingBottom: 20},
  head: {marginBottom: 12, paddingBottom: GAP, backgroundColor: Colors.white},
  banners: {paddingTop: 2, paddingBottom: GAP},
  card: {
    width: PAGE_WIDTH - 2 * GAP,
    marginTop: GAP,
    marginLeft: GAP,
    borderRadius: RADIUS,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 10px rgba(56, 69, 72, 0.1)',
  },
  underBanners: {marginTop: 0},
  button: {borderRadius: RADIUS},
  own: {height: 62, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: GAP},
  icon: {width: 25, height: 25},
  ownText: {flex: 1, fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  gap: {height: 12},
  failed: {backgroundColor: Colors.white},
  star: {height: 224, alignItems: 'center', justifyContent: 'center', gap: 16},
  ring: {width: 68, height: 68, borderRadius: 34, backgroundColor: Colors.bgColor},
  rows: {paddingVertical: GAP, backgroundColor: Colors.white},
  row: {height: 72, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: GAP},
  face: {width: 40, height: 40, borderRadius: 20, backgroundColor: Colors.bgColor},
});
