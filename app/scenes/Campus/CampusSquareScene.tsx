import {useEffect, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {ActiveCampusSection, ActiveTeacherSection} from '@/app/cells/strips/ActiveSections';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {NavBar} from '@/app/components/NavBar';
import {fetchOwnDetail} from '@/app/components/overlays/askForSchool';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {CampusRankData} from '@/app/constants/CampusRankData';
import {Colors} from '@/app/constants/Theme';
import {SearchBlack} from '@/app/img';
import {open, type SceneProps, useScene} from '@/app/router';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {useCampusSquare} from '../Find/useCampusSquare';
import {NoSchoolBox} from './NoSchoolBox';
import {CampusBanner} from './square/CampusBanner';
import {MyCampusCard} from './square/MyCampusCard';
import {StarSchoolCard} from './square/StarSchoolCard';

type SquareProps = SceneProps['CAMPUS_SQUARE'];

const CampusSquareScene = (own: SquareProps) => <ActiveUserContainer component={CampusSquareView} {...own} />;
export default CampusSquareScene;

const containerStyle = {backgroundColor: Colors.navBarColorGreen};
const openSearch = () => open('SCHOOL_LIST_VIEW', {from: 'campusSquare', containerStyle});

const askForSchool = () =>
  showGuidance({
    guidanceText: '你的学校信息为空 \n 校园门卫拦住了你',
    nextText: '完善资料',
    imageType: 'PHOTO02',
    sureBtn: () => open('EDIT_PROFILE_VIEW'),
  });

/** The most active schools and teachers, with a card for the user's own school. */
function CampusSquareView({groupId, groupName, ...user}: SquareProps & ActiveUserProvidedProps) {
  const {activeUserId, activeUserInfo, activeUserDetail} = user;
  const campus = activeUserId ? activeUserDetail.campus : undefined;
  const goesToSchool = !activeUserId || !['parent', 'other'].includes(activeUserInfo.type ?? '');
  const {isShowing} = useScene();
  const scrollView = useRef<RefreshScrollViewHandle>(null);
  const schoolId = groupId ?? campus;
  const {pageData, hasFailed, fetchDatas} = useCampusSquare(scrollView, {activeUserId, groupId: schoolId});
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    if (!activeUserId || !goesToSchool || campus) return;
    fetchOwnDetail().then(detail => {
      if (detail && !detail.campus && isShowing()) askForSchool();
    });
  }, []);

  // the loaded data may belong to the school of the user who was signed in before
  const loaded = pageData?.mySchoolInfo.schoolInfo;
  const own = loaded?.groupId === schoolId ? loaded : undefined;
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <RefreshScrollView ref={scrollView} refreshDatas={fetchDatas} contentContainerStyle={styles.content}>
        {pageData ? (
          <>
            <CampusBanner dataSource={pageData.bannerList.bannerList} />
            {goesToSchool &&
              (campus ? (
                <MyCampusCard
                  data={own}
                  groupName={groupName}
                  activeUserId={activeUserId}
                  activeUserDetail={activeUserDetail}
                />
              ) : (
                <NoSchoolBox text="快去完善学校资料，老师同学都等着你呢" />
              ))}
            <View style={styles.gap} />
            <StarSchoolCard rankData={CampusRankData.activeStarCampus} data={pageData.starSchool.starList} />
            <View style={styles.gap} />
            <ActiveCampusSection rankData={CampusRankData.activeCampus} data={pageData.activeSchoolList.rankList} />
            <View style={styles.gap} />
            <ActiveTeacherSection rankData={CampusRankData.activeTeacher} data={pageData.activeTeacherList.rankList} />
          </>
        ) : hasFailed ? (
          <LoadFailedView reload={() => scrollView.current?.onRefresh()} />
        ) : (
          <LoadingView />
        )}
      </RefreshScrollView>
      <NavBar
        title="校园广场"
        showLeftImage
        containerStyle={containerStyle}
        showRightImage
        rightImage={SearchBlack}
        rightLabel="查找学校"
        rightClickEvent={openSearch}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: 20 + PAGE_PADDING_BOTTOM},
  gap: {height: 12},
});
