import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {CampusActiveClasses} from './CampusActiveClasses';
import {CampusArticleRanking} from './CampusArticleRanking';
import {CampusTeachers} from './CampusTeachers';
import type {CampusData} from './campusData';
import {campusActiveClass, campusArticleRanks, campusTeacher} from './campusSections';

interface CampusRankingProps {
  groupId: string;
  campusData: CampusData;
  hasFailed: boolean;
  reload: () => void;
}

/** The most active classes, the top articles and the recommended teachers of a school. */
export function CampusRanking({groupId, campusData, hasFailed, reload}: CampusRankingProps) {
  const {achvData, rankData} = campusData;
  if (!rankData) {
    return hasFailed ? (
      <LoadFailedView reload={reload} containerStyle={styles.rest} />
    ) : (
      <LoadingView style={styles.rest} />
    );
  }
  if (!rankData.newestArticle.length) {
    return <EmptyView emptyType={EMPTY_CONTRIBUTE} desc="这个学校还没有一个人" containerStyle={styles.rest} />;
  }
  const {schoolCode, status, abstUser} = achvData?.schoolInfo ?? {};
  const {activeClassSite, rankByComment, rankByReadCount, rankByLikeDegree} = rankData;
  const articles = {hiddenStatus: true, groupId, abstUser};
  return (
    <View style={styles.page}>
      <CampusActiveClasses
        rankData={campusActiveClass}
        schoolCode={schoolCode}
        groupId={groupId}
        totalCount={activeClassSite.totalCnt}
        data={activeClassSite.rankList}
      />
      <CampusArticleRanking {...articles} rankData={campusArticleRanks.rankByCommentCount} data={rankByComment} />
      <CampusArticleRanking {...articles} rankData={campusArticleRanks.rankByReadCount} data={rankByReadCount} />
      <CampusArticleRanking {...articles} rankData={campusArticleRanks.rankByLikeDegree} data={rankByLikeDegree} />
      {status === 'recognized' && <CampusTeachers rankData={campusTeacher} data={achvData?.recTeachers.data} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {backgroundColor: Colors.bgColor},
  // the height that the header leaves free
  rest: {minHeight: Math.max(300, PAGE_HEIGHT - (PAGE_WIDTH / 75) * 66 - 107), height: 'auto'},
});
