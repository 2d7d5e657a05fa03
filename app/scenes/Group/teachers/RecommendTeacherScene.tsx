import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {PersonRow} from '@/app/cells/people/PersonRow';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchHotGroupsByType, openTeacher, type PlateTeacher, teacherParams} from './plateTeachers';

type TeachersProps = SceneProps['PLATE_RECOMMEND_TEACHER'];

const viewer = {props: state => ({activeUserId: activeUserId(state)})} satisfies ContainerSpec<TeachersProps>;

/** All teachers that a plate recommends. The list reloads when another user signs in. */
const RecommendTeacherScene = (props: TeachersProps) => (
  <Container spec={viewer} component={RecommendTeachers} {...props} />
);
export default RecommendTeacherScene;

const RecommendTeachers = ({activeUserId: userId, ...props}: TeachersProps & ProvidedProps<typeof viewer>) => (
  <View style={styles.page}>
    <Teachers key={userId ?? 'defaultKey'} {...props} />
    <NavBar title="推荐名师" showLeftImage />
  </View>
);

function Teachers({groupId, footerStyle}: TeachersProps) {
  const totalCnt = useRef(0);
  const pages = useLocalPagination<PlateTeacher>({
    async fetchPage(page) {
      const answer = await fetchHotGroupsByType({pagingMode: 'pullLoad', limit: 10, page, ...teacherParams(groupId)});
      totalCnt.current = answer.totalCnt;
      return answer.datas;
    },
    isLast: (page, held) => !page.length || held >= totalCnt.current,
  });
  return (
    <PagedList
      pages={pages}
      empty={null}
      disableRefreshControl
      onEndReachedThreshold={PAGE_HEIGHT / 10}
      footerStyle={footerStyle}
      keyExtractor={({objectId}, index) => objectId ?? String(index)}
      renderItem={({item}) => (
        <PersonRow
          user={item}
          size={60}
          line={item.detail.desc}
          lineCount={3}
          style={styles.row}
          divider="indented"
          onPress={() => openTeacher(item)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  row: {minHeight: 91},
});
