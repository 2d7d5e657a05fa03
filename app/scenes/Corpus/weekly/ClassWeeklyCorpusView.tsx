import {StyleSheet, View} from 'react-native';
import {PagedList} from '@/app/components/lists/PagedList';
import type {Pagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {MonthFooter} from './MonthFooter';
import {MonthOfWeeks} from './MonthOfWeeks';
import type {MonthSection} from './useMonths';

type ClassWeeklyCorpusViewProps = SceneProps['WEEKLY_CORPUS'] & {
  data: Pagination<MonthSection>;
  /** Loads the previous month. */
  fetchData: () => Promise<void> | undefined;
};

export function ClassWeeklyCorpusView({data, fetchData, site, ...viewer}: ClassWeeklyCorpusViewProps) {
  const {isGroupAdmin, isSysAdmin, activeUserId} = viewer;
  const week = {corpusType: 'weeklyCorpus', site, isGroupAdmin, isSysAdmin, activeUserId} as const;
  return (
    <View style={styles.page}>
      <PagedList
        pages={data}
        empty={null}
        disableRefreshControl
        manuallyLoadMore
        keyExtractor={({key}) => key}
        renderItem={({item}) => (
          <MonthOfWeeks section={item} onPress={chosen => open('CORPUS_DETAIL_VIEW', {...week, data: chosen})} />
        )}
        ListFooterComponent={
          <MonthFooter hasMore={data.hasMore} hasFailed={data.hasMoreFailed} fetchData={fetchData} />
        }
      />
      <NavBar title="班级作品集" showLeftImage containerStyle={styles.bar} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.navBarColorGreen},
});
